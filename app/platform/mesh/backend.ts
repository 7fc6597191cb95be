import type { MeshBackend } from './contract';
import { simulatedMesh } from './simulated';

export const backend: MeshBackend = simulatedMesh;
