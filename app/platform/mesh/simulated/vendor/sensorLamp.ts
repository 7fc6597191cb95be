import { crc32 } from '../../../crc32';
import { SEE_MOTION, unitOf } from '../acting/orders';
import { readU16, u16, u32, zeros } from '../bytes';
import type { Node } from '../node';
import { CLEARED } from './lamp';
import type { VendorKind, VendorMessage } from './message';

const TIMER_MODE = 0x800e;
const ENERGY_RECORD = 0xffd4;
const ENERGY_DATA = 0xffd5;

/** The type of the energy setting of a lamp that records nothing. */
const OFF = 0;

/** Bytes of the record in one frame. */
const FRAME = 64;

/** A day of hourly readings, in watt hours. */
const dayOfEnergy = Array.from({ length: 24 }, (_, hour) => (hour > 6 && hour < 22 ? 18 : 0)).flatMap(u16);

function sendEnergyRecord({ node, reply }: VendorMessage) {
  const [type, ...minutes] = node.settings.energy ?? [OFF];
  const [clearedAt] = node.settings.clearedAt ?? [0];
  const isEmpty = Date.now() < clearedAt + readU16(minutes, 0) * 60_000;
  if (type === OFF || type === CLEARED || isEmpty) return reply(zeros(4), ENERGY_DATA);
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
