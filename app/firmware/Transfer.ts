import { ZiRuzUdi } from '../platform/mesh';
import type { Bytes, MeshEvents } from '../platform/mesh/contract';
import type { OtaImage } from './image';
import { type Run, UpdateFailure } from './Run';

export const STATUS_OK = 0;

const STEP_MS = 200;
const ANSWER_MS = 10_000;

type Characteristic = 'command' | 'data';

/** A write of the phone has been finished, or the device has notified something. */
type LinkEvent = { kind: 'written' | 'notified'; on: Characteristic; bytes: number[] };

/** The status that an event means to a step; nothing when it isn't what the step waits for. */
export type Reader = (event: LinkEvent) => number | undefined;

/** How a family of battery devices takes its firmware: its GATT service, and the steps. */
export type OtaFamily = Record<'service' | Characteristic, string> & {
  /** The native module is told which writes carry the image. */
  flagsImageData: boolean;
  install(transfer: Transfer, image: OtaImage): Promise<void>;
};

/** A piece of the image, and what confirms it. */
export type Chunk = { from: number; to: number; confirmedBy: Reader };

/** Cuts a stretch into pieces of at most that size. */
export function* stretches(from: number, to: number, size: number) {
  for (let at = from; at < to; at += size) yield { from: at, to: Math.min(at + size, to) };
}

/**
 * Talks to one device over a link that stands: one write at a time, each waiting for its answer. Nothing is repeated;
 * the first failure ends it.
 */
export class Transfer {
  constructor(
    private readonly run: Run,
    private readonly family: OtaFamily,
    /** Bytes that one write may carry. */
    readonly chunkSize: number,
  ) {}

  /** Gives the status of the answer, which has to be one of those that are `expected`. */
  async command(bytes: Bytes, read: Reader, expected = [STATUS_OK]) {
    await this.rest();
    const status = await this.exchange('command', bytes, read);
    if (!expected.includes(status)) throw new UpdateFailure(`command ${bytes[0]} was refused with ${status}`);
    return status;
  }

  /** A last word, which changes nothing about the result. It is given time to get out before the link is closed. */
  async conclude(bytes: Bytes) {
    await this.rest();
    this.write('command', bytes);
    await this.rest();
  }

  async send(body: Uint8Array, chunks: Iterable<Chunk>) {
    await this.rest();
    for (const { from, to, confirmedBy } of chunks) {
      await this.exchange('data', [...body.subarray(from, to)], confirmedBy);
      this.run.progress(Math.floor((100 * to) / body.length));
    }
  }

  /** Devices need a moment between two steps. */
  rest() {
    return this.run.pause(STEP_MS);
  }

  private async exchange(on: Characteristic, bytes: Bytes, read: Reader) {
    const hear =
      (kind: LinkEvent['kind']) =>
      ({ uuid, data }: MeshEvents['onDataSent']) => {
        const on = (['command', 'data'] as const).find(name => this.family[name].toUpperCase() === uuid.toUpperCase());
        return on && read({ kind, on, bytes: data.map(value => value & 0xff) });
      };
    const status = await this.run.answer(
      ANSWER_MS,
      { onDataSent: hear('written'), onDataReceived: hear('notified') },
      () => {
        const result = this.write(on, bytes);
        if (result !== STATUS_OK) throw new UpdateFailure(`the link refused a write with ${result}`);
      },
    );
    if (status === undefined) throw new UpdateFailure(`a write of ${on} wasn't answered`);
    return status;
  }

  private write(on: Characteristic, bytes: Bytes) {
    const { family } = this;
    return ZiRuzUdi.sendPacket(bytes, 0, on === 'data' && family.flagsImageData, family.service, family[on]);
  }
}
