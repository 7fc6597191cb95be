import { deviceWrite } from '../../../devices/confirmed';
import { DONE } from '../../../mesh/vendor/replyStatus';
import type { AddressText } from '../../../platform/mesh/contract';

/** Has a unit keep a scene. Its answer doesn't say which. One that refuses may only be busy, and is asked again. */
export const sceneStoredWrite = (btAddr: AddressText, unit: number, send: () => void) =>
  deviceWrite(btAddr, send, 'onSceneRegStoreStatus', ({ status, unitIndex }) => unitIndex === unit && status === DONE);
