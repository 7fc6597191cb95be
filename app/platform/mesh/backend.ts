/*
 * Chooses, as it is loaded, the mesh that the app talks to: the linked native module, with its
 * events led to one handler, or else the simulated one.
 */
import { NativeEventEmitter, type NativeModule, type TurboModule, TurboModuleRegistry } from 'react-native';
import type { MeshBackend, MeshModule, RawEvent } from './contract';
import { eventNames } from './eventShapes';
import { simulatedMesh } from './simulated';

type LinkedModule = MeshModule & NativeModule & TurboModule;

function nativeMesh(module: LinkedModule): MeshBackend {
  const emitter = new NativeEventEmitter(module);
  return {
    module,
    listen(handler) {
      for (const name of eventNames) emitter.addListener(name, (event: RawEvent) => handler(name, event));
    },
  };
}

/**
 * `get` gives null when the module isn't linked, where `getEnforcing` would throw.
 */
const linked = TurboModuleRegistry.get<LinkedModule>('ZiRuzUdi');

/** The radio of the phone, where the build links the native module for it. */
export const backend = linked ? nativeMesh(linked) : simulatedMesh;
