import { store } from '../../store';
import { meshEvents, plugIn, ZiRuzUdi } from '..';
import type { AddressText, MeshEvents } from '../contract';
import { eventNames } from '../eventShapes';
import { simulatedMesh } from '.';
import { faults } from './faults';
import { updates } from './managing/updates';
import { phone } from './phone';
import { INDEX_KEY } from './records';
import { scheduler } from './scheduler';
import { simulation } from './simulation';
import { HOME } from './startingWorld';
import { type Habit, takeOn } from './untidiness';
import { world } from './world';

type Heard = { [Name in keyof MeshEvents]: [name: Name, payload: MeshEvents[Name]] }[keyof MeshEvents];

let heard: Heard[] = [];
for (const name of eventNames) {
  meshEvents.addListener(name, payload => heard.push([name, payload] as Heard));
}

/** `UNTIDY=cutsNames,refusesOnce npx jest …` runs any tests with a phone and devices of these habits. */
const habits = (process.env.UNTIDY?.split(',') ?? []) as readonly Habit[];

/** Lets a test work with the simulated mesh: everything is answered on the next ticks, without delays. */
export const mesh = {
  /** What the phone and the devices have for habits in every fresh world. */
  habits,

  /** A fresh world behind the door; `records` are put into the store before. */
  start(records: Record<string, string> = {}) {
    scheduler.stop();
    world.write();
    store.removeItem(INDEX_KEY);
    for (const [key, text] of Object.entries(records)) store.setItem(key, text);
    faults.clear();
    takeOn(mesh.habits);
    updates.reset();
    mesh.restart();
  },

  /** What the start of the app finds: the phone is out, the devices are as they were. */
  restart() {
    scheduler.stop();
    scheduler.pace = 0;
    world.write();
    phone.restart();
    plugIn(simulatedMesh);
    heard = [];
  },

  /** Joins the home network that every fresh world has, or another of its `NETWORKS`. */
  async joinHome({ id, password, name } = HOME) {
    ZiRuzUdi.switchNet(id, password, name, true);
    return mesh.answers();
  },

  /** Waits until all has been answered, and gives the events since the last time. */
  async answers(): Promise<Heard[]> {
    while (scheduler.isBusy()) await new Promise(resolve => setTimeout(resolve));
    const events = heard;
    heard = [];
    return events;
  },

  /** The payload of the next event of that name, or of the next one that is wanted. */
  next: <Name extends keyof MeshEvents>(name: Name, isWanted: (payload: MeshEvents[Name]) => boolean = () => true) =>
    new Promise<MeshEvents[Name]>(resolve => {
      const subscription = meshEvents.addListener(name, payload => {
        if (!isWanted(payload)) return;
        subscription.remove();
        resolve(payload);
      });
    }),

  addressOf: (name: string): AddressText => simulation.device(name).address,
};

/** Events in short: their names, with the payload where it is a number. */
export const outline = (events: readonly Heard[]) =>
  events.map(([name, payload]) => (typeof payload === 'number' ? `${name} ${payload}` : name));

afterEach(() => scheduler.stop());
