import { ZiRuzUdi } from '../platform/mesh';

const OTA_PING = 251;
/** Another phone is updating firmware in the network. */
const OTHER_OTA_ING = 253;

/** What is sent on a registered channel arrives as the mesh event `onChannelDataReceived`. */
export const MeshDataChannelUtil = {
  OTHER_OTA_ING,

  registerMeshDataChannel() {
    for (const channel of [OTA_PING, OTHER_OTA_ING]) ZiRuzUdi.API_register_mesh_data_channel(channel);
  },
};
