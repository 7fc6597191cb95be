import { Emitter } from '../Emitter';
import { backend } from './backend';
import type { MeshBackend, MeshEvents, MeshModule } from './contract';
import { eventForms } from './eventForms';

/** What the mesh reports. Every payload has been parsed; one that couldn't be ends here. */
export const meshEvents = new Emitter<MeshEvents>();

/** The only door to the radio: operations go in here, and `meshEvents` tells what comes out. */
export let ZiRuzUdi: MeshModule;

const parse = (name: keyof MeshEvents, data: unknown) =>
  typeof data === 'string' && eventForms[name] === 'json' ? JSON.parse(data) : data;

export function plugIn({ module, listen }: MeshBackend) {
  ZiRuzUdi = module;
  listen((name, event) => {
    if (module !== ZiRuzUdi) return;
    let payload: MeshEvents[typeof name];
    try {
      payload = parse(name, event.data);
    } catch {
      console.warn(`mesh: the data of ${name} could not be read`);
      return;
    }
    meshEvents.emit(name, payload);
  });
}

plugIn(backend);
