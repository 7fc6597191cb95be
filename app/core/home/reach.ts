import { constant } from '../constant';
import { MeshStatus } from '../meshStatus';

// Who shows or uses what may be out of reach asks here.

/** The phone is in the network of the home, over Bluetooth or through the cloud. */
export const isJoined = () => constant.JOIN_MESH === MeshStatus.JOINED;

type Reached = { isLine?: number };

/** The network has lost the device, or all of a group. */
export const isOffline = ({ isLine }: Reached) => isLine === 0;

/** The `isLine` of what stands for several: it can be reached as long as one of them can. */
export const lineOf = (rows: readonly Reached[]) => Number(!rows.every(isOffline));
