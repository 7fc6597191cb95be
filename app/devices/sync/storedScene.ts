import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { Bytes, MeshEvents } from '../../platform/mesh/contract';

type StoredScene = MeshEvents['onSceneGetAll']['scenes'][string];

const { byte2short, byte2int } = BleUtil;

const off = { onOff: false, level: 0, temperature: 0, hue: -1, saturation: 0, deltaUv: 0 };
type Light = typeof off & { fyrdalSceneMode?: number };

/** 1 % is sent as the lowest level there is. */
function lit(bytes: Bytes) {
  const level = byte2short(bytes, 0);
  return { onOff: level > 0, level: level && Math.max(1, Math.round(BleUtil.level2Percent(level))) };
}

/** A scene that starts one of a desk lamp's own modes. */
const LAMP_MODE = 0x8000;
/** The app counts these modes from 7 on. */
const LAMP_MODES_BEFORE = 6;

type Layout = [length: number, read: (bytes: Bytes) => Partial<Light>];

const layouts = new Map<number, Layout>([
  [constant.ZQ_PROFILE_FUNCTION_ID_ONOFF, [1, ([on]) => ({ onOff: on === 1 })]],
  [constant.ZQ_PROFILE_FUNCTION_ID_LEVEL, [2, lit]],
  [
    constant.ZQ_PROFILE_FUNCTION_ID_CTL,
    [6, bytes => ({ ...lit(bytes), temperature: byte2short(bytes, 2), deltaUv: byte2short(bytes, 4) })],
  ],
  [
    constant.ZQ_PROFILE_FUNCTION_ID_HSL,
    [6, bytes => ({ ...lit(bytes), temperature: -1, hue: byte2short(bytes, 2), saturation: byte2short(bytes, 4) })],
  ],
  [LAMP_MODE, [6, ([mode]) => ({ onOff: true, level: 100, fyrdalSceneMode: LAMP_MODES_BEFORE + mode })]],
]);

/**
 * What a unit keeps of a scene: its light, by function; then, unless it is an old record, the fade (i32, in ms) and the
 * delay (u16, in units of 100 ms). What can't be read counts as off.
 */
export function readStoredScene({ funcId, data }: StoredScene): Light & { transitionTime: number; delayTime: number } {
  const bytes = BleUtil.str2Bytes(data) ?? [];
  const [length, read] = layouts.get(funcId) ?? [0, () => ({})];
  const hasTimes = length > 0 && bytes.length >= length + 6;
  return {
    ...off,
    ...(bytes.length >= length && read(bytes)),
    transitionTime: hasTimes ? byte2int(bytes, length) : 0,
    delayTime: hasTimes ? 100 * byte2short(bytes, length + 4) : 0,
  };
}
