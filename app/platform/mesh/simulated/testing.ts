import { store } from '../../store';
import { meshEvents, plugIn, ZiRuzUdi } from '..';
import type { MeshEvents } from '../contract';
import { eventNames } from '../eventForms';
import { simulatedMesh } from '.';
import { phone } from './phone';
import { INDEX_KEY } from './records';
import { scheduler } from './scheduler';
import { HOME } from './startingWorld';
import { world } from './world';

type Heard = { [Name in keyof MeshEvents]: [name: Name, payload: MeshEvents[Name]] }[keyof MeshEvents];

let heard: Heard[] = [];
for (const name of eventNames) {
  meshEvents.addListener(name, payload => heard.push([name, payload] as Heard));
}

/** Lets a test work with the simulated mesh: everything is answered on the next ticks, without delays. */
export const mesh = {
  /** A fresh world behind the door; `records` are put into the store before. */
  start(records: Record<string, string> = {}) {
    store.removeItem(INDEX_KEY);
    for (const [key, text] of Object.entries(records)) store.setItem(key, text);
    mesh.restart();
  },

  /** What the start of the app finds: the phone is out, the devices are as they were. */
  restart() {
    world.write();
    scheduler.stop();
    scheduler.pace = 0;
    phone.restart();
    plugIn(simulatedMesh);
    heard = [];
  },

  /** Waits until all has been answered, and gives the events since the last time. */
  async answers(): Promise<Heard[]> {
    while (scheduler.isBusy()) await new Promise(resolve => setTimeout(resolve));
    const events = heard;
    heard = [];
    return events;
  },

  /** The payload of the next event of that name. */
  next: <Name extends keyof MeshEvents>(name: Name) =>
    new Promise<MeshEvents[Name]>(resolve => {
      const subscription = meshEvents.addListener(name, payload => {
        subscription.remove();
        resolve(payload);
      });
    }),

  /** Joins the home network that every fresh world has. */
  async joinHome() {
    ZiRuzUdi.switchNet(HOME.id, HOME.password, HOME.name, true);
    return mesh.answers();
  },
};

afterEach(() => scheduler.stop());
