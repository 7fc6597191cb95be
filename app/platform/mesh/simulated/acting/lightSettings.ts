/*
 * Keeps the lasting settings of lamps: the rhythm of the day, its points, level range, fade time
 * and power-up state. Setters write through keep to the units selected by address or group, and
 * getters answer from the unit's settings, with a default where nothing was stored. Of the setters
 * by address only those for the rhythm and its points answer; the group forms are silent. DONE
 * marks the answer to a change and VALUE the answer to a question.
 */
import type { AstroPoint, Bytes, MeshModule } from '../../contract';
import { word } from '../bytes';
import { productOf, products } from '../products';
import { answer, type Target, unitsAt, unitsIn } from '../radio';
import { defaultPoints } from './rhythm';
import { DONE, keep, toBytes, VALUE } from './settings';
import { endFastRun, followRhythm, startFastRun } from './showing';

const fullRange = { min: 0, max: 65535 };
/** In ms. */
const DEFAULT_FADE_TIME = 3000;

/** After a power cut: as before it; an angle curtain stands at 90 degrees. */
const defaultPowerUp = ({ node, index }: Target) =>
  productOf(node) === products.angleCurtain && index === 1 ? [3, 0, 255, 127] : [0, 0, 0];

/**
 * The setting is kept before followRhythm runs, so the new value is in place by then. forEach
 * returns nothing, so the targets are handed back for the caller's answers.
 */
function setRhythm(targets: readonly Target[], on: number) {
  keep(targets, () => ({ rhythm: on })).forEach(followRhythm);
  return targets;
}

/**
 * A call without start begins the run; a 0 ends it.
 */
const runFast = (targets: readonly Target[], start = 1) => targets.forEach(start ? startFastRun : endFastRun);

/**
 * Each point arrives as JSON text, and text that doesn't parse makes JSON.parse throw inside the
 * callback.
 */
const setPoints = (targets: readonly Target[], points: readonly string[]) =>
  keep(targets, () => ({ astroPoints: points.map(point => JSON.parse(point) as AstroPoint) }));

const setRange = (targets: readonly Target[], min: number, max: number) =>
  keep(targets, () => ({ levelRange: { min: word(min), max: word(max) } }));

const setFadeTime = (targets: readonly Target[], ms: number) => keep(targets, () => ({ fadeTime: ms }));

const setPowerUp = (targets: readonly Target[], record: Bytes) => keep(targets, () => ({ powerUp: toBytes(record) }));

/** The rhythm of the day, and what else a lamp is told to keep to. */
export const lightSettings = {
  dynamicSet(address, unit, _off, mode) {
    for (const { node } of setRhythm(unitsAt(address, unit), mode)) {
      answer(node, 'onDynamicStatus', { status: DONE, enable: mode });
    }
  },
  dynamicSetGroup: (group, _off, mode) => void setRhythm(unitsIn(group), mode),
  dynamicGet(address, unit) {
    for (const { node, unit: lamp } of unitsAt(address, unit)) {
      answer(node, 'onDynamicStatus', { status: VALUE, enable: lamp.settings.rhythm ?? 0 });
    }
  },
  dynamicFastSet: (address, unit, start) => runFast(unitsAt(address, unit), start),
  dynamicFastSetGroup: (group, start) => runFast(unitsIn(group), start),
  dynamicDayNightSet() {},
  dynamicDayNightSetGroup() {},

  astroRegSet(address, unit, points) {
    for (const { node, unit: lamp } of setPoints(unitsAt(address, unit), points)) {
      answer(node, 'onAstroRegStatus', { status: DONE, astroList: lamp.settings.astroPoints ?? [] });
    }
  },
  astroRegSetGroup: (group, points) => void setPoints(unitsIn(group), points),
  astroRegGet(address, unit) {
    for (const { node, unit: lamp } of unitsAt(address, unit)) {
      // The copy keeps the shared list of default points out of the receiver's hands. A stored
      // empty list is reported as empty, while rhythmLight falls back on the defaults for it.
      answer(node, 'onAstroRegStatus', { status: VALUE, astroList: lamp.settings.astroPoints ?? [...defaultPoints] });
    }
  },

  lightLevelRangeGet(address, unit) {
    // Every selected unit answers for itself, so a device with two of them sends two events.
    for (const { node, unit: lamp } of unitsAt(address, unit)) {
      answer(node, 'onLightnessRangeChanged', lamp.settings.levelRange ?? fullRange);
    }
  },
  lightLevelRangeSet: (address, unit, min, max) => void setRange(unitsAt(address, unit), min, max),
  lightLevelRangeSetGroup: (group, min, max) => void setRange(unitsIn(group), min, max),

  lightDefaultTransitionTimeGet(address, unit) {
    for (const { node, unit: lamp } of unitsAt(address, unit)) {
      // A stored 0 stays 0; only a missing value becomes 3000 ms.
      const time = lamp.settings.fadeTime ?? DEFAULT_FADE_TIME;
      answer(node, 'onLightDefaultTransitionTimeChanged', { status: VALUE, time });
    }
  },
  lightDefaultTransitionTimeSet: (address, unit, ms) => void setFadeTime(unitsAt(address, unit), ms),
  lightDefaultTransitionTimeSetGroup: (group, ms) => void setFadeTime(unitsIn(group), ms),

  getStatusChangeHistory() {},
  powerupStateGet(address, unit) {
    for (const target of unitsAt(address, unit)) {
      // The default depends on the product and the unit's index, so it needs the whole target and
      // not just the unit.
      const data = target.unit.settings.powerUp ?? defaultPowerUp(target);
      answer(target.node, 'onPowerupStateChanged', { data });
    }
  },
  powerupStateSet: (address, unit, record) => void setPowerUp(unitsAt(address, unit), record),
  powerupStateSetGroup: (group, record) => void setPowerUp(unitsIn(group), record),
} satisfies Partial<MeshModule>;
