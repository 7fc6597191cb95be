import { addressBytes, u16 } from '../bytes';
import type { GatewayAction } from '../lan/sceneConfig';
import { listedDevices } from '../managing/devices';
import { world } from '../world';
import { happen } from './actions';
import { type Order, SWITCH_OFF, SWITCH_ON, startScene } from './orders';

const OPCODES: Record<string, number> = { level: 866, ctl: 914, hsl: 978 };
/** Of a device's address in a target; the unit's mask follows in decimal digits. */
const ADDRESS_DIGITS = 12;

function ordersOf({ type, target, action, parameter }: GatewayAction): Order[] {
  if (type === 'all') return [startScene(parameter[0])];
  const onOff = parameter[0] ? SWITCH_ON : SWITCH_OFF;
  const bytes = action === 'onoff' ? onOff : [OPCODES[action] ?? 0, ...parameter].flatMap(u16);
  if (type === 'group') return [{ group: Number(target), action: bytes }];
  const address = target.slice(0, ADDRESS_DIGITS).match(/../g)?.join(':') ?? '';
  return [{ units: [...addressBytes(address), ...u16(Number(target.slice(ADDRESS_DIGITS)))], action: bytes }];
}

/** Has the gateways run what is due in this minute. A timer for once is switched off by it. */
export function runGatewayTimers() {
  for (const gateway of listedDevices()) {
    const { schedule = [], advancedScene = [] } = gateway.sceneConfig ?? {};
    const now = new Date(Date.now() + gateway.clockOffset);
    for (const timer of schedule) {
      if (!timer.onoff || timer.hour !== now.getHours() || timer.minute !== now.getMinutes()) continue;
      if (timer.dateType === 'once') {
        timer.onoff = false;
        world.save(gateway);
      } else if (!timer.date.includes(now.getDay())) continue;
      happen(advancedScene.find(({ id }) => id === timer.sceneID)?.actions.flatMap(ordersOf) ?? []);
    }
  }
}
