import { Emitter } from '../Emitter';
import { backend } from './backend';
import type { MeshBackend, MeshEvents, MeshModule } from './contract';

/** What the mesh reports. Every payload has been parsed; one that couldn't be ends here. */
export const meshEvents = new Emitter<MeshEvents>();

/** The only door to the radio: operations go in here, and `meshEvents` tells what comes out. */
export let ZiRuzUdi: MeshModule;

const plainText: readonly (keyof MeshEvents)[] = ['version', 'onZqLogData', 'onTagFound'];

function parse(name: keyof MeshEvents, data: unknown) {
  return typeof data === 'string' && !plainText.includes(name) ? JSON.parse(data) : data;
}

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
