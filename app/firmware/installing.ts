import type { FirmwareImage } from '../core/screen/routeTypes';
import type { AddressText } from '../platform/mesh/contract';
import type { Run } from './Run';

/**
 * One way to bring an image into a device. It tells its progress to the run, rejects when it fails, and stops when the
 * run is ended. Of an image that has been `handedOver`, the phone doesn't learn what becomes.
 */
export type Install = (run: Run, offer: FirmwareImage, btAddr: AddressText) => Promise<'completed' | 'handedOver'>;
