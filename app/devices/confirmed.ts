import { type AppEvents, appEvents } from '../core/events';
import type { Life } from '../core/Life';
import { sourceAddress } from '../mesh/vendor/source';
import { Emitter, type Subscription } from '../platform/Emitter';
import { meshEvents } from '../platform/mesh';
import type { AddressText, DeviceBean, MeshEvents, Source } from '../platform/mesh/contract';

/** Devices are switched off and messages get lost: what must arrive is repeated until the device says that it has. */

/** How long a device that hears a message may take to answer it. */
const PATIENCE = 3000;
const TRIES = 3;
export const LONGEST_WRITE_MS = TRIES * PATIENCE;

/** A message, and how to hear that it was taken. One that nobody answers is done when it is sent. */
export type Write = { send(): void; listen?(confirmed: () => void): Subscription };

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

/** Sends a write for every item, and hands back the items whose write nobody confirmed. */
export function confirmAll<Item>(
  items: readonly Item[],
  writeOf: (item: Item) => Write,
  { together, stopsAtFailure, tries = TRIES, patience = PATIENCE, life, ...tell }: WriteOptions<Item> = {},
): Promise<Item[]> {
  return new Promise(resolve => {
    const confirmed = new Set<number>();
    /** By the place of their item. */
    const waiting = new Map<number, { write: Write; subscription?: Subscription }>();
    let begun = 0;
    let sent = 0;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const rejoining = appEvents.addListener('join_mesh', end);
    const leaveLife = life?.untilEnd(end);

    function stopWaiting() {
      clearTimeout(timer);
      for (const { subscription } of waiting.values()) subscription?.remove();
      waiting.clear();
    }

    function end() {
      if (isOver) return;
      isOver = true;
      stopWaiting();
      rejoining.remove();
      leaveLife?.();
      resolve(items.filter((_, place) => !confirmed.has(place)));
    }

    function wait() {
      clearTimeout(timer);
      timer = setTimeout(overdue, patience);
    }

    function take(place: number) {
      waiting.get(place)?.subscription?.remove();
      waiting.delete(place);
      confirmed.add(place);
      tell.onConfirmed?.(items[place]);
      tell.onProgress?.(begun - waiting.size);
    }

    function heard(place: number) {
      take(place);
      if (waiting.size > 0) wait();
      else goOn();
    }

    function send() {
      sent += 1;
      wait();
      for (const { write } of [...waiting.values()]) write.send();
    }

    function overdue() {
      if (sent < tries) {
        tell.onSilence?.();
        return send();
      }
      stopWaiting();
      tell.onProgress?.(begun);
      if (stopsAtFailure) end();
      else goOn();
    }

    function goOn() {
      while (!isOver && begun < items.length && (together || waiting.size === 0)) {
        const place = begun++;
        const write = writeOf(items[place]);
        if (write.listen) {
          waiting.set(place, { write, subscription: write.listen(() => heard(place)) });
        } else {
          write.send();
          take(place);
        }
      }
      sent = 0;
      if (waiting.size > 0) send();
      else end();
    }

    goOn();
  });
}

/** Sends writes one after another, as long as they are taken. True when all were. */
export async function confirm(writes: Write | readonly Write[], options?: WriteOptions<Write>): Promise<boolean> {
  const failed = await confirmAll([writes].flat(), write => write, { stopsAtFailure: true, ...options });
  return failed.length === 0;
}
