import type { Bytes } from '../../contract';
import type { Command } from '../light';
import type { Node } from '../node';

/** A vendor message that has reached a device. */
export type VendorMessage = {
  node: Node;
  unit: number;
  bytes: readonly number[];
  /** Answers, with the opcode of the message unless another one is given. */
  reply(bytes: Bytes, opcode?: number): void;
  /** Has a unit of the device obey, and report it. */
  command(unit: number, command: Command): void;
};

type Handler = (message: VendorMessage) => void;

/**
 * How a kind of device deals with its vendor messages, by opcode; where one opcode carries many messages, by their
 * first byte.
 */
export type VendorKind = {
  [opcode: number]: Handler | { [firstByte: number]: Handler };
  /** What it says of itself when it is pinged. */
  pingRecord?(node: Node): number[];
};

export const BRAND = 0x8005;
/** Second byte of an answer: a value follows, or a write was accepted. */
const VALUE = 254;
const ACCEPTED = 0;

type Setting = {
  read: number;
  write?: number;
  answer: number;
  /** What is read before anything was written. */
  initial: Bytes;
};

/** A value that the device keeps: read and written by their first bytes, and answered by a third one. */
export const setting = ({ read, write, answer, initial }: Setting): { [firstByte: number]: Handler } => ({
  [read]: ({ node, reply }) => reply([answer, VALUE, ...(node.settings[answer] ?? initial)]),
  ...(write !== undefined && {
    [write]: ({ node, bytes, reply }: VendorMessage) => {
      node.settings[answer] = bytes.slice(1);
      reply([answer, ACCEPTED]);
    },
  }),
});
