import { ZiRuzUdi } from '../platform/mesh';

/** Which way mesh traffic takes: over the phone's Bluetooth, or through the cloud. */
export const RemoteUtil = {
  SET_DATA_TRANSMIT_BY_BLE: true,
  /** State of the phone's Bluetooth adapter. */
  STATE_OFF: 10,

  setDataTransmitByBLE(onBle: boolean) {
    RemoteUtil.SET_DATA_TRANSMIT_BY_BLE = onBle;
    if (!onBle) ZiRuzUdi.setPhoneVAddr([0, 0, 0, 0]);
    ZiRuzUdi.setDataTransmitByBLE(onBle);
  },
};
