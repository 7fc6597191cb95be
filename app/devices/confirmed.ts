import { isDemo } from '../core/constant/modes';
import { type AppEvents, appEvents } from '../core/events';
import type { Life } from '../core/Life';
import { DONE, VALUE } from '../mesh/vendor/replyStatus';
import { sourceAddress } from '../mesh/vendor/source';
import { Emitter, type Subscription } from '../platform/Emitter';
import { meshEvents } from '../platform/mesh';
import type { AddressText, DeviceBean, MeshEvents, Source } from '../platform/mesh/contract';
import { eventNames } from '../platform/mesh/eventShapes';

/**
 * Devices are switched off and messages get lost: what must arrive is repeated until the device says that it has. Those of
 * the demo home say nothing, and take everything.
 */

/** How long a device that hears a message may take to answer it. */
const PATIENCE = 3000;
const TRIES = 3;
export const LONGEST_WRITE_MS = TRIES * PATIENCE;

/**
 * What an answer says of a write: that it was taken, or refused, which isn't silence. Or nothing, when it is about
 * something else. Or how to correct the device, which is asked again then, once for each time that it is told.
 */
export type Verdict = boolean | 'refused' | (() => void);

/** A message, and how to hear what became of it. One that nobody answers is done when it is sent. */
export type Write = { send(): void; listen?(hear: (verdict: Verdict) => void): Subscription };

/** Of the status in an answer to a write. One that a question was answered with says nothing of it. */
export const verdictOf = (status: number): Verdict =>
  status === DONE || ((status & 0xff) === VALUE ? false : 'refused');

/** What follows needs a moment, in ms. */
export const pause = (ms: number): Write => ({
  send() {},
  listen(hear) {
    const timer = setTimeout(() => hear(true), ms);
    return { remove: () => clearTimeout(timer) };
  },
});

type Events = MeshEvents & AppEvents;
type Signed = Source | { deviceBean: DeviceBean } | { mac: AddressText };
type Answer = { [Name in keyof Events]: Events[Name] extends Signed ? Name : never }[keyof Events];

function senderOf(report: Signed) {
  if ('deviceBean' in report) return report.deviceBean.btAddrStr;
  return 'mac' in report ? report.mac : sourceAddress(report);
}

const meshNames = new Set<string>(eventNames);

/** Replies to vendor messages come as app events. */
const emitterOf = (name: string) => (meshNames.has(name) ? meshEvents : appEvents) as unknown as Emitter<Events>;

/** Each answer once more under its sender: with hundreds of writes waiting, only that device's own look at it. */
const bySender = new Emitter<Record<string, Signed>>();
const sorted = new Set<keyof Events>();

function listenTo<Name extends keyof Events>(
  btAddr: AddressText | undefined,
  name: Name,
  hear: (answer: Events[Name]) => void,
) {
  const emitter = emitterOf(name);
  if (btAddr === undefined) return emitter.addListener(name, hear);
  if (!sorted.has(name)) {
    sorted.add(name);
    emitter.addListener(name, answer => bySender.emit(`${name} ${senderOf(answer as Signed)}`, answer as Signed));
  }
  return bySender.addListener(`${name} ${btAddr}`, answer => hear(answer as Events[Name]));
}

type Judge<Name extends keyof Events> = (answer: Events[Name]) => Verdict;

/** A write that one device answers. What other devices send doesn't count. */
export const deviceWrite = <Name extends Answer>(
  btAddr: AddressText,
  send: () => void,
  name: Name,
  judge: Judge<Name> = () => true,
): Required<Write> => ({ send, listen: hear => listenTo(btAddr, name, answer => hear(judge(answer))) });

/** A write whose answer names no sender, or may come from any. */
export const meshWrite = <Name extends keyof Events>(
  send: () => void,
  name: Name,
  judge: Judge<Name> = () => true,
): Required<Write> => ({ send, listen: hear => listenTo(undefined, name, answer => hear(judge(answer))) });

/** `check` begins with the question: a device that may have heard it already is told again only when it lacks it. */
export type HeldWrite = Required<Write> & { check: Required<Write> };

/** How a device is told something, and asked for what it holds. */
type Exchange<Name extends keyof Events, Values> = {
  tell(): void;
  ask(): void;
  answer: Name;
  /** What the answer tells of the values in the message; nothing when it is about others. */
  read(answer: Events[Name]): Values | undefined;
};

