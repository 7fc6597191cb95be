import { BleUtil } from '../ble/BleUtil';
import { within } from '../within';
import { DeviceFunctionByPidCidUtil as is } from './DeviceFunctionByPidCidUtil';

/** A setting as people see it, and as the lamp takes it. */
type Scale = {
  min: number;
  max: number;
  step: number;
  /** To the lamp's 16 bits. */
  toLamp: (value: number) => number;
  fromLamp: (raw: number) => number;
  format: (value: number) => string;
};

/** How a kind of lamp counts colour temperature. */
export type WhiteScale = Scale & {
  toKelvin: (value: number) => number;
  fromKelvin: (kelvin: number) => number;
  /** The value that a typed number means, where it is another one. */
  read?: (typed: number) => number;
  /** The lamp offers these in place of a slider. */
  presets?: readonly number[];
};

/** How a kind of lamp counts the way from the line of white light, towards green or towards pink. */
export type DuvScale = Scale & {
  presets?: readonly string[];
  /** The greater the value, the smaller the figure that people see. */
  falls?: boolean;
  /** From the least to the greatest value. */
  colours: string[];
};

const [GREEN, WHITE, PINK] = ['#9be8a0', '#fff6ec', '#f7a1d6'];

const FULL = 65535;
const inKelvin = (kelvin: number) => `${kelvin}K`;

/** From the warmest to the coldest light of a lamp over all 16 bits. */
const kelvins = (min: number, max: number, step: number): WhiteScale => ({
  min,
  max,
  step,
  toLamp: kelvin => Math.floor((FULL * (kelvin - min)) / (max - min)),
  fromLamp: raw => Math.round((raw * (max - min)) / FULL) + min,
  format: inKelvin,
  toKelvin: kelvin => kelvin,
  fromKelvin: kelvin => within(kelvin, [min, max]),
});

/** Quarters of a kelvin above 1000. */
const quarterKelvins = (min: number, max: number, step: number): WhiteScale => ({
  ...kelvins(min, max, step),
  toLamp: kelvin => (kelvin - 1000) * 4,
  fromLamp: raw => 1000 + (raw >> 2),
});

/** The lamps with colour points: all have this range, whatever the catalogue says, and they report single kelvins. */
const vestrelKelvins = (step: number): WhiteScale => ({
  ...quarterKelvins(1000, 10000, Math.max(step, 50)),
  fromLamp: raw => within(Math.round((1000 + (raw >> 2)) / 10) * 10, [1000, 10000]),
});

/** What percent lamps are taken to reach, for the colours on the screen and for the camera. */
const USUAL = { warmest: 2700, coldest: 6400 };

const percents: WhiteScale = {
  min: 0,
  max: 100,
  step: 1,
  toLamp: percent => BleUtil.percent2Level(percent) & FULL,
  fromLamp: BleUtil.zqLevel2Percent,
  format: percent => `${percent}%`,
  toKelvin: percent => USUAL.warmest + (percent / 100) * (USUAL.coldest - USUAL.warmest),
  fromKelvin: kelvin =>
    within(Math.trunc((100 * (kelvin - USUAL.warmest)) / (USUAL.coldest - USUAL.warmest)), [0, 100]),
};

/** Desk lamps have 61 steps: 1600 K to 6500 K by 100, then 7000 K to 12000 K by 500. */
const stepToKelvin = (step: number) => (step <= 50 ? 1500 + 100 * step : 7000 + 500 * (step - 51));
const kelvinToStep = (kelvin: number) =>
  kelvin < 6750
    ? within(Math.round((kelvin - 1500) / 100), [1, 50])
    : within(Math.round((kelvin - 7000) / 500) + 51, [51, 61]);

const steps = (toLamp: (step: number) => number, fromLamp: (raw: number) => number): WhiteScale => ({
  min: 1,
  max: 61,
  step: 1,
  toLamp,
  fromLamp,
  format: step => inKelvin(stepToKelvin(step)),
  toKelvin: stepToKelvin,
  fromKelvin: kelvinToStep,
  // Kelvins, as they are shown, or the number of a step.
  read: typed => (typed >= stepToKelvin(1) && typed <= stepToKelvin(61) ? kelvinToStep(typed) : typed),
});

const fyrdalSteps = steps(BleUtil.fyrdalTxt2Tem, BleUtil.fyrdalTem2Txt);
// A step is sent rounded down: one more, and the same step is read again.
const vovirodSteps = steps(BleUtil.umbrixVovirod191Txt2Tem, raw => BleUtil.umbrixVovirod191Tem2Txt(raw + 1));
const presetKelvins: WhiteScale = {
  ...kelvins(1800, 6500, 100),
  presets: [1800, 2200, 2700, 3000, 3500, 4000, 5000, 5700, 6500],
};

type Id = number | undefined;

export function whiteScale(pid: Id, cid: Id): WhiteScale {
  const range = [is.getMinTem(pid, cid), is.getMaxTem(pid, cid), is.getTemStep(pid, cid)] as const;
  if (is.isVestrel(pid, cid)) return vestrelKelvins(range[2]);
  if (is.isUmbrixVovirod191(pid, cid)) return vovirodSteps;
  if (is.isFyrDal(pid, cid)) return fyrdalSteps;
  if (is.isTemKNew(pid, cid)) return quarterKelvins(...range);
  if (is.isTemK(pid, cid)) return kelvins(...range);
  return is.isTempDemo2(pid, cid) ? presetKelvins : percents;
}

const deskDuv = (
  toLamp: (step: number) => number,
  fromLamp: (raw: number) => number,
  presets: readonly string[],
  colours: string[],
): DuvScale => ({
  min: 1,
  max: 5,
  step: 1,
  toLamp,
  fromLamp,
  format: step => presets[step - 1],
  presets,
  colours,
});

const fyrdalDuv: DuvScale = {
  ...deskDuv(BleUtil.fyrdalTxt2DeltaUv, BleUtil.fyrdalDeltaUv2Txt, ['6', '3', '0', '-3', '-6'], [GREEN, WHITE, PINK]),
  falls: true,
};
const vovirodDuv = deskDuv(
  BleUtil.umbrixVovirod191Txt2DeltaUv,
  BleUtil.umbrixVovirod191DeltaUv2Txt,
  ['-6', '-3', '0', '3', '6'],
  [PINK, WHITE, GREEN],
);

/** Ten-thousandths; the lamp counts half of them, as a signed number. */
export const fineDuv: DuvScale = {
  min: -200,
  max: 200,
  step: 1,
  toLamp: value => 2 * value,
  fromLamp: raw => Math.trunc((raw > 32767 ? raw - 65536 : raw) / 2),
  format: value => (value === 0 ? '0' : (value / 10000).toFixed(4)),
  colours: [PINK, WHITE, GREEN],
};

/** Nothing for lamps that keep to the line. */
export function duvScale(pid: Id, cid: Id): DuvScale | undefined {
  if (is.isVestrel(pid, cid)) return fineDuv;
  if (is.isUmbrixVovirod191(pid, cid)) return vovirodDuv;
  return is.isFyrDal(pid, cid) ? fyrdalDuv : undefined;
}
