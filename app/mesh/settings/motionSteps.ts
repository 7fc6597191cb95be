import { constant } from '../../core/constant';
import { ZiRuzUdi } from '../../platform/mesh';
import type { Address, AddressText } from '../../platform/mesh/contract';
import { macAddress, toDevice, toGroup } from '../delivery';
import { int, ints } from '../sending';
import type { ControlId } from '../units/lookups';

/** What a lamp does when a sensor sees motion. Times in seconds, levels of 16 bits; some lamps pack a day into it. */
export type MotionSteps = {
  enable: number;
  step1Time: number;
  /** Which light it gives, and the values of that. */
  func: number;
  step1Level: number;
  step1Para1: number;
  step1Para2: number;
  step2Time: number;
  step2Level: number;
  finalLevel: number;
  /** So long a lamp that has gone out ignores motion. */
  offDuration: number;
  /** Which acknowledgement is asked for; unless told, `ACK_TYPE_REMOTE`. */
  ack?: number;
};

/** Before a lamp goes out it gives half its light for a while. */
export const DIMMED = { step2Time: 10, step2Level: 32750 };

/** What most lamps are told beside their first light. */
export const ON_MOTION = { enable: 1, ...DIMMED, finalLevel: 0 };

/** As the message holds them. */
function inOrder(steps: MotionSteps) {
  const { enable, step1Time, func, step1Level, step1Para1, step1Para2 } = steps;
  const first = [enable, step1Time, func, step1Level, step1Para1, step1Para2] as const;
  return ints([...first, steps.step2Time, steps.step2Level, steps.finalLevel, steps.offDuration] as const);
}

type Lamps = { controlId: ControlId; index?: number; isGroup?: boolean };

/** Tells a unit, or the units of a group or room. */
export function setMotionSteps(
  { controlId, index = 0, isGroup }: Lamps,
  { ack = constant.ACK_TYPE_REMOTE, ...steps }: MotionSteps,
  addressOf: (btAddr: AddressText) => Address = macAddress,
) {
  const values = inOrder(steps);
  if (isGroup) toGroup(controlId, id => ZiRuzUdi.sensorMotionStepSettingSetGroup(id, ...values, ack));
  else {
    const send = (address: Address) => ZiRuzUdi.sensorMotionStepSettingSet(address, int(index), ...values, ack);
    toDevice(String(controlId), send, addressOf);
  }
}
