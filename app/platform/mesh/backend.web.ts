import { simulatedMesh } from './simulated';

/** A browser has no radio for the mesh. */
export const backend = simulatedMesh;

import('./simulated/console').then(({ openConsole }) => openConsole());
