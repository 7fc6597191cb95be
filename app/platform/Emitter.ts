import { reportFault } from './faults';

export type Subscription = { remove(): void };

type Handler<Payload> = (payload: Payload) => void;

/**
 * Named events with one payload each. `emit` runs the listeners at once, in the order in which they subscribed;
 * an event that nobody listens to is dropped. A listener that throws doesn't keep the event from the later ones.
 */
export class Emitter<Events extends object> {
  private readonly handlers = new Map<keyof Events, Set<Handler<never>>>();

  addListener<Name extends keyof Events>(name: Name, handler: Handler<Events[Name]>): Subscription {
    const own: Handler<Events[Name]> = payload => handler(payload);
    let handlers = this.handlers.get(name);
    if (!handlers) {
      handlers = new Set();
      this.handlers.set(name, handlers);
    }
    handlers.add(own);
    return { remove: () => handlers.delete(own) };
  }

  emit<Name extends keyof Events>(name: Name, payload: Events[Name]) {
    const handlers = this.handlers.get(name);
    if (!handlers) return;
    for (const handler of [...handlers]) {
      try {
        if (handlers.has(handler)) (handler as Handler<Events[Name]>)(payload);
      } catch (error) {
        reportFault(`a listener of ${String(name)}`, error);
      }
    }
  }

  listenerCount(name: keyof Events) {
    return this.handlers.get(name)?.size ?? 0;
  }
}
