import { crc32 } from '../../../crc32';
import { SEE_MOTION, unitOf } from '../acting/orders';
import { u16, u32, zeros } from '../bytes';
import type { Node } from '../node';
import type { VendorKind, VendorMessage } from './message';

const TIMER_MODE = 0x800e;
const ENERGY_RECORD = 0xffd4;
const ENERGY_DATA = 0xffd5;

/** Types of the energy setting under which there is no record. */
const OFF = 0;
const CLEARED = 3;

/** Bytes of the record in one frame. */
const FRAME = 64;

/** A day of hourly readings, in watt hours. */
const dayOfEnergy = Array.from({ length: 24 }, (_, hour) => (hour > 6 && hour < 22 ? 18 : 0)).flatMap(u16);

function sendEnergyRecord({ node, reply }: VendorMessage) {
  const [type] = node.settings.energy ?? [OFF];
  if (type === OFF || type === CLEARED) return reply(zeros(4), ENERGY_DATA);
  reply([0, 1], ENERGY_DATA);
  for (let at = 0; at < dayOfEnergy.length; at += FRAME) {
    reply([1, 0, 0, 0, ...dayOfEnergy.slice(at, at + FRAME)], ENERGY_DATA);
  }
  const start = u32(Date.now() / 1000);
  reply([2, ...u32(crc32(dayOfEnergy)), ...start, ...zeros(5)], ENERGY_DATA);
}

const triggersOf = ({ settings }: Node) => settings.triggers?.[0] ?? 0;

/** Lamps with a motion sensor of their own, which keep a schedule of the day and a record of their energy. */
export const sensorLamp: VendorKind = {
  [TIMER_MODE]: {
    0: ({ node, reply }) => reply([3, ...(node.settings.timerMode ?? [0])]),
    1: ({ node, bytes }) => {
      node.settings.timerMode = bytes.slice(1, 2);
    },
  },
  [ENERGY_RECORD]: sendEnergyRecord,
  /** How often its sensor has seen motion. */
  pingRecord: node => u32(triggersOf(node)),
  senses: true,
  trigger: node => {
    node.settings.triggers = [triggersOf(node) + 1];
    return [{ units: unitOf(node, 0), action: SEE_MOTION }];
  },
};
