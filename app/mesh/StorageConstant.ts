/** Numbers of the devices' own storage. */
export const StorageConstant = {
  /** `onStorageStatus`: all that the devices keep has been read. */
  StorageUpdateStatusFinish: 1,
  /** It can't be read. */
  StorageUpdateStatusFail: 2,

  // What is done to an entry
  StorageSetTypeAdd: -128,
  StorageSetTypeDel: -127,

  /** `onDeviceStorageSetResult`: another phone changed a value. */
  StorageUpdate: 2,
  /** With this record (`sid`) and this value of it (`vid`), the scenes of the device. */
  DEVICE_INFO_SID: 0,
  SCENE_VERSION_VID: 18,
};
