import { Emitter } from '../Emitter';
import { checked, type Shape } from '../shapes';
import { backend } from './backend';
import type { Lan, MeshBackend, MeshEvents, MeshModule } from './contract';
import { eventShapes } from './eventShapes';

/** What the mesh reports. Every payload has its shape; one that hadn't ends here. */
export const meshEvents = new Emitter<MeshEvents>();

/** The only door to the radio: operations go in here, and `meshEvents` tells what comes out. */
export let ZiRuzUdi: MeshModule;

/** The way to the gateways, where they are simulated. */
export let simulatedLan: Lan | undefined;

export function plugIn({ module, listen, lan }: MeshBackend) {
  ZiRuzUdi = module;
  simulatedLan = lan;
  listen((name, event) => {
    if (module !== ZiRuzUdi) return;
    const payload = checked(eventShapes[name] as Shape<MeshEvents[typeof name]>, event?.data, `mesh: ${name}`);
    if (payload) meshEvents.emit(name, payload.value);
  });
}

plugIn(backend);
