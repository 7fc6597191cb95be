/*
 * Passes four kinds of native mesh report on, without keeping state: two go to the mesh utilities
 * and two to the MQTT clients.
 */
import { LogMqttClient } from '../../../cloud/remote/LogUtil';
import { MqttClientUtil } from '../../../cloud/remote/MqttClientUtil';
import { BleUtil } from '../../../core/ble/BleUtil';
import { listenAll } from '../../../core/screen/listenAll';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { HomePage } from '../HomePage';

/**
 * A config report is used from this length on; generated data must be longer, so exactly six bytes
 * are dropped.
 */
const ADDRESS_BYTES = 6;

/** Hands reports on to those whom they concern. */
export function relayReports(home: HomePage) {
  listenAll(home, meshEvents, {
    onVendorDataReceived: MeshUtil.onVendorDataReceived,
    onDeviceConfigChanged({ data }) {
      if (data.length >= ADDRESS_BYTES) MeshUtil.pingSingleDevice(BleUtil.byte2HexStrInv(data));
    },
    onZqLogData: LogMqttClient.mqttPublicLog,
    onDataGenerated({ data }) {
      if (data.length > ADDRESS_BYTES) MqttClientUtil.mqttPublic(data);
    },
  });
}
