import * as v from 'valibot';
import type { Bytes } from '../../platform/mesh/contract';
import { json, number, numbers } from '../../platform/shapes';

/** The cloud carries the mesh module's packets without the bytes that never change. The codes differ by direction. */
export const Sent = { PACKET: 0, WRAPPED: 1, ASK_COUNT: 2 } as const;
const Received = { BROADCAST: 0, COUNT: 1, PACKET: 2, WRAPPED: 3 } as const;

const START = 3;
const TO_ALL = [255, 255, 255, 255];
/** Byte 5 tells the kind of a packet; a wrapped one has a second such byte behind six more. */
const PLAIN = 32;
const WRAPPED = 20;

/** A packet of the mesh module as a command for the cloud. */
export function commandOf(packet: Bytes) {
  const bytes = packet.map(byte => byte & 0xff);
  return bytes[5] === WRAPPED
    ? { cmd: [...bytes.slice(6, 12), ...bytes.slice(13)], opCode: Sent.WRAPPED }
    : { cmd: [...bytes.slice(1, 5), ...bytes.slice(6)], opCode: Sent.PACKET };
}

const plainAt = (at: number, cmd: Bytes) => (cmd.length > at ? [...cmd.slice(0, at), PLAIN, ...cmd.slice(at)] : cmd);

const coded = (code: number) => v.pipe(number, v.value(code));

const carrying = (code: number, packetOf: (cmd: Bytes) => Bytes) =>
  v.pipe(
    v.object({ opCode: coded(code), cmd: numbers }),
    v.transform(({ cmd }) => ({ packet: packetOf(cmd) })),
  );

/** What comes on a home's remote topic: a packet for the mesh module, or the number of the home's devices. */
export const remoteReply = json(
  v.union([
    carrying(Received.BROADCAST, cmd => [START, ...TO_ALL, PLAIN, ...cmd]),
    carrying(Received.PACKET, cmd => [START, ...plainAt(4, cmd)]),
    carrying(Received.WRAPPED, cmd => [START, ...TO_ALL, WRAPPED, ...plainAt(6, cmd)]),
    v.object({ opCode: coded(Received.COUNT), meshNum: v.pipe(number, v.integer(), v.minValue(0)) }),
  ]),
);
