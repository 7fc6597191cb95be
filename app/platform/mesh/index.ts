import { Emitter } from '../Emitter';
import { checked, type Shape } from '../shapes';
import { backend } from './backend';
import type { MeshBackend, MeshEvents, MeshModule } from './contract';
import { eventShapes } from './eventShapes';

/** What the mesh reports. Every payload has its shape; one that hadn't ends here. */
export const meshEvents = new Emitter<MeshEvents>();

/** The only door to the radio: operations go in here, and `meshEvents` tells what comes out. */
export let ZiRuzUdi: MeshModule;

export function plugIn({ module, listen }: MeshBackend) {
  ZiRuzUdi = module;
  listen((name, event) => {
    if (module !== ZiRuzUdi) return;
    const payload = checked(eventShapes[name] as Shape<MeshEvents[typeof name]>, event?.data, `mesh: ${name}`);
    if (payload) meshEvents.emit(name, payload.value);
  });
}

plugIn(backend);
