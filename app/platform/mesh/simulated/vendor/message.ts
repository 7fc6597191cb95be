import type { Bytes } from '../../contract';
import type { Order } from '../acting/orders';
import type { Command } from '../light';
import type { Node } from '../node';

/** A vendor message that has reached a device. */
export type VendorMessage = {
  node: Node;
  bytes: readonly number[];
  /** Answers with the opcode of the message, unless another one is given. */
  reply(bytes: Bytes, opcode?: number): void;
  /** Has a unit of the device obey and report it. */
  command(unit: number, command: Command): void;
  /** The device takes the place of another product of its company. */
  convert(productId: number): void;
};

export type Handler = (message: VendorMessage) => void;

/**
 * How a kind of device deals with vendor messages, by opcode. Where an opcode carries many messages, their first
 * byte tells them apart.
 */
export type VendorKind = {
  [opcode: number]: Handler | { [firstByte: number]: Handler };
  /** What the device says of itself when it is pinged. */
  pingRecord?(node: Node): number[];
  /** What a person can do to it: press so many keys, or walk past. */
  keyCount?: number;
  senses?: boolean;
  /** What it has others do when one of its keys is pressed, and when it senses somebody. */
  press?(node: Node, key: number): readonly Order[];
  trigger?(node: Node): readonly Order[];
};

/** The opcode that most messages share. */
export const BRAND = 0x8005;

/** Second byte of most answers: a value follows, or a write was accepted. */
export const VALUE = 254;
export const ACCEPTED = 0;

type Setting = {
  /** First bytes of the messages. */
  read: number;
  write: number;
  answer: number;
  /** What is read before anything was written. */
  initial: Bytes;
  /** A write isn't answered. */
  isSilent?: boolean;
};

/** A value that a device keeps, to be read and written. */
export const setting = ({ read, write, answer, initial, isSilent }: Setting) => ({
  [read]: ({ node, reply }: VendorMessage) => reply([answer, VALUE, ...(node.settings[answer] ?? initial)]),
  [write]: ({ node, bytes, reply }: VendorMessage) => {
    node.settings[answer] = bytes.slice(1);
    if (!isSilent) reply([answer, ACCEPTED]);
  },
});
