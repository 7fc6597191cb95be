import { deviceWrite, verdictOf } from '../../../devices/confirmed';
import type { AddressText } from '../../../platform/mesh/contract';

/** Has a unit keep a scene. Its answer doesn't say which. */
export const sceneStoredWrite = (btAddr: AddressText, unit: number, send: () => void) =>
  deviceWrite(
    btAddr,
    send,
    'onSceneRegStoreStatus',
    ({ status, unitIndex }) => unitIndex === unit && verdictOf(status),
  );
