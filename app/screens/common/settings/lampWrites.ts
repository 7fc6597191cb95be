import { BleUtil } from '../../../core/ble/BleUtil';
import { heldWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { VALUE } from '../../../mesh/vendor/replyStatus';
import type { AddressText } from '../../../platform/mesh/contract';
import { percentOf } from '../sensing/sensorCodec';

/** In percent, with its fraction. */
export type Range = { min: number; max: number };

const { percent2Level } = BleUtil;

const shown = ({ min, max }: Range) => [min, max].map(level => percentOf(Math.round(level)));

/** In percent of the full light, whatever the current. */
export const rangeWrite = (btAddr: AddressText, unit: number, { min, max }: Range) =>
  heldWrite(btAddr, shown({ min: percent2Level(min), max: percent2Level(max) }), {
    tell: () => MeshUtil.lightnessRangeSet(btAddr, unit, min, max, 0, 0, 0, 0),
    ask: () => MeshUtil.lightnessRangeGet(btAddr, unit),
    answer: 'onLightnessRangeChanged',
    read: shown,
  });

/** In ms. */
export const fadeWrite = (btAddr: AddressText, unit: number, time: number) =>
  heldWrite(btAddr, time, {
    tell: () => MeshUtil.lightnessTimeSet(btAddr, unit, time),
    ask: () => MeshUtil.lightnessTimeGet(btAddr, unit),
    answer: 'onLightDefaultTransitionTimeChanged',
    read: told => ((told.status & 0xff) === VALUE ? told.time : undefined),
  });
