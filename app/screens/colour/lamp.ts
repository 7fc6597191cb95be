import type { Hsl } from '../../components/colour/CIE1931/CIE1931Util';
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { duvScale, whiteScale } from '../../core/products/whiteLight';
import type { Target } from '../../core/screen/routeTypes';
import { command, sending } from '../../devices/expectedState';
import { FyrdalUtil } from '../../devices/lamps/FyrdalUtil';
import { dimRow, lookAt, switchRow } from '../../devices/rowControl';
import { toNetwork } from '../../mesh/delivery';
import { LightModeUtil } from '../../mesh/LightModeUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { ProfileVerUtil } from '../../mesh/ProfileVerUtil';
import { ZiRuzUdi } from '../../platform/mesh';

/** White light as the lamp takes it, 16 bits each. */
export type White = { temperature: number; deltaUv: number };

/** White light from what this kind of lamp counts; 0 for what isn't known. */
export const whiteOf = (pid: number, cid: number, temperature?: number, deltaUv = 0): White => ({
  temperature: temperature === undefined ? 0 : whiteScale(pid, cid).toLamp(temperature),
  deltaUv: duvScale(pid, cid)?.toLamp(deltaUv) ?? constant.DELTA_UV,
});

/** A value of a moving slider, which fades in unanswered, and the last one. */
export const MOVING = 0;
export const FINAL = 1;

/** Of the colour loops of older lamps, in ms. */
const LOOP_PERIOD = 3000;
const START = 1;

const { ZQ_PROFILE_FUNCTION_ID_CTL: WHITE, ZQ_PROFILE_FUNCTION_ID_HSL: COLOUR } = constant;

/** As lamps report what they are sent: 16 bits. */
const u16 = (value: number) => value & 0xffff;

const sendWhite = sending(MeshUtil.temperatureFyrDal, MeshUtil.temperatureGroupFyrDal);
const sendWarmth = sending(MeshUtil.temperature, MeshUtil.temperatureGroup);
const sendColour = sending(MeshUtil.hSLByVestrel, MeshUtil.hSLGroupByVestrel);

/** What one unit can be told, and in the same words a group or room. */
export function lampAt({ controlId, unitIndex, isGroup }: Target) {
  const btAddr = String(controlId);
  const row = { controlId, index: unitIndex, isGroup };
  return {
    onOff: (on: boolean) => switchRow(row, on),
    level: (percent: number, type: number) => dimRow(row, percent, type === FINAL),
    white(percent: number, { temperature, deltaUv }: White, type: number, fades?: boolean) {
      const look = { functionId: WHITE, temperature: u16(temperature), deltaUv: u16(deltaUv), ...lookAt(percent) };
      command(row, look, sendWhite(percent, temperature, deltaUv, type, fades), type === FINAL);
    },
    /** In percent of what the lamp can do. */
    warmth(percent: number, warmth: number, type: number) {
      const look = { functionId: WHITE, temperature: u16(BleUtil.percent2Level(warmth)), ...lookAt(percent) };
      command(row, look, sendWarmth(percent, warmth, type), type === FINAL);
    },
    /** A saturation of -1 leaves the one that the lamp has. */
    colour({ h, s, l }: Hsl, type: number) {
      const colour = { functionId: COLOUR, hue: u16(h), bright: u16(l), ...(s >= 0 && { saturation: u16(s) }) };
      const look = { ...colour, ...lookAt(BleUtil.zqLevel2Percent(u16(l))) };
      command(row, look, sendColour(l, h, s, type), type === FINAL);
    },
    loop: (kind: number) =>
      isGroup
        ? MeshUtil.umbrixLoopGroup(controlId, START, kind, LOOP_PERIOD)
        : MeshUtil.umbrixLoop(btAddr, START, kind, LOOP_PERIOD),
    singleLoop: () => (isGroup ? MeshUtil.umbrixLoopGroup2(controlId) : MeshUtil.umbrixLoop2(btAddr)),
    knowsModes: () =>
      (isGroup ? ProfileVerUtil.getGroupProfileVer(controlId) : ProfileVerUtil.getProfileVer(btAddr)) >
      ProfileVerUtil.THEME_MODE_PROFILE_VERSION,
    mode(id: number) {
      if (isGroup) LightModeUtil.lightModeGroupControl(controlId, START, id);
      else LightModeUtil.lightModeControl(btAddr, START, id);
      const members = constant.ALL_DEVICES_UNITS.filter(({ group }) => group.includes(Number(controlId)));
      showOff(isGroup ? members.map(member => member.controlId) : [btAddr]);
    },
    program: (number: number) => FyrdalUtil.setSceneMode(isGroup, controlId, isGroup ? 0 : unitIndex, number),
  };
}

/** A lamp that runs a mode counts as off: switching it on ends the mode. */
function showOff(addresses: readonly string[]) {
  for (const btAddr of new Set(addresses)) toNetwork(() => ZiRuzUdi.setDeviceOnOff(btAddr, constant.UNIT0, 0));
  MeshUtil.getAllDevices();
}
