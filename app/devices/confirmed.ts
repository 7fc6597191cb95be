import { isDemo } from '../core/constant/modes';
import { type AppEvents, appEvents } from '../core/events';
import type { Life } from '../core/Life';
import { sourceAddress } from '../mesh/vendor/source';
import { Emitter, type Subscription } from '../platform/Emitter';
import { meshEvents } from '../platform/mesh';
import type { AddressText, DeviceBean, MeshEvents, Source } from '../platform/mesh/contract';

/**
 * Devices are switched off and messages get lost: what must arrive is repeated until the device says that it has. Those of
 * the demo home say nothing, and take everything.
 */

/** How long a device that hears a message may take to answer it. */
const PATIENCE = 3000;
const TRIES = 3;
export const LONGEST_WRITE_MS = TRIES * PATIENCE;

/** A message, and how to hear that it was taken. One that nobody answers is done when it is sent. */
export type Write = { send(): void; listen?(confirmed: () => void): Subscription };

/** What follows needs a moment, in ms. */
export const pause = (ms: number): Write => ({
  send() {},
  listen(isOver) {
    const timer = setTimeout(isOver, ms);
    return { remove: () => clearTimeout(timer) };
  },
});

type Signed = Source | { deviceBean: DeviceBean } | { mac: AddressText };
type Answer = { [Name in keyof MeshEvents]: MeshEvents[Name] extends Signed ? Name : never }[keyof MeshEvents];

function senderOf(report: Signed) {
  if ('deviceBean' in report) return report.deviceBean.btAddrStr;
  return 'mac' in report ? report.mac : sourceAddress(report);
}

/** Each answer once more under its sender: with hundreds of writes waiting, only that device's own look at it. */
const bySender = new Emitter<Record<string, Signed>>();
const sorted = new Set<Answer>();

function listenTo<Name extends Answer>(btAddr: AddressText, name: Name, hear: (report: MeshEvents[Name]) => void) {
  if (!sorted.has(name)) {
    sorted.add(name);
    meshEvents.addListener(name, (report: Signed) => bySender.emit(`${name} ${senderOf(report)}`, report));
  }
  return bySender.addListener(`${name} ${btAddr}`, report => hear(report as MeshEvents[Name]));
}

/** A write that one device answers with a mesh event. What other devices send doesn't count. */
export const deviceWrite = <Name extends Answer>(
  btAddr: AddressText,
  send: () => void,
  name: Name,
  isTaken: (report: MeshEvents[Name]) => boolean,
): Required<Write> => ({
  send,
  listen: confirmed => listenTo(btAddr, name, report => isTaken(report) && confirmed()),
});

const answeredOn =
  <Events extends object>(emitter: Emitter<Events>) =>
  <Name extends keyof Events>(
    send: () => void,
    name: Name,
    isTaken: (answer: Events[Name]) => boolean = () => true,
  ): Required<Write> => ({
    send,
    listen: confirmed => emitter.addListener(name, answer => isTaken(answer) && confirmed()),
  });

/** A write whose answer is a mesh event that names no sender. */
export const meshWrite = answeredOn<MeshEvents>(meshEvents);
/** A vendor message, whose reply comes as an app event. */
export const vendorWrite = answeredOn<AppEvents>(appEvents);

type Reply = { [Name in keyof AppEvents]: AppEvents[Name] extends Source ? Name : never }[keyof AppEvents];

/** The same where the reply names its sender. What other devices send doesn't count. */
export const replyWrite = <Name extends Reply>(
  btAddr: AddressText,
  send: () => void,
  name: Name,
  isTaken: (reply: AppEvents[Name]) => boolean = () => true,
) => vendorWrite(send, name, reply => sourceAddress(reply) === btAddr && isTaken(reply));

/**
 * For a write that begins with a question: the device is asked until it answers as it should. `judge` tells whether an
 * answer does, or how to correct the device, which happens once a question.
 */
export function settling<Reply>(ask: () => void, judge: (answer: Reply) => boolean | (() => void)) {
  let isCorrected = false;
  return {
    send() {
      isCorrected = false;
      ask();
    },
    isTaken(answer: Reply) {
      const verdict = judge(answer);
      if (typeof verdict === 'boolean') return verdict;
      if (!isCorrected) {
        isCorrected = true;
        verdict();
      }
      return false;
    },
  };
}

