import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { deviceUnitName } from '../../../core/home/deviceUnitName';
import { editNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsIn, roomIds } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { confirmAll } from '../../../devices/confirmed';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import { groupsWrite } from '../../common/writes/membership';
import { unitNameWrite } from '../../common/writes/names';
import { roomAmong } from '../../common/writes/storedUnit';
import { newEntry } from './mergeUnits';

const { LIGHT_TYPE, SENSOR_TYPE, SWITCH_TYPE } = constant;
const { isSwitchWithLoad, isUmbrixVovirod159 } = DeviceFunctionByPidCidUtil;

type Key = Pick<DeviceEntry, 'index' | 'apperanceType'>;

const isSameUnit = (a: Key, b: Key) => a.index === b.index && a.apperanceType === b.apperanceType;

/** What a panel still has stays as the user has made it. A new relay becomes like the first, a new sensor like the panel. */
function panelEntry(unit: DeviceUnit, before: readonly DeviceEntry[], sort: number): DeviceEntry {
  const { index, apperanceType, unitCount, appId, pid, cid } = unit;
  const panel = before.find(entry => entry.apperanceType === SWITCH_TYPE);
  const known = apperanceType === SWITCH_TYPE ? panel : before.find(entry => isSameUnit(entry, unit));
  if (known) return { ...known, index, unitCount, appId, pid, cid };

  if (apperanceType === SENSOR_TYPE) {
    const { name = unit.name, group = [] } = panel ?? {};
    return newEntry({ ...unit, name, group: groupsIn(SENSOR_TYPE, roomIds(roomAmong(group) ?? 0)[0]) }, sort);
  }
  const first = before.find(entry => isSameUnit(entry, { index: 0, apperanceType: LIGHT_TYPE }));
  const added = newEntry({ ...unit, ...(first && { name: first.name, group: first.group }) }, sort);
  return { ...added, isLoad: first?.isLoad ?? false };
}

/** The units of a lamp are others than before: all take the name and the groups of the first. */
function lampEntry(unit: DeviceUnit, first: DeviceUnit, before: readonly DeviceEntry[], sort: number): DeviceEntry {
  const { pid, cid, index } = unit;
  const [baseName] = (before.find(entry => entry.index === 0)?.name ?? first.name).split('(');
  const name = isUmbrixVovirod159(pid, cid) ? `${baseName}(${deviceUnitName(pid, cid, index)})` : baseName;
  return newEntry({ ...unit, name, group: first.group }, sort);
}

/** Stores a device anew that has been turned into another product. `added` are the units that the home has just met. */
export function rebuildDevice(units: readonly DeviceUnit[], added: readonly DeviceUnit[]) {
  const btAddr = constant.CHANGE_PID_MAC;
  const own = units.filter(unit => unit.controlId === btAddr);
  const first = own.find(unit => unit.index === 0);
  if (!first) return;
  const isPanel = isSwitchWithLoad(first.pid, first.cid);
  const isNew = (unit: Key) => added.some(each => each.controlId === btAddr && isSameUnit(each, unit));

  const entries = editNet(net => {
    const before = net.devices.filter(entry => entry.btAddr === btAddr && !isNew(entry));
    const others = net.devices.filter(entry => entry.btAddr !== btAddr);
    const renewed = own.map((unit, place) => {
      const sort = others.length + place;
      return isPanel ? panelEntry(unit, before, sort) : lampEntry(unit, first, before, sort);
    });
    net.devices = [...others, ...renewed];
    return renewed;
  });
  const isToldTo = (entry: DeviceEntry) => !isPanel || (isNew(entry) && !hasStoredGroups(entry));
  const writes = (entries ?? [])
    .filter(isToldTo)
    .flatMap(({ index, group, name }) => [
      groupsWrite(btAddr, index, { set: group }),
      unitNameWrite(btAddr, index, name),
    ]);
  confirmAll(writes, write => write, { together: true });
  constant.CHANGE_PID_MAC = '';
}
