import { BleUtil } from '../../core/ble/BleUtil';
import { isJaFyrdal } from '../../core/constant/modes';
import { fyrdalModeNames } from '../../core/stored';
import type { TextKey } from '../../i18n/en';
import type { White } from './lamp';

/** What a desk lamp shows in a mode: a light, or a program of its own. */
type SceneMode = { text: TextKey } & ({ level: number; white: White } | { program: number });

/** Temperature in steps of 61, delta-uv in steps of 5. */
const light = (text: TextKey, level: number, step: number, deltaUvStep: number): SceneMode => ({
  text,
  level,
  white: { temperature: Math.trunc((65535 * step) / 61), deltaUv: BleUtil.fyrdalTxt2DeltaUv(deltaUvStep) },
});

/** By the numbers that scenes store. The first is only offered to scenes. */
export const sceneModes: readonly SceneMode[] = [
  light('default', 0, 0, 3),
  light('fyrdal_scene1', 100, 35, 3),
  light('fyrdal_scene2', 50, 12, 3),
  light('fyrdal_scene3', 100, 5, 1),
  light('fyrdal_scene4', 20, 1, 1),
  light('fyrdal_scene5', 100, 20, 5),
  light('fyrdal_scene6', 100, 61, 3),
  { text: 'fyrdal_scene7', program: 1 },
  { text: 'fyrdal_scene8', program: 2 },
  { text: 'fyrdal_scene9', program: 3 },
];

// The modes of one theme are white lights at full level, each named after its step; people can name them anew.

/** Then they are offered for every lamp, and in place of the other ways to set its white. */
export const hasNamedModes = () => isJaFyrdal();

export type NamedMode = { key: number; name: string };

const names: readonly (readonly [key: number, name: string])[] = [
  ...['EA', 'MMN', 'FU', 'LM', 'M', 'MN', 'NRM', 'OM', 'TR', 'RMK'].map((name, index) => [index + 1, name] as const),
  [17, 'D-H'],
  ...['5700K', '5000K', '4000K', '3500K', '3000K', '2700K'].map((name, index) => [index + 11, name] as const),
];

export const NAMED_MODE_LEVEL = 100;

export const namedModeLight = (key: number): White => ({
  temperature: BleUtil.fyrdalTxt2Tem(key),
  deltaUv: BleUtil.fyrdalTxt2DeltaUv(3),
});

/** The mode whose light this is, within what a lamp rounds. */
export function modeOfLight({ temperature, deltaUv }: White): number | undefined {
  const key = BleUtil.fyrdalTem2Txt(temperature);
  return BleUtil.fyrdalDeltaUv2Txt(deltaUv) === 3 ? key : undefined;
}

export function namedModes(): NamedMode[] {
  const given = new Map(fyrdalModeNames.read()?.data.map(({ key, name }) => [key, name]));
  return names.map(([key, name]) => ({ key, name: given.get(key) ?? name }));
}

export function nameMode(key: number, name: string) {
  const others = (fyrdalModeNames.read()?.data ?? []).filter(mode => mode.key !== key);
  fyrdalModeNames.write({ data: [...others, { key, name }] });
}