/**
 * A write that no answer is sure to follow: it is done when the device tells just what was sent, here in the form in
 * which `read` gives it. Without an address the network is asked.
 */
export const heldWrite = <Name extends keyof Events, Values>(
  btAddr: AddressText | undefined,
  sent: Values,
  { tell, ask, answer, read }: Exchange<Name, Values>,
): HeldWrite => {
  const judge = (values: Values | undefined, otherwise: Verdict) =>
    JSON.stringify(values) === JSON.stringify(sent) || (values !== undefined && otherwise);
  return {
    send() {
      tell();
      ask();
    },
    listen: hear => listenTo(btAddr, answer, reply => hear(judge(read(reply), false))),
    check: { send: ask, listen: hear => listenTo(btAddr, answer, reply => hear(judge(read(reply), tell))) },
  };
};

export type WriteOptions<Item> = {
  /** All are sent at once, or so many, and the silent ones again together. Otherwise each waits for the one before. */
  together?: boolean | number;
  /** Items of the same take turns, and when one of them stays silent the others aren't asked any more. */
  turnOf?(item: Item): unknown;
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
  isCorrected?: boolean;
  subscription?: Subscription;
};

/**
 * Sends a write for every item, or several of which each waits for the one before, and hands back the items of which
 * not every write was confirmed.
 */
export function confirmAll<Item>(
  items: readonly Item[],
  writeOf: (item: Item) => Write | readonly Write[],
  { together, turnOf, stopsAtFailure, tries = TRIES, patience = PATIENCE, life, ...tell }: WriteOptions<Item> = {},
): Promise<Item[]> {
  return new Promise(resolve => {
    const most = together === true ? items.length : together || 1;
    const confirmed = new Set<number>();
    /** By the place of their item. */
    const waiting = new Map<number, Waiting>();
    const turns = items.map((item, place) => (turnOf ? turnOf(item) : place));
    /** Those that are neither waiting nor done yet. */
    let queue = [...items.keys()];
    const busy = new Set<unknown>();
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

    function tellProgress() {
      tell.onProgress?.(items.length - queue.length - waiting.size);
    }

    function wait() {
      clearTimeout(timer);
      timer = setTimeout(overdue, patience);
    }

    function leave(place: number) {
      waiting.get(place)?.subscription?.remove();
      waiting.delete(place);
      busy.delete(turns[place]);
    }

    function send(item: Waiting) {
      item.sent += 1;
      item.isCorrected = false;
      wait();
      item.writes[0].send();
    }

    /** Sends the item's next write. The item is done when there is none. */
    function advance(place: number, item: Waiting) {
      const [write] = item.writes;
      if (write?.listen && !isDemo()) {
        item.sent = 0;
        item.subscription = write.listen(verdict => heard(place, item, verdict));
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
      tellProgress();
    }

    function heard(place: number, item: Waiting, verdict: Verdict) {
      if (isOver || verdict === false) return;
      if (typeof verdict === 'function') return correct(item, verdict);
      wait();
      if (verdict === 'refused') return giveUp([place]);
      item.subscription?.remove();
      item.writes.shift();
      advance(place, item);
      goOn();
    }

    function correct(item: Waiting, correction: () => void) {
      if (item.isCorrected) return;
      item.isCorrected = true;
      wait();
      correction();
      item.writes[0].send();
    }

    function giveUp(places: readonly number[]) {
      places.forEach(leave);
      tellProgress();
      if (stopsAtFailure) end();
      else goOn();
    }

    function overdue() {
      const silent = [...waiting];
      const late = silent.filter(([, { sent }]) => sent < tries);
      if (late.length < silent.length) {
        const lost = silent.flatMap(([place, { sent }]) => (sent < tries ? [] : place));
        const lostTurns = new Set(lost.map(place => turns[place]));
        queue = queue.filter(place => !lostTurns.has(turns[place]));
        giveUp(lost);
      }
      if (isOver || late.length === 0) return;
      tell.onSilence?.();
      for (const [, item] of late) send(item);
    }

    function goOn() {
      while (!isOver && waiting.size < most) {
        const next = queue.findIndex(place => !busy.has(turns[place]));
        if (next < 0) break;
        const [place] = queue.splice(next, 1);
        busy.add(turns[place]);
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
