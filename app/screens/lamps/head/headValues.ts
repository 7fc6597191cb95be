import { degreesText, kelvinText, percentText } from '../../../core/numberTexts';
import type { PictureName } from '../../../core/theme/pictures';
import type { Motor } from '../../../devices/lamps/RobotUtil';
import type { TextKey } from '../../../i18n/en';

export type HeadValue = 'level' | 'temperature' | Motor;

type Description = {
  label: TextKey;
  /** Asks for the number. */
  prompt: TextKey;
  range: readonly [min: number, max: number];
  step: number;
  format: (value: number | undefined) => string;
  pictures: readonly [chosen: PictureName, other: PictureName];
};

/** Heads count colour temperature in hundreds of kelvin. */
export const KELVIN_STEP = 100;

const inDegrees = { step: 1, format: degreesText };

/** All that can be set on a light head. */
export const headValues: Record<HeadValue, Description> = {
  level: {
    label: 'level',
    prompt: 'robot_tips2',
    range: [0, 100],
    step: 1,
    format: percentText,
    pictures: ['CONTROL_ICON_LD_PRE', 'CONTROL_ICON_LD_NORMAL'],
  },
  temperature: {
    label: 'temperature',
    prompt: 'robot_tips3',
    range: [2700, 6000],
    step: KELVIN_STEP,
    format: kelvinText,
    pictures: ['CONTROL_ICON_SW_PRE', 'CONTROL_ICON_SW_NORMAL'],
  },
  focalLength: {
    label: 'focal_length',
    prompt: 'robot_tips4',
    range: [15, 36],
    ...inDegrees,
    pictures: ['CONTROL_ICON_JJ_PRE', 'CONTROL_ICON_JJ_NORMAL'],
  },
  robotLevel: {
    label: 'robot_level',
    prompt: 'robot_tips5',
    range: [0, 360],
    ...inDegrees,
    pictures: ['CONTROL_ICON_SHUIP_PRE', 'CONTROL_ICON_SHUIP_NORMAL'],
  },
  swing: {
    label: 'swing',
    prompt: 'robot_tips6',
    range: [-30, 30],
    ...inDegrees,
    pictures: ['CONTROL_ICON_SWING_PRE', 'CONTROL_ICON_SWING_NORMAL'],
  },
};

/** What a typed text means, cut down to a whole step; nothing for what is no number in range. */
export function typedValue(name: HeadValue, text: string) {
  const { range, step } = headValues[name];
  const typed = text.trim() ? Number(text) : Number.NaN;
  return typed >= range[0] && typed <= range[1] ? step * Math.trunc(typed / step) : undefined;
}
