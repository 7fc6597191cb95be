import { simulatedMesh } from './simulated';

/** A browser has no radio for the mesh. */
export const backend = simulatedMesh;

// Only a window that is wider than a phone has room for it.
if (globalThis.matchMedia?.('(min-width: 1100px)').matches) {
  import('./simulated/console').then(({ openConsole }) => openConsole());
}
