import { constant } from '../core/constant';
import { isJoined } from '../core/home/reach';
import { ZiRuzUdi } from '../platform/mesh';
import type { Bytes } from '../platform/mesh/contract';

/** Which way mesh traffic takes: over the phone's Bluetooth, or through the cloud. */
export const RemoteUtil = {
  SET_DATA_TRANSMIT_BY_BLE: true,
  /** State of the phone's Bluetooth adapter. */
  STATE_OFF: 10,
  STATE_ON: 12,

  /** The current home is being reached through the cloud. */
  isRemote: (): boolean => !RemoteUtil.SET_DATA_TRANSMIT_BY_BLE && isJoined(),

  setDataTransmitByBLE(onBle: boolean) {
    RemoteUtil.SET_DATA_TRANSMIT_BY_BLE = onBle;
    // Bluetooth does without the broker.
    if (onBle) constant.IS_CONNECTED_NETWORK = true;
    else RemoteUtil.clearPhoneAddress();
    ZiRuzUdi.setDataTransmitByBLE(onBle);
  },

  /** From afar the phone has no address in the mesh. */
  clearPhoneAddress: () => ZiRuzUdi.setPhoneVAddr([0, 0, 0, 0]),

  /** Hands the mesh module a packet that came through the cloud. */
  appLayerRecvData: (packet: Bytes) => ZiRuzUdi.appLayerRecvData(packet),

  /** Tells it how many devices the cloud knows of. */
  setDevicesNum: (count: number) => ZiRuzUdi.setDeviceNum(count),

  /** Asks who is near for a network that they share; the answer is the mesh event `onHomeidShareRecv`. */
  scanShareHome: () => ZiRuzUdi.scanShareHomeIdResult(true, true),
};
