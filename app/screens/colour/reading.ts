import { isColoured, saturationOf } from '../../components/colour/lampColour';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { Target } from '../../core/screen/routeTypes';

/** What a lamp shows: a unit, or a group or a whole device by the brightest and highest values of its members. */
export type Reading = {
  /** Address texts of the devices behind it. */
  devices: readonly string[];
  /** 0 for a group of several kinds. */
  pid: number;
  cid: number;
  onOff: boolean;
  isHsl: boolean;
  isCtl: boolean;
  /** It shows a colour, and no white light. */
  isColoured: boolean;
  /** Percent. */
  level: number;
  // As the lamp takes them, 16 bits each
  lightness: number;
  temperature: number;
  deltaUv: number;
  hue: number;
  saturation: number;
};

/** Lamps of one family, the first that fits, can be controlled as one. */
const families: readonly ((row: ControlRow) => boolean)[] = [
  ({ pid, cid }) => is.isVestrel(pid, cid),
  ({ pid, cid }) => is.isCTL(pid, cid) || is.isHslCtl(pid, cid) || is.isRGB(pid, cid),
  ({ pid, cid }) => is.isRGB2(pid, cid),
  ({ pid, cid }) => is.isFyrDal(pid, cid),
];

/** Nothing while none of the rows is the lamp. */
export function readLamp(rows: readonly ControlRow[], { controlId, unitIndex, isGroup }: Target): Reading | undefined {
  const members = isGroup
    ? rows.filter(({ group }) => group.includes(Number(controlId)))
    : rows.filter(
        row => row.controlId === controlId && (row.index === unitIndex || unitIndex === constant.UNIT_MASK_ALL),
      );
  if (members.length === 0) return undefined;

  const [first] = members;
  const family = families.findIndex(isOf => isOf(first));
  const isOneKind = !isGroup || (family >= 0 && members.every(row => families.findIndex(isOf => isOf(row)) === family));
  const highest = (value: (row: ControlRow) => number) => Math.max(...members.map(value));
  return {
    devices: [...new Set(members.map(row => String(row.controlId)))],
    pid: (isOneKind && first.pid) || 0,
    cid: (isOneKind && first.cid) || 0,
    onOff: members.some(row => row.onOff),
    isHsl: members.some(row => row.isHsl),
    isCtl: members.some(row => row.isCtl),
    isColoured: members.some(isColoured),
    level: highest(row => row.level),
    lightness: highest(row => row.bright ?? 0),
    temperature: highest(row => row.temperature),
    deltaUv: highest(row => row.deltaUv),
    hue: highest(row => row.hue),
    saturation: highest(saturationOf),
  };
}