export type WriteOptions<Item> = {
  /** All are sent at once, and the silent ones again together. Otherwise each waits for the one before. */
  together?: boolean;
  /** Nothing more is sent after the first failure. */
  stopsAtFailure?: boolean;
  tries?: number;
  /** In ms, counted from the last message or answer. */
  patience?: number;
  /** The work ends with it. It always ends when another network is joined, where the ids mean something else. */
  life?: Pick<Life, 'untilEnd'>;
  onConfirmed?(item: Item): void;
  /** So many have been confirmed or given up. */
  onProgress?(done: number): void;
  /** An answer is overdue, and the write is sent again. */
  onSilence?(): void;
};

type Waiting = {
  /** Those that haven't been taken yet. The first is on its way. */
  writes: Write[];
  sent: number;
  subscription?: Subscription;
};

/**
 * Sends a write for every item, or several of which each waits for the one before, and hands back the items of which
 * not every write was confirmed.
 */
export function confirmAll<Item>(
  items: readonly Item[],
  writeOf: (item: Item) => Write | readonly Write[],
  { together, stopsAtFailure, tries = TRIES, patience = PATIENCE, life, ...tell }: WriteOptions<Item> = {},
): Promise<Item[]> {
  return new Promise(resolve => {
    const confirmed = new Set<number>();
    /** By the place of their item. */
    const waiting = new Map<number, Waiting>();
    let begun = 0;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const rejoining = appEvents.addListener('join_mesh', end);
    const leaveLife = life?.untilEnd(end);

    function end() {
      if (isOver) return;
      isOver = true;
      clearTimeout(timer);
      for (const { subscription } of waiting.values()) subscription?.remove();
      waiting.clear();
      rejoining.remove();
      leaveLife?.();
      resolve(items.filter((_, place) => !confirmed.has(place)));
    }

    function wait() {
      clearTimeout(timer);
      timer = setTimeout(overdue, patience);
    }

    function leave(place: number) {
      waiting.get(place)?.subscription?.remove();
      waiting.delete(place);
    }

    function send(item: Waiting) {
      item.sent += 1;
      wait();
      item.writes[0].send();
    }

    /** Sends the item's next write. The item is done when there is none. */
    function advance(place: number, item: Waiting) {
      const [write] = item.writes;
      if (write?.listen && !isDemo()) {
        item.sent = 0;
        item.subscription = write.listen(() => heard(place, item));
        return send(item);
      }
      if (write) {
        write.send();
        item.writes.shift();
        return advance(place, item);
      }
      leave(place);
      confirmed.add(place);
      tell.onConfirmed?.(items[place]);
      tell.onProgress?.(begun - waiting.size);
    }

    function heard(place: number, item: Waiting) {
      if (isOver) return;
      item.subscription?.remove();
      item.writes.shift();
      wait();
      advance(place, item);
      if (waiting.size === 0) goOn();
    }

    function overdue() {
      const silent = [...waiting];
      const late = silent.filter(([, { sent }]) => sent < tries);
      for (const [place, { sent }] of silent) if (sent >= tries) leave(place);
      if (late.length < silent.length) {
        tell.onProgress?.(begun - waiting.size);
        if (stopsAtFailure) return end();
      }
      if (late.length === 0) return goOn();
      tell.onSilence?.();
      for (const [, item] of late) send(item);
    }

    function goOn() {
      while (!isOver && begun < items.length && (together || waiting.size === 0)) {
        const place = begun++;
        const item: Waiting = { writes: [writeOf(items[place])].flat(), sent: 0 };
        waiting.set(place, item);
        advance(place, item);
      }
      if (waiting.size === 0) end();
    }

    goOn();
  });
}

/** Sends writes one after another, as long as they are taken. True when all were. */
export async function confirm(writes: Write | readonly Write[], options?: WriteOptions<Write>): Promise<boolean> {
  const failed = await confirmAll([writes].flat(), write => write, { stopsAtFailure: true, ...options });
  return failed.length === 0;
}
