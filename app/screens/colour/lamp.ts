import type { Hsl } from '../../components/colour/CIE1931/CIE1931Util';
import { constant } from '../../core/constant';
import { duvScale, whiteScale } from '../../core/products/whiteLight';
import type { Target } from '../../core/screen/routeTypes';
import { FyrdalUtil } from '../../devices/lamps/FyrdalUtil';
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

/** What one unit can be told, and in the same words a group or room. */
export function lampAt({ controlId, unitIndex, isGroup }: Target) {
  const btAddr = String(controlId);
  return isGroup
    ? {
        onOff: (on: boolean) => MeshUtil.onOffGroup(controlId, on),
        level: (percent: number, type: number) => MeshUtil.levelGroup(controlId, percent, type),
        white: (percent: number, { temperature, deltaUv }: White, type: number, fades?: boolean) =>
          MeshUtil.temperatureGroupFyrDal(controlId, percent, temperature, deltaUv, type, fades),
        warmth: (percent: number, warmth: number, type: number) =>
          MeshUtil.temperatureGroup(controlId, percent, warmth, type),
        colour: ({ h, s, l }: Hsl, type: number) => MeshUtil.hSLGroupByVestrel(controlId, l, h, s, type),
        loop: (kind: number) => MeshUtil.umbrixLoopGroup(controlId, START, kind, LOOP_PERIOD),
        singleLoop: () => MeshUtil.umbrixLoopGroup2(controlId),
        knowsModes: () => ProfileVerUtil.getGroupProfileVer(controlId) > ProfileVerUtil.THEME_MODE_PROFILE_VERSION,
        mode(id: number) {
          LightModeUtil.lightModeGroupControl(controlId, START, id);
          const members = constant.ALL_DEVICES_UNITS.filter(({ group }) => group.includes(Number(controlId)));
          showOff(members.map(member => member.controlId));
        },
        program: (number: number) => FyrdalUtil.setSceneMode(true, controlId, 0, number),
      }
    : {
        onOff: (on: boolean) => MeshUtil.onOff(btAddr, unitIndex, on),
        level: (percent: number, type: number) => MeshUtil.level(btAddr, unitIndex, percent, type),
        white: (percent: number, { temperature, deltaUv }: White, type: number, fades?: boolean) =>
          MeshUtil.temperatureFyrDal(btAddr, unitIndex, percent, temperature, deltaUv, type, fades),
        warmth: (percent: number, warmth: number, type: number) =>
          MeshUtil.temperature(btAddr, unitIndex, percent, warmth, type),
        colour: ({ h, s, l }: Hsl, type: number) => MeshUtil.hSLByVestrel(btAddr, unitIndex, l, h, s, type),
        loop: (kind: number) => MeshUtil.umbrixLoop(btAddr, START, kind, LOOP_PERIOD),
        singleLoop: () => MeshUtil.umbrixLoop2(btAddr),
        knowsModes: () => ProfileVerUtil.getProfileVer(btAddr) > ProfileVerUtil.THEME_MODE_PROFILE_VERSION,
        mode(id: number) {
          LightModeUtil.lightModeControl(btAddr, START, id);
          showOff([btAddr]);
        },
        program: (number: number) => FyrdalUtil.setSceneMode(false, controlId, unitIndex, number),
      };
}

/** A lamp that runs a mode counts as off: switching it on ends the mode. */
function showOff(addresses: readonly string[]) {
  for (const btAddr of new Set(addresses)) ZiRuzUdi.setDeviceOnOff(btAddr, constant.UNIT0, 0);
  MeshUtil.getAllDevices();
}
