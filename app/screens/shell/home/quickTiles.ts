import { lampColour } from '../../../components/colour/lampColour';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, devicesByAddress, editNet } from '../../../core/home/homes';
import type { NetEntry, QuickEntry } from '../../../core/home/homeTypes';
import { unitKey } from '../../../core/home/unitKey';
import { byKey } from '../../../core/indexed';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { PictureName } from '../../../core/theme/pictures';

/** A quick control: a unit, or all units of a room or group. */
export type QuickTile = {
  controlId: string | number;
  index: number;
  isGroup: boolean;
  name: string;
  onOff: boolean;
  picture: PictureName;
  /** In percent; of curtains, and of lamps that are on and can be dimmed. */
  level?: number;
  /** The colour of a lamp that is on. */
  light?: string;
};

type Unit = Omit<ControlRow, 'isGroup' | 'type' | 'isChecked' | 'isSetting'>;

type OnOff = [on: PictureName, off: PictureName];

const curtain: OnOff = ['HOME_ICON_CHUANG1_PRE', 'HOME_ICON_CHUANG1_CLOSE'];
const blind: OnOff = ['HOME_ICON_CHUANG_PRE', 'HOME_ICON_CHUANG_CLOSE'];

const isCurtain = (unit?: Unit) => unit?.apperanceType === constant.CURTAIN_TYPE;

function unitPictures(unit: Unit): OnOff {
  if (isCurtain(unit)) return DeviceFunctionByPidCidUtil.isCurtain1(unit.pid, unit.cid) ? curtain : blind;
  if (unit.isHsl) return ['LAMP_RGB_PRE', 'LAMP_RGB_NOR'];
  if (unit.isCtl) return ['LAMP_OTC_PRE', 'LAMP_OTC_NOR'];
  return unit.isLevel ? ['LAMP_BRIGHT_PRE', 'LAMP_BRIGHT_NOR'] : ['LAMP_ON_PRE', 'LAMP_ON_NOR'];
}

function groupPictures(groupId: number, members: readonly Unit[]): OnOff {
  if (groupId < constant.GROUP_START_ID) return ['HOME_HOME_SCENE_PRE', 'HOME_HOME_SCENE'];
  return isCurtain(members.at(-1)) ? blind : ['LAMP_ON_BRIGHTG', 'LAMP_OFF_BRIGHTG'];
}

const pick = ([on, off]: OnOff, onOff: boolean) => (onOff ? on : off);

function unitTile(unit: Unit, name: string): QuickTile {
  const { controlId, index, onOff, isLevel, level } = unit;
  const isLit = onOff && !isCurtain(unit);
  return {
    controlId,
    index,
    isGroup: false,
    name,
    onOff,
    picture: pick(unitPictures(unit), onOff),
    level: isLevel && (isLit || isCurtain(unit)) ? level : undefined,
    light: isLit ? lampColour(unit) : undefined,
  };
}

const isGroup = ({ type }: QuickEntry) => type === 'group';

/** What each quick control's unit, room or group is called now; one that is gone keeps its last name. */
function presentNames(net: NetEntry) {
  const entries = devicesByAddress(net);
  const named = ({ controlId, index, type }: QuickEntry) =>
    type === 'group'
      ? (net.rooms.find(({ roomId }) => roomId === Number(controlId)) ??
        net.groups.find(({ groupId }) => groupId === Number(controlId)))
      : entries.get(String(controlId))?.find(device => device.index === index);
  return (quick: QuickEntry) => (named(quick) ?? quick).name;
}

/** Has the quick controls of the current home remember their present names. */
export function storeQuickNames() {
  const net = currentNet();
  if (!net?.quick.length) return;
  const nameOf = presentNames(net);
  if (net.quick.every(quick => quick.name === nameOf(quick))) return;
  editNet(({ quick: quicks }) => {
    for (const quick of quicks) quick.name = nameOf(quick);
  });
}

/**
 * The quick controls of a home with their present names and states: units in the order of the list, then rooms and
 * groups, which are on when any of their units is. A unit that hasn't been reported yet has none.
 */
export function quickTiles(net: NetEntry, units: readonly Unit[]): QuickTile[] {
  if (net.quick.length === 0) return [];
  const groups = net.quick.filter(isGroup);
  const members = new Map(groups.map(({ controlId }) => [Number(controlId), [] as Unit[]]));
  const wanted = byKey(
    net.quick.filter(quick => !isGroup(quick)),
    unitKey,
  );
  const nameOf = presentNames(net);

  const tiles: QuickTile[] = [];
  for (const unit of units) {
    for (const id of unit.group) members.get(id)?.push(unit);
    const quick = wanted.get(unitKey(unit));
    if (!quick) continue;
    wanted.delete(unitKey(unit));
    const name = nameOf(quick);
    tiles.push(unitTile(unit, name === 'null' ? unit.name : name));
  }
  for (const quick of groups) {
    const controlId = Number(quick.controlId);
    const own = members.get(controlId) ?? [];
    const onOff = own.some(unit => unit.onOff);
    const name = nameOf(quick);
    const picture = pick(groupPictures(controlId, own), onOff);
    tiles.push({ controlId, index: 0, isGroup: true, name, onOff, picture });
  }
  return tiles;
}
