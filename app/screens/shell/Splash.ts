import type { Routes } from '../../core/routes';
import { Screen } from '../../core/Screen';

export class Splash extends Screen<Routes['Splash']> {
  state = {};
}
