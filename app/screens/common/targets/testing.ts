import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { device, enterHome, entry, unitInfo } from '../../../mesh/testing';
import { unitRecords } from '../../../mesh/units/unitRecords';
import type { TargetChooser } from './TargetChooser';

/** Works a chooser by the names that the user reads. */
export function choosing(chooser: TargetChooser) {
  const find = (name: string) => {
    for (const list of chooser.shownLists) {
      if (list.all?.name === name) return { isTicked: chooser.isAllChosen(list), press: () => chooser.toggleAll(list) };
      for (const section of list.sections) {
        if (section.name === name) {
          return {
            isTicked: chooser.isSectionChosen(section, list),
            press: () => chooser.toggleSection(section, list),
          };
        }
        const row = section.rows.find(each => each.name === name);
        if (row) return { isTicked: chooser.isRowChosen(row), press: () => chooser.toggleRow(row) };
      }
    }
    throw new Error(`${name} is not listed`);
  };
  return {
    press(...names: string[]) {
      for (const name of names) find(name).press();
    },
    isTicked: (name: string) => find(name).isTicked,
    /** The names of the rows on show, by the names of their sections. */
    listed: () =>
      Object.fromEntries(
        chooser.shownLists.flatMap(({ sections }) => sections.map(({ name = '', rows }) => [name, namesOf(rows)])),
      ),
  };
}

export const namesOf = (rows: readonly { name: string }[]) => rows.map(({ name }) => name);

/** Has the network consist of these units. */
export function report(units: readonly DeviceUnit[]) {
  constant.ALL_DEVICES_UNITS = units.map(unit => ({ ...unit }));
}

/** A home of lamps by their names and groups; those in rooms of curtains are curtains. */
export function furnish<Name extends string>(groups: Record<Name, number[]>, net: Partial<NetEntry> = {}) {
  const units = Object.entries<number[]>(groups).map(([name, group], at): DeviceUnit => {
    const [unit] = unitRecords(device(`AA:00:00:00:00:${10 + at}`, 62, { unitInfoList: [unitInfo()] }));
    return { ...unit, name, group, apperanceType: group[0] === constant.LIGHT_GROUP_NUM ? 'curtain' : 'light' };
  });
  const devices = units.map(({ controlId, name, group, apperanceType }) =>
    entry(controlId, { name, group, apperanceType }),
  );
  enterHome({ ...net, devices });
  report(units);
  return Object.fromEntries(units.map(unit => [unit.name, unit])) as Record<Name, DeviceUnit>;
}
