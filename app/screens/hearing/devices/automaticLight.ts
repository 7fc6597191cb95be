import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry, RhythmPoint } from '../../../core/home/homeTypes';
import { listenAll } from '../../../core/screen/listenAll';
import { FreshUIUtil } from '../../../devices/sync/FreshUIUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { type HomePage, isReal } from '../HomePage';
import { storedPosition } from '../network/position';

const POSITION_MS = 500;

type Report = MeshEvents['onAutoOn'];
type Position = NonNullable<ReturnType<typeof storedPosition>>;

/** The points of a unit's or group's rhythm while it runs. */
const rhythmOf = (entry?: { isRhythmOpen?: boolean; rhythmData?: RhythmPoint[] }) =>
  (entry?.isRhythmOpen && entry.rhythmData) || [];

function show({ longitude, latitude }: Position, { btAddr, index }: DeviceEntry, points: readonly RhythmPoint[]) {
  MeshUtil.syncRhythm(longitude, latitude, btAddr, index, points);
}

function showRhythm({ countrolType, target }: Report, position: Position) {
  const net = currentNet();
  if (!net) return;
  if (countrolType !== constant.CLIENT_CONTROL_TARGET_MULTI) {
    const btAddr = BleUtil.byte2HexStrInv(target.slice(0, 6));
    const unit = net.devices.find(device => device.btAddr === btAddr && device.index === target[6]);
    if (unit) show(position, unit, rhythmOf(unit));
    return;
  }
  const groupId = target[0] & 0xff;
  const points = rhythmOf(net.groups.find(group => group.groupId === groupId));
  if (points.length === 0) MeshUtil.setGroupOnOff(groupId, 1);
  for (const unit of net.devices) {
    if (unit.group.includes(groupId)) show(position, unit, points.length > 0 ? points : rhythmOf(unit));
  }
  FreshUIUtil.getAllDevicesStatus();
}

/**
 * A sensor or a timer has switched lamps on by itself, to the light that their rhythm gives at this time of day. They
 * don't report it: the mesh module is told what they show.
 */
export function followAutomaticLight(home: HomePage) {
  let cancelWait = () => {};

  /** The day can't be reckoned before the phone knows where it is; a newer report takes the place of one that waits. */
  function follow(report: Report) {
    cancelWait();
    const position = storedPosition();
    if (position) showRhythm(report, position);
    else cancelWait = home.after(POSITION_MS, () => follow(report));
  }

  listenAll(home, meshEvents, { onAutoOn: follow, onAutoOnCheckDynamic: follow }, isReal);
}
