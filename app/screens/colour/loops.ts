import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { TextKey } from '../../i18n/en';
import { LightModeUtil } from '../../mesh/LightModeUtil';

/** A run of colours that a lamp plays by itself: a light mode or, on older lamps, a loop. */
export type Loop = {
  /** Without one it is called "RGB", in every language. */
  text?: TextKey;
  mode: number;
  kind: number;
};

const white: Loop = { text: 'temperature', mode: LightModeUtil.LIGHT_MODE_ID4, kind: 0 };
const colour: Loop = { mode: LightModeUtil.LIGHT_MODE_ID7, kind: 1 };
const both: Loop = { text: 'rgb_temperature', mode: LightModeUtil.LIGHT_MODE_ID8, kind: 2 };

/** The runs that a kind of lamp offers; lamps of a mixed group offer all that any of them has. */
export function loopsOf(pid: number, cid: number, isGroup: boolean): readonly Loop[] {
  const [hasAll, hasWhite, hasColour] = [is.isHslCtl(pid, cid), is.isCTL(pid, cid), is.isRGB(pid, cid)];
  if (hasAll || (isGroup && (hasWhite || hasColour))) return [colour, both, white];
  if (hasWhite) return [white];
  return hasColour ? [colour] : [];
}
