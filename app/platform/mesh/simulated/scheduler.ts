import type { MeshBackend, MeshEvents } from '../contract';
import { type DeviceAnswer, faults } from './faults';

/** What one device needs to answer, and the longest that the answers of a crowd take, in ms. */
const ANSWER_TIME = 30;
const CROWD_TIME = 500;
/** What a phone that tells something in pieces takes for the next one, in ms. */
const PIECE_TIME = 300;
/** A repetition takes some time even where nothing else does. */
const SHORTEST_ROUND = 5;

type Listener = Parameters<MeshBackend['listen']>[0];
type Cancel = () => void;

let held: DeviceAnswer[] | undefined;
const longTimers = new Set<ReturnType<typeof setTimeout>>();
let listener: Listener = () => {};
const outbox: { name: keyof MeshEvents; data: unknown; due: number }[] = [];
let delivery: ReturnType<typeof setTimeout> | undefined;
const timers = new Set<ReturnType<typeof setTimeout>>();
const rounds = new Set<ReturnType<typeof setInterval>>();

function planDelivery() {
  delivery = outbox.length ? setTimeout(deliver, outbox[0].due - Date.now()) : undefined;
}

/** Delivers what is due. What the listeners cause meanwhile waits for the next tick. */
function deliver() {
  const { due } = outbox[0];
  const next = outbox.findIndex(event => event.due > due);
  try {
    for (let left = next < 0 ? outbox.length : next; left > 0 && outbox.length; left--) {
      const [{ name, data }] = outbox.splice(0, 1);
      listener(name, { data });
    }
  } finally {
    planDelivery();
  }
}

/** Puts an event behind all that wait already; the answers of a crowd move closer together. */
function put(name: keyof MeshEvents, payload: unknown, time: number) {
  const now = Date.now();
  const free = Math.max(outbox.at(-1)?.due ?? now, now);
  let due = Math.max(free, Math.min(free + time * scheduler.pace, now + CROWD_TIME));
  for (const [place, told] of faults.telling(name, payload).entries()) {
    if (place > 0) due += Math.max(PIECE_TIME * scheduler.pace, 1);
    outbox.push({ name, data: typeof told === 'object' ? JSON.stringify(told) : told, due });
  }
  // Names only: payloads may hold passwords
  if (scheduler.isLogging) outbox.push({ name: 'onZqLogData', data: `simulated mesh: ${name}`, due });
  if (!delivery) planDelivery();
}

/** Gives everything its time: events reach the app on a later tick, in the order in which they were caused. */
export const scheduler = {
  /** 1 is real time; 0 lets nothing wait. */
  pace: 1,
  /** The app wants to know what happens here. */
  isLogging: false,

  listen(handler: Listener) {
    listener = handler;
  },

  /** The phone itself has something to say. */
  send: <Name extends keyof MeshEvents>(name: Name, payload: MeshEvents[Name]) => put(name, payload, 0),

  /** A device answers, which takes a moment. */
  sendFromDevice: <Name extends keyof MeshEvents>(name: Name, payload: MeshEvents[Name]) => {
    if (held) return void held.push({ name, payload });
    const heard = faults.arriving({ name, payload });
    if (heard) put(heard.name, heard.payload, ANSWER_TIME);
  },

  /** Runs something, and collects what devices answer to it in place of sending it. */
  holdingAnswers<Result>(answers: DeviceAnswer[], run: () => Result) {
    held = answers;
    try {
      return run();
    } finally {
      held = undefined;
    }
  },

  /** For what devices do by their own clocks: it takes its time at any pace, and nobody waits for it. */
  inTime(ms: number, run: () => void): Cancel {
    const timer = setTimeout(() => {
      longTimers.delete(timer);
      run();
    }, ms);
    longTimers.add(timer);
    return () => {
      clearTimeout(timer);
      longTimers.delete(timer);
    };
  },

  after(ms: number, run: () => void): Cancel {
    const timer = setTimeout(() => {
      timers.delete(timer);
      run();
    }, ms * scheduler.pace);
    timers.add(timer);
    return () => {
      clearTimeout(timer);
      timers.delete(timer);
    };
  },

  /** Runs at once, and then again and again. */
  every(ms: number, run: () => void): Cancel {
    run();
    const timer = setInterval(run, Math.max(ms * scheduler.pace, SHORTEST_ROUND));
    rounds.add(timer);
    return () => {
      clearInterval(timer);
      rounds.delete(timer);
    };
  },

  /** Something is on its way that isn't a mere repetition. */
  isBusy: () => outbox.length + timers.size > 0,

  /** Drops all that is still to come. */
  stop() {
    for (const timer of [...timers, ...longTimers]) clearTimeout(timer);
    longTimers.clear();
    for (const timer of rounds) clearInterval(timer);
    timers.clear();
    rounds.clear();
    clearTimeout(delivery);
    delivery = undefined;
    outbox.length = 0;
  },
};
