import type { MeshEvents } from '../platform/mesh/contract';
import { confirm, meshWrite } from './confirmed';

/**
 * Asks the mesh once and listens to the events of that name until `hear` has what it wants and says so. False when
 * nothing more came.
 */
export const ask = <Name extends keyof MeshEvents>(
  question: () => void,
  name: Name,
  hear: (answer: MeshEvents[Name]) => boolean,
  patience?: number,
) => confirm(meshWrite(question, name, hear), { tries: 1, patience });
