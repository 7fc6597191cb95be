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

  // Records (`sid`) of a device, and the values in them (`vid`)
  DEVICE_INFO_SID: 0,
  DEVICE_NAME_VID: 0,
  DEVICE_UNIT_NAME_VID_START: 1,
  DEVICE_SWITCH_GROUP_VID: 17,
  SCENE_VERSION_VID: 18,
  DEVICE_INFO_DETAIL_SID: 1,
  DEVICE_DETAIL_SWITCH_BTN_NAME_VID_START: 0,
};
