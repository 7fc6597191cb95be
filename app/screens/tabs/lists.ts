import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { isWholeHome } from '../../core/home/rooms';
import { filledRooms, fold, noList, type Room, type RoomList, renewList, stateOf } from '../common/rooms/roomList';

/** A room lists its curtains, and groups in place of their members. The whole home lists the rooms that have some. */
export function listCurtains(
  roomId: number,
  units: readonly ControlRow[],
  groups: readonly ControlRow[],
  rooms: readonly Room[],
  before = noList,
): RoomList {
  const curtains = units.filter(({ apperanceType }) => apperanceType === constant.CURTAIN_TYPE);
  const list = { ...noList, state: stateOf(curtains), count: curtains.length };
  if (isWholeHome(roomId)) {
    return renewList(before, { ...list, rooms: filledRooms('curtain', curtains, rooms) });
  }
  return renewList(before, { ...list, rows: fold(curtains, groups, true).sort(BleUtil.dataSort) });
}

/** Every sensor has a row, in the whole home too: first those that the mesh has reported. */
export function listSensors(units: readonly ControlRow[], before = noList): RoomList {
  const rows = units.filter(({ apperanceType }) => apperanceType === constant.SENSOR_TYPE);
  return renewList(before, { ...noList, rows, count: rows.length });
}
