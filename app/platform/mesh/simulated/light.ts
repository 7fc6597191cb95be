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

/** Lamps begin with warm white, which this temperature is on every scale. A colour lamp can do it too. */
export const newLight = (functionId: number): Light => ({
  on: false,
  functionId: Math.min(functionId, WHITE),
  level: 65535,
  temperature: 8000,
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

/** A curtain stops where it is. */
export const stay: Command = { status: 'onLevelStatus', change: position => position };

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

type Dial = 'level' | 'temperature' | 'hue';

const dials: Record<Dial, { status: Command['status']; shown: Partial<Light> }> = {
  level: { status: 'onLevelStatus', shown: {} },
  temperature: { status: 'onCTLStatus', shown: { functionId: WHITE } },
  hue: { status: 'onHSLStatus', shown: { functionId: COLOURED } },
};

const turn = (dial: Dial, next: (value: number) => number): Command => ({
  status: dials[dial].status,
  change: light => ({ ...light, ...dials[dial].shown, on: true, [dial]: next(light[dial]) }),
});

/** Up or down, as far as it goes. */
export const stepBy = (dial: Dial, step: number) => turn(dial, value => Math.min(Math.max(value + step, 1), 65535));

/** Up, and from the top back to the bottom. */
export const cycleBy = (dial: Dial, step: number) =>
  turn(dial, value => (value < 65535 ? Math.min(value + step, 65535) : step));
