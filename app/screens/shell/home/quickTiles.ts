import { constant } from '../../../core/constant';
import { DeviceFunctionByPidCidUtil } from '../../../core/DeviceFunctionByPidCidUtil';
import type { ControlRow, DeviceUnit } from '../../../core/deviceTypes';
import { devicesByAddress } from '../../../core/homes';
import type { NetEntry, QuickEntry } from '../../../core/homeTypes';
import { byKey } from '../../../core/indexed';
import type { PictureName } from '../../../core/pictures';

/** A quick control: a unit, or all units of a room or group. */
export type QuickTile = {
  controlId: string | number;
  index: number;
  isGroup: boolean;
  name: string;
  onOff: boolean;
  picture: PictureName;
};

type Unit = Pick<DeviceUnit, 'onOff' | 'isHsl' | 'isCtl' | 'isLevel' | 'index' | 'group'> &
  Pick<ControlRow, 'controlId' | 'apperanceType' | 'pid' | 'cid'>;

type OnOff = [on: PictureName, off: PictureName];

const lampPictures = ({ isHsl, isCtl, isLevel }: Unit): OnOff => {
  if (isHsl) return ['LAMP_RGB_PRE', 'LAMP_RGB_NOR'];
  if (isCtl) return ['LAMP_OTC_PRE', 'LAMP_OTC_NOR'];
  return isLevel ? ['LAMP_BRIGHT_PRE', 'LAMP_BRIGHT_NOR'] : ['LAMP_ON_PRE', 'LAMP_ON_NOR'];
};

const curtain: OnOff = ['HOME_ICON_CHUANG1_PRE', 'HOME_ICON_CHUANG1_CLOSE'];
const blind: OnOff = ['HOME_ICON_CHUANG_PRE', 'HOME_ICON_CHUANG_CLOSE'];

function unitPictures(unit: Unit): OnOff {
  if (unit.apperanceType !== constant.CURTAIN_TYPE) return lampPictures(unit);
  return DeviceFunctionByPidCidUtil.isCurtain1(unit.pid, unit.cid) ? curtain : blind;
}

function groupPictures(groupId: number, members: readonly Unit[]): OnOff {
  if (groupId < constant.GROUP_START_ID) return ['HOME_HOME_SCENE_PRE', 'HOME_HOME_SCENE'];
  return members.at(-1)?.apperanceType === constant.CURTAIN_TYPE ? curtain : ['LAMP_ON_BRIGHTG', 'LAMP_OFF_BRIGHTG'];
}

const pick = ([on, off]: OnOff, onOff: boolean) => (onOff ? on : off);

const keyOf = ({ controlId, index }: Pick<QuickEntry, 'controlId' | 'index'>) => `${controlId}/${index}`;

/**
 * The quick controls of a home with their present names and states: units in the order of the list, then rooms and
 * groups, which are on when any of their units is. A unit that hasn't been reported yet has none.
 */
export function quickTiles(net: NetEntry, units: readonly Unit[]): QuickTile[] {
  if (net.quick.length === 0) return [];
  const isGroup = ({ type }: QuickEntry) => type === 'group';
  const wanted = byKey(
    net.quick.filter(quick => !isGroup(quick)),
    keyOf,
  );
  const members = new Map(net.quick.filter(isGroup).map(({ controlId }) => [Number(controlId), [] as Unit[]]));
  const entries = devicesByAddress(net);

  const tiles = units.flatMap((unit): QuickTile[] => {
    for (const id of unit.group) members.get(id)?.push(unit);
    const quick = wanted.get(keyOf(unit));
    if (!quick) return [];
    wanted.delete(keyOf(unit));
    const { controlId, index, onOff } = unit;
    const entry = entries.get(String(controlId))?.find(device => device.index === index);
    const picture = pick(unitPictures(unit), onOff);
    return [{ controlId, index, isGroup: false, name: entry?.name ?? quick.name, onOff, picture }];
  });
  const groupTiles = net.quick.filter(isGroup).map((quick): QuickTile => {
    const controlId = Number(quick.controlId);
    const own = members.get(controlId) ?? [];
    const onOff = own.some(unit => unit.onOff);
    const named =
      net.rooms.find(({ roomId }) => roomId === controlId) ?? net.groups.find(({ groupId }) => groupId === controlId);
    const picture = pick(groupPictures(controlId, own), onOff);
    return { controlId, index: 0, isGroup: true, name: named?.name ?? quick.name, onOff, picture };
  });
  return [...tiles, ...groupTiles];
}
