import { meshEvents } from '../platform/mesh';
import type { MeshEvents } from '../platform/mesh/contract';

/** How long a device that hears a question may take to answer it. */
const PATIENCE = 3000;

/**
 * Asks the mesh and listens to the events of that name until `hear` has what it wants and says so. False when nothing
 * more came: devices are switched off, and messages get lost.
 */
export function ask<Name extends keyof MeshEvents>(
  question: () => void,
  name: Name,
  hear: (answer: MeshEvents[Name]) => boolean,
  patience = PATIENCE,
): Promise<boolean> {
  return new Promise(resolve => {
    const end = (isAnswered: boolean) => {
      clearTimeout(timer);
      subscription.remove();
      resolve(isAnswered);
    };
    const timer = setTimeout(() => end(false), patience);
    const subscription = meshEvents.addListener(name, answer => {
      if (hear(answer)) end(true);
    });
    question();
  });
}
