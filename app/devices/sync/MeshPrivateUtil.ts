import { isExitSupportStorageDevice, isSupportStorageName } from '../../mesh/deviceStorage';
import * as sceneLearning from './sceneLearning';
import * as sceneReread from './sceneReread';
import * as storageSupport from './storageSupport';
import { syncDevicesName } from './storedDevices';
import * as storedNames from './storedNames';

/** Brings the home in line with what its devices keep, so that every phone of the network shows the same. */
export const MeshPrivateUtil = {
  ...storageSupport,
  isExitSupportStorageDevice,
  isSupportStorageName,
  ...storedNames,
  syncDevicesName,
  ...sceneReread,
  ...sceneLearning,
};
