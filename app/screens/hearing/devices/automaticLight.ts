import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry, NetEntry, RhythmPoint } from '../../../core/home/homeTypes';
import { listenAll } from '../../../core/screen/listenAll';
import { FreshUIUtil } from '../../../devices/sync/FreshUIUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { type HomePage, isReal } from '../HomePage';
import { storedPosition } from '../network/position';

type Report = MeshEvents['onAutoOn'];
type Lamp = { unit: DeviceEntry; points: readonly RhythmPoint[] };

/** The points of a unit's or group's rhythm while it runs. */
const rhythmOf = (entry?: { isRhythmOpen?: boolean; rhythmData?: RhythmPoint[] }) =>
  (entry?.isRhythmOpen && entry.rhythmData) || [];

function groupRhythm({ groups, rooms }: NetEntry, id: number) {
  const room = constant.IS_THEME_COMMERCE ? rooms.find(({ roomId }) => roomId === id) : undefined;
  return rhythmOf(room ?? groups.find(({ groupId }) => groupId === id));
}

/** Whom a report is about, each with the rhythm that it follows. */
function switchedOn({ countrolType, target }: Report, net: NetEntry): { lamps: Lamp[]; groupId?: number } {
  if (countrolType !== constant.CLIENT_CONTROL_TARGET_MULTI) {
    const btAddr = BleUtil.byte2HexStrInv(target.slice(0, 6));
    const unit = net.devices.find(device => device.btAddr === btAddr && device.index === target[6]);
    return { lamps: unit ? [{ unit, points: rhythmOf(unit) }] : [] };
  }
  const groupId = target[0] & 0xff;
  const shared = groupRhythm(net, groupId);
  const members = net.devices.filter(unit => unit.group.includes(groupId));
  return { groupId, lamps: members.map(unit => ({ unit, points: shared.length > 0 ? shared : rhythmOf(unit) })) };
}

/**
 * A sensor or a timer has switched lamps on by itself, to the light that their rhythm gives at this time of day. They
 * don't report it: the mesh module is told what they show.
 */
export function followAutomaticLight(home: HomePage) {
  /** The day can't be reckoned before the phone knows where it is; a newer report takes the place of one that waits. */
  let waiting = () => {};

  function showRhythms(lamps: readonly Lamp[], onShown: () => void) {
    waiting = () => {};
    const position = storedPosition();
    if (!position) {
      waiting = () => showRhythms(lamps, onShown);
      return;
    }
    for (const { unit, points } of lamps) {
      MeshUtil.syncRhythm(position.longitude, position.latitude, unit.btAddr, unit.index, points);
    }
    onShown();
  }

  function follow(report: Report) {
    const net = currentNet();
    if (!net) return;
    const { lamps, groupId } = switchedOn(report, net);
    const refresh = () => groupId !== undefined && FreshUIUtil.getAllDevicesStatus();
    if (groupId !== undefined && groupRhythm(net, groupId).length === 0) MeshUtil.setGroupOnOff(groupId, 1);

    const running = lamps.filter(({ points }) => points.length > 0);
    if (running.length === 0 || !storedPosition()) refresh();
    if (running.length > 0) showRhythms(running, refresh);
  }

  listenAll(home, appEvents, {
    position_found: () => waiting(),
    join_mesh: () => {
      waiting = () => {};
    },
  });
  listenAll(home, meshEvents, { onAutoOn: follow, onAutoOnCheckDynamic: follow }, isReal);
}
