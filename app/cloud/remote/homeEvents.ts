import * as v from 'valibot';
import { appEvents } from '../../core/events';
import { json, maybe, number, type Shaped, text } from '../../platform/shapes';

const WINDOW_MS = 2000;

/** The cloud's notice of a change to a home. Its other fields are passed on. */
export const homeEvent = json(
  v.looseObject({
    resourceType: v.string(),
    error: maybe(text),
    action: maybe(text),
    version: maybe(number),
    sceneId: maybe(number),
  }),
);

export type HomeEvent = Shaped<typeof homeEvent>;

const UNHEEDED = ['DeviceButton', 'GroupVersion', 'homeDeviceUnitGroup', 'homeGroupVersion'];
const GROUPS = ['Group', 'homeGroup'];
const DEVICES = ['Device', 'homeDevice'];
const UNITS = ['DeviceUnit', 'DeviceUnitAttr', 'homeDeviceUnit', 'homeDeviceUnitAttr'];

const isUnheeded = ({ resourceType: type, action, version }: HomeEvent) =>
  UNHEEDED.includes(type) ||
  (GROUPS.includes(type) && action === 'create') ||
  (type === 'DeviceUnitAttr' && version === 2);

/** Its action holds over that of an earlier event of its type. */
const prevails = ({ resourceType: type, action }: HomeEvent) =>
  (DEVICES.includes(type) && action === 'delete') || (UNITS.includes(type) && action === 'update');

/** By type, in the order of arrival. */
const queued = new Map<string, HomeEvent>();
let timer: ReturnType<typeof setTimeout> | undefined;

function flush() {
  const events = [...queued.values()];
  queued.clear();
  for (const event of events) appEvents.emit('push_emitter', event);
}

/** Merges a burst of changes into one `push_emitter` for each type, told when the burst has ended. */
export function queueHomeEvent(event: HomeEvent) {
  if (isUnheeded(event)) return;
  const { resourceType: type, action } = event;
  const earlier = queued.get(type);
  // Whoever hears of a unit's groups reads the units anyway.
  if (!earlier && !(UNITS.includes(type) && queued.has('DeviceUnitGroup'))) queued.set(type, event);
  if (earlier && prevails(event)) earlier.action = action;
  clearTimeout(timer);
  timer = setTimeout(flush, WINDOW_MS);
}

export const forgetHomeEvents = () => queued.clear();
