/*
 * Takes the mesh's reports about all units into the app's unit list and the stored home, then
 * emits `devices_change`. The request methods only put the question; the answers belong in the
 * matching `freshUI` methods. Both of these replace unit records through `refresh`, before the
 * event goes out. A group report also edits the home, and the differences found there are copied
 * to the server last.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { appEvents, type ServerCopy } from '../../core/events';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import { editNet } from '../../core/home/homes';
import { copyToServer } from '../../mesh/copyToServer';
import { hasStoredGroups, isAngleCurtain } from '../../mesh/units/unitRecords';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, MeshEvents, UnitStatus } from '../../platform/mesh/contract';
import { newsOf } from '../expectedState';

/**
 * Arrays are compared by their JSON text, so order counts: [1, 2] and [2, 1] differ. Other objects
 * are the same only by identity.
 */
const isSame = (a: unknown, b: unknown) => a === b || (Array.isArray(a) && JSON.stringify(a) === JSON.stringify(b));

/** The record itself when the change changes nothing. */
function changed<Item extends object>(item: Item, change: Partial<Item>): Item {
  const keys = Object.keys(change) as (keyof Item)[];
  // An empty change returns the record itself, since `every` holds for no keys. A key that is
  // present with undefined does overwrite a known value.
  return keys.every(key => isSame(item[key], change[key])) ? item : { ...item, ...change };
}

/** Takes a report about all units, in which each device has a list of its units. */
function refresh<Entry extends { unit: number }>(
  report: Record<AddressText, Entry[]>,
  changeOf: (unit: DeviceUnit, entry: Entry, entries: readonly Entry[]) => Partial<DeviceUnit>,
) {
  constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.map(unit => {
    const entries = report[unit.controlId] ?? [];
    const entry = entries.find(({ unit: index }) => index === unit.index);
    // Units that the report leaves out keep their record.
    return entry ? changed(unit, changeOf(unit, entry, entries)) : unit;
  });
}

function stateOf(unit: DeviceUnit, status: UnitStatus, all: readonly UnitStatus[]): Partial<DeviceUnit> {
  const { level, onoff, temperature, hue, saturation, functionId, deltaUv } = status;
  // A gateway's level is that of its back-light, which the catalogue doesn't name.
  const hasLevel = unit.isLevel || unit.apperanceType === constant.GATE_WAY;
  // `bright` takes the raw level and `level` the percentage. For an angle curtain with exactly two
  // entries, the second by position gives the angle.
  return newsOf(unit, {
    onOff: onoff === 1,
    temperature,
    hue,
    saturation,
    functionId,
    deltaUv,
    ...(hasLevel && { level: BleUtil.zqLevel2Percent(level), bright: level }),
    ...(all.length === 2 && isAngleCurtain(unit.pid, unit.cid) && { angle: BleUtil.zqLevel2Percent(all[1].level) }),
  });
}

/** Keeps what the app knows of the units in step with the mesh: one question and one report for all of them. */
export const FreshUIUtil = {
  getAllDevicesStatus: () => ZiRuzUdi.allDevicesStatus(),
  getAllDevicesGroupStatus: () => ZiRuzUdi.allDevicesGroup(),

  freshUIByDevicesStatus(report: MeshEvents['allDevicesStatus']) {
    refresh(report, stateOf);
    appEvents.emit('devices_change', 1);
  },

  freshUIByGroupChange(report: MeshEvents['allDevicesGroup']) {
    refresh(report, (unit, { groups }) => (hasStoredGroups(unit) ? {} : { group: groups }));
    const changes = editNet(net =>
      net.devices.flatMap((device): ServerCopy[] => {
        const entry = report[device.btAddr]?.find(({ unit }) => unit === device.index);
        // Without this check every report would send a copy for each unit, changed or not.
        if (!entry || isSame(device.group, entry.groups)) return [];
        if (!hasStoredGroups(device)) device.group = entry.groups;
        return [{ change: 'unitGroups', btAddr: device.btAddr, unit: device.index, groups: entry.groups }];
      }),
    );
    appEvents.emit('devices_change', 1);
    changes?.forEach(copyToServer);
  },
};
