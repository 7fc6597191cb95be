import { isColoured, saturationOf } from '../../../components/colour/lampColour';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { lineOf } from '../../../core/home/reach';
import { isWholeHome } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { byKey } from '../../../core/indexed';
import {
  absentUnits,
  canBeControlled,
  controlUnits,
  isUnitRef,
  panelLoads,
  roomRow,
  rowFor,
  type TargetRef,
  targetKey,
} from '../targets/targets';

/** Times in ms, and the program of a desk lamp: no device reports them. */
type Extras = { transitionTime?: number; delayTime?: number; fyrdalSceneMode?: number };

export type LiveRow = ControlRow & Extras;

const COLOUR = ['hue', 'saturation', 'temperature', 'deltaUv'] as const;
const LIGHT = ['onOff', 'level', 'angle', ...COLOUR] as const;
const EXTRAS = ['transitionTime', 'delayTime', 'fyrdalSceneMode'] as const;

export type Values = Partial<Pick<LiveRow, (typeof LIGHT)[number] | (typeof EXTRAS)[number]>>;

/** A target, with the values that it was stored with if it has any. */
export type GivenTarget = TargetRef & Values;

const pick =
  (fields: readonly (keyof Values)[]) =>
  (values: Values): Values =>
    Object.fromEntries(fields.flatMap(field => (values[field] === undefined ? [] : [[field, values[field]]])));

export const colourOf = pick(COLOUR);
export const lightOf = pick(LIGHT);
export const extrasOf = pick(EXTRAS);
export const knownOf = pick([...LIGHT, ...EXTRAS]);

const UNUSED = -1;

/** A row with other values. Of `hue` and `temperature` the one that is -1 tells which the lamp doesn't show. */
export function withValues(row: ControlRow, values: Values): LiveRow {
  const { ZQ_PROFILE_FUNCTION_ID_CTL, ZQ_PROFILE_FUNCTION_ID_HSL } = constant;
  if (values.hue === UNUSED) return { ...row, ...values, functionId: ZQ_PROFILE_FUNCTION_ID_CTL };
  if (values.temperature !== UNUSED) return { ...row, ...values };
  return { ...row, saturation: saturationOf(row), ...values, functionId: ZQ_PROFILE_FUNCTION_ID_HSL };
}

/** A row as it is stored: of `hue` and `temperature` the one that it doesn't show is -1. */
export const captured = (row: LiveRow): LiveRow =>
  isColoured(row) ? { ...row, saturation: saturationOf(row), temperature: UNUSED } : { ...row, hue: UNUSED };

/** A group or room shows the colour of its brightest lamp that has one. */
function withColour(row: ControlRow, members: readonly ControlRow[]): ControlRow {
  const lamps = members.filter(({ isHsl, isCtl }) => isHsl || isCtl);
  if (lamps.length === 0) return row;
  const brightest = lamps.reduce((best, lamp) => (lamp.level >= best.level ? lamp : best));
  const functionId = brightest.isHsl ? brightest.functionId : constant.ZQ_PROFILE_FUNCTION_ID_CTL;
  return { ...row, ...colourOf(brightest), functionId };
}

/** Finds the rows of targets as they are now. What is offline still has one; what the home no longer knows has none. */
export function rowFinder(net: NetEntry) {
  const reported = controlUnits(net);
  const absent = absentUnits(net).filter(canBeControlled);
  // Keys and sensors drive loads too, which no list shows.
  const loads = panelLoads(net).filter(canBeControlled);
  const units = byKey([...loads, ...reported, ...absent], unitKey);

  function membersOf(id: number) {
    const isMember = ({ group }: ControlRow) => group.includes(id);
    return reported.some(isMember) ? reported.filter(isMember) : absent.filter(isMember);
  }

  return (target: TargetRef): ControlRow | undefined => {
    if (isUnitRef(target)) return units.get(targetKey(target));
    const id = Number(target.controlId);
    const members = membersOf(id);
    const group = net.groups.find(({ groupId }) => Number(groupId) === id);
    if (group) return withColour(rowFor(id, group.name, members), members);

    const name = isWholeHome(id) ? I18n.t('room0') : net.rooms.find(({ roomId }) => Number(roomId) === id)?.name;
    if (name === undefined) return undefined;
    const kind = id < constant.LIGHT_GROUP_NUM ? constant.LIGHT_TYPE : constant.CURTAIN_TYPE;
    return withColour({ ...roomRow(id, name, kind, members), isLine: lineOf(members) }, members);
  };
}
