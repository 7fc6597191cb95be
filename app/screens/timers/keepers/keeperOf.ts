import type { TimerPlace } from '../../../core/screen/routeTypes';
import { gatewayKeeper } from './gatewayKeeper';
import { meshKeeper } from './meshKeeper';
import type { TimerKeeper } from './TimerKeeper';

export const keeperOf = ({ gateway }: TimerPlace): TimerKeeper =>
  gateway ? gatewayKeeper(gateway.btAddr) : meshKeeper;
