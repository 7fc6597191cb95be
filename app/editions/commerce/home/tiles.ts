import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import { percentText } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { LampIconUtil } from '../../../core/theme/LampIconUtil';
import type { PictureName } from '../../../core/theme/pictures';
import { fold, groupRows } from '../../../screens/common/rooms/roomList';
import { roomUnits } from '../rooms';

const { LIGHT_TYPE, CURTAIN_TYPE } = constant;

/** The tiles of a room in the user's order: its units, and groups in place of their members. */
export function listTiles(net: NetEntry, roomId: number): ControlRow[] {
  return fold(roomUnits(net, roomId), groupRows(net)).sort(BleUtil.dataSort);
}

/** Lamps and curtains, and groups of them, are controlled in the sheet. */
export const isControlled = ({ apperanceType }: ControlRow) =>
  apperanceType === LIGHT_TYPE || apperanceType === CURTAIN_TYPE;

/** Lamps go with lamps and curtains with curtains; two groups don't become one. */
export const canGroup = (a: ControlRow, b: ControlRow) =>
  isControlled(a) && a.apperanceType === b.apperanceType && !(a.isGroup && b.isGroup);

/** A tile's own picture; panels and sensors have that of every list. */
export function tilePicture(row: ControlRow): PictureName | undefined {
  const { apperanceType, isGroup, pid, cid, level } = row;
  if (apperanceType === LIGHT_TYPE) {
    return isOffline(row) && !isGroup ? 'LAMP_ICON_OFFLINE' : LampIconUtil.initTileImg(row);
  }
  if (apperanceType !== CURTAIN_TYPE) return undefined;
  // A group has no product: it is drawn as curtains that open to the sides.
  if (isGroup || is.isCurtain1(pid, cid)) return level > 0 ? 'HOME_ICON_CHUANG_OPEN' : 'HOME_ICON_CHUANG_OFF';
  return level > 0 ? 'HOME_ICON_CHUANG1_OPEN' : 'HOME_ICON_CHUANG1_OFF';
}

/** What stands below a tile's name; panels and sensors have nothing to tell. */
export function stateText(row: ControlRow) {
  const { apperanceType, onOff, isLevel, level } = row;
  if (isOffline(row)) return I18n.t('offline');
  if (apperanceType === CURTAIN_TYPE) return level === 0 ? I18n.t('off') : percentText(level);
  if (apperanceType !== LIGHT_TYPE) return '';
  if (!onOff) return I18n.t('off');
  return isLevel ? percentText(level) : I18n.t('on');
}
