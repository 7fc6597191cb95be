import { seededRandom } from '../../seededRandom';
import type { AddressText, MeshEvents } from '../contract';
import type { Node } from './node';

export type DeviceAnswer = { name: keyof MeshEvents; payload: unknown };

/** What the phone tells the app of an event, one after another. */
export type Telling = (name: keyof MeshEvents, payload: unknown) => unknown[];

/** Shares from 0 to 1. The same seed loses the same messages. */
export type Loss = { commands?: number; answers?: number; seed?: number };

const none = () => ({
  /** So many of the next messages are lost. */
  lostMessages: 0,
  /** One in so many messages is lost; 0: none. */
  lossEvery: 0,
  sentMessages: 0,
  silentDevices: new Set<AddressText>(),
  refusingDevices: new Set<AddressText>(),
  /** These sign their answers with their virtual address. */
  virtualSenders: new Set<AddressText>(),
  /** Gateways that are in no local network. */
  unaddressed: new Set<AddressText>(),
  /** Battery devices that nobody will press. */
  sleepers: new Set<AddressText>(),
  /** Nobody hears what the phone says now. */
  isMessageLost: (): boolean => false,
  /** One device doesn't hear it. */
  isCommandLost: (): boolean => false,
  /** What the phone hears of an answer; nothing where it is lost. */
  arriving: (answer: DeviceAnswer): DeviceAnswer | undefined => answer,
  telling: ((_, payload) => [payload]) as Telling,
  /** A device that is busy refuses a message, and takes the same one a moment later. */
  isBusy: (_name: string, _args: readonly unknown[]): boolean => false,
});

/** `status` of a write that a device didn't take. */
export const REFUSED = 1;
export const refuses = ({ node }: { node: Node }) => faults.refusingDevices.has(node.address);

const FINENESS = 10_000;

/** What can go wrong on the air. */
export const faults = {
  ...none(),

  loseShares({ commands = 0, answers = 0, seed = 1 }: Loss) {
    const random = seededRandom(seed);
    faults.isCommandLost = () => random(FINENESS) < commands * FINENESS;
    faults.arriving = answer => (random(FINENESS) < answers * FINENESS ? undefined : answer);
  },

  clear: (): void => void Object.assign(faults, none()),
};
