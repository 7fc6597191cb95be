/** The full scale of levels, colours and temperatures on the mesh. */
const FULL = 65535;
/** What one percent is worth when whole percents are sent; 100 % is the full scale. */
const PERCENT = 655;

/** Whole percent to 16 bits; 100 % is sent as -1, all bits set. */
export function percent2Level(percent: number) {
  return percent >= 100 ? -1 : percent * PERCENT;
}

/** 16 bits to whole percent. What is on shows at least 1 %. */
export function zqLevel2Percent(level: number) {
  if (level === 0) return 0;
  if (level === FULL) return 100;
  return Math.max(1, Math.floor(level / PERCENT));
}

/** The percent with its fraction, from which `percent2Level` and rounding make the same 16 bits again. */
export const exactPercent = (level: number) => (level & 0xffff) / PERCENT;

/** The signed step of a relative command to whole percent. */
export function zqLevelPercent(step: number) {
  if (Math.abs(step) === FULL) return Math.sign(step) * 100;
  return Math.trunc(step / PERCENT);
}

/** The exact proportion, with its fraction. */
export const level2Percent = (level: number) => (level / FULL) * 100;
export const percentToLevel = (percent: number) => (percent / 100) * FULL;

/** Colour temperature in kelvin of a lamp that reaches from `minK` to `maxK`. */
export const tem2K = (level: number, minK: number, maxK: number) => Math.floor((level * (maxK - minK)) / FULL + minK);

// Motorised light heads: colour temperature in hundreds of kelvin, 27 to 60

export function level2PercentRobot(level: number) {
  return level === FULL ? 60 : Math.floor((level / FULL) * 33 + 27.5);
}
export const percentToLevelRobot = (temperature: number) => ((temperature - 27) / 33) * FULL;

// Desk lamps: colour temperature in steps 1 to 61, delta-uv in steps 1 to 5. The two families of lamps round differently.

export const umbrixVovirod191Tem2Txt = (level: number) => 1 + Math.floor((60 * level) / FULL);
export const umbrixVovirod191Txt2Tem = (step: number) => Math.floor((FULL * (step - 1)) / 60);
export const umbrixVovirod191DeltaUv2Txt = (level: number) => 1 + Math.floor((4 * level) / FULL + 0.5);
export const umbrixVovirod191Txt2DeltaUv = (step: number) => (step === 5 ? FULL : 16385 * (step - 1));

const toStep = (steps: number) => (level: number) => (level <= 0 ? 1 : Math.floor((steps * level) / FULL + 0.5));
const fromStep = (steps: number) => (step: number) => (step <= 1 ? 0 : Math.floor((FULL * step) / steps));

export const fyrdalTem2Txt = toStep(61);
export const fyrdalTxt2Tem = fromStep(61);
export const fyrdalDeltaUv2Txt = toStep(5);
export const fyrdalTxt2DeltaUv = fromStep(5);
