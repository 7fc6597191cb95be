/*
 * Decides which rows of a room can be moved and writes a new order into the current home, where a
 * row's place becomes the sort number of its group or device units.
 */
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { devicesByAddress, editNet } from '../../../core/home/homes';
import { byKey } from '../../../core/indexed';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { hasOwnRecord } from './roomList';

const is = DeviceFunctionByPidCidUtil;

/** Panels keep their place: only what can be switched is sorted. */
export const isSortable = (row: ControlRow) =>
  !(hasOwnRecord(row) && row.index === row.unitCount) &&
  !(row.apperanceType === constant.SWITCH_TYPE && is.isSwitchNoWithLoad(row.pid, row.cid)) &&
  !is.isPowerSwitch(row.pid, row.cid);

/** Stores the order of the rows; false without a current home. */
export const saveOrder = (rows: readonly ControlRow[]) =>
  editNet(net => {
    const groups = byKey(net.groups, ({ groupId }) => Number(groupId));
    const devices = devicesByAddress(net);
    // Of three rows the entries get 0, 1 and 2. A row whose group or device isn't found changes
    // nothing but still uses up its number, so the others keep their order with a gap.
    rows.forEach(({ controlId, isGroup, index }, sort) => {
      const entries = isGroup
        ? [groups.get(Number(controlId))]
        : devices.get(controlId)?.filter(unit => unit.index === index || index === constant.UNIT_MASK_ALL);
      for (const entry of entries ?? []) if (entry) entry.sort = sort;
    });
    return true;
  }) ?? false;
