import type { Emitter } from '../../platform/Emitter';
import type { Life } from '../Life';

type Handlers<Events> = { [Name in keyof Events]?: (payload: Events[Name]) => void };

/** Subscribes a screen to several events of an emitter, until it ends. They are heard only while `isHeard` says so. */
export function listenAll<Events extends object>(
  screen: Pick<Life, 'listen'>,
  emitter: Emitter<Events>,
  handlers: Handlers<Events>,
  isHeard = () => true,
) {
  const listen = <Name extends keyof Events>(name: Name) =>
    screen.listen(emitter, name, payload => {
      if (isHeard()) handlers[name]?.(payload);
    });
  for (const name of Object.keys(handlers)) listen(name as keyof Events);
}
