import { appEvents } from '../../core/events';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';

/** The kinds of automation, of which only the timer can be made. */
export class AddAutoScene extends Screen<Routes['AddAutoScene']> {
  state = {};

  mounted() {
    this.listen(appEvents, 'update_timers', () => this.navigation.goBack());
  }

  addTimer = () => this.navigation.navigate('AddTimer', this.params);
}
