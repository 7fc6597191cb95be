import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import type { DeviceEntry } from '../../core/home/homeTypes';
import { isWholeHome, roomsOfKind } from '../../core/home/rooms';
import { productsThat } from '../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { Step } from '../common/reading/DeviceValues';
import type { SensorUnit } from '../common/sensing/sensorCodec';
import type { Waking } from '../common/waking/Waking';
import { setNameAndRoom } from '../common/writes/nameAndRoom';
import { entryIn, type Firmware, type UnitId } from '../common/writes/storedUnit';

/** Names the sensor's own record: a panel that is a sensor too has a lamp with the same index. */
export const unitOf = ({ btAddr, unitIndex }: SensorUnit): UnitId => ({
  controlId: btAddr,
  index: unitIndex,
  apperanceType: constant.SENSOR_TYPE,
});

export const entryOf = (sensor: SensorUnit) => entryIn(currentNet(), unitOf(sensor));

/** The oldest records of battery sensors name no product. */
function productId({ pid, appId }: DeviceEntry) {
  if (pid || !constant.POWER_SENSOR.includes(appId)) return pid;
  return productsThat(is.isPowerSensor)[0]?.productId ?? 0;
}

/** What the home says of a sensor itself. `roomId` is missing while it is in no room for sensors. */
export function storedSensor(sensor: SensorUnit) {
  const net = currentNet();
  const entry = entryOf(sensor);
  if (!net || !entry) return { appId: 0, pid: 0, cid: 0 };
  const rooms = roomsOfKind(net, constant.SENSOR_TYPE).map(({ roomId }) => roomId);
  const roomId = entry.group.findLast(id => rooms.includes(id) && !isWholeHome(id));
  return { appId: entry.appId, pid: productId(entry), cid: entry.cid, roomId };
}

type Place = { name: string; roomId: number };

type Placed = {
  sensor: SensorUnit;
  waking: Waking;
  values: { asChosen: Partial<Place> };
  /** Why the name can't be stored: it doesn't hold up the room, but isn't done. */
  nameFault?: string;
};

/** Gives a sensor its name and room. Other phones learn of a battery sensor only by this, so every Save renews it. */
export const placeStep = ({ sensor, waking: { report }, values, nameFault }: Placed): Step<Place> => ({
  of: is.isPowerSensor(storedSensor(sensor).pid, storedSensor(sensor).cid) ? [] : ['name', 'roomId'],
  async write() {
    const { name, roomId } = values.asChosen;
    const firmware: Firmware = {
      // Only one with a battery tells its version, when it wakes
      appId: report?.appid ?? storedSensor(sensor).appId,
      versionMajor: report?.verMajor ?? 0,
      versionMinor: report?.verMinor ?? 0,
    };
    return (
      (await setNameAndRoom(unitOf(sensor), { name: nameFault ? undefined : name, roomId, firmware })) && !nameFault
    );
  },
});
