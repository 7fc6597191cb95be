import type { TimerPlace } from '../../../core/screen/routeTypes';
import { gatewayKeeper } from './gatewayKeeper';
import { meshKeeper } from './meshKeeper';

export const keeperOf = ({ gateway }: TimerPlace) => (gateway ? gatewayKeeper(gateway.btAddr) : meshKeeper);
