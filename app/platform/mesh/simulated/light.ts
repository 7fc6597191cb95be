import type { Flag } from '../contract';
import { word } from './bytes';

/** Function ids: what a unit is doing, and the most that it can do. */
export const SWITCHED = 2;
export const DIMMED = 3;
export const WHITE = 4;
export const COLOURED = 5;

/** What a unit shows. All but `on` survives switching off and comes back with "on". */
export type Light = {
  on: boolean;
  functionId: number;
  level: number;
  temperature: number;
  deltaUv: number;
  hue: number;
  saturation: number;
};

export const newLight = (functionId: number): Light => ({
  on: false,
  functionId,
  level: 65535,
  temperature: 32768,
  deltaUv: 0,
  hue: 0,
  saturation: 65535,
});

/** A change of a unit's light, and the event that reports it. */
export type Command = {
  status: 'onOnoffStatus' | 'onLevelStatus' | 'onCTLStatus' | 'onHSLStatus';
  change(light: Light): Light;
};

const atLevel = (light: Light, value: number): Light => {
  const level = word(value);
  return level ? { ...light, on: true, level } : { ...light, on: false };
};

export const switchTo = (on: Flag): Command => ({
  status: 'onOnoffStatus',
  change: light => ({ ...light, on: Boolean(Number(on)) }),
});

export const dimTo = (level: number): Command => ({
  status: 'onLevelStatus',
  change: light => atLevel(light, level),
});

export const whiteLight = (level: number, temperature: number, deltaUv: number): Command => ({
  status: 'onCTLStatus',
  change: light => ({
    ...atLevel(light, level),
    functionId: WHITE,
    temperature: word(temperature),
    deltaUv: word(deltaUv),
  }),
});

export const colouredLight = (level: number, hue: number, saturation: number): Command => ({
  status: 'onHSLStatus',
  change: light => ({
    ...atLevel(light, level),
    functionId: COLOURED,
    hue: word(hue),
    saturation: word(saturation),
  }),
});
