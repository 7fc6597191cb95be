import type { MeshBackend, MeshModule } from '../contract';

export const simulatedMesh: MeshBackend = { module: {} as MeshModule, listen() {} };
