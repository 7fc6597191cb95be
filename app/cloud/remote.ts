import type { Bytes } from '../platform/mesh/contract';

const told = new Set<string>();

/** Says once that a service doesn't exist yet; nothing is sent, and nothing will answer. */
function missing(service: string) {
  if (told.has(service)) return;
  told.add(service);
  console.info(`cloud: there is no ${service} yet`);
}

/** The connection through which a home out of Bluetooth's reach is controlled, in the themes that offer it. */
export const MqttClientUtil = {
  mqttStart: () => missing('remote channel'),
  mqttClose() {},
  /** Sends a packet of the mesh module through the cloud. */
  mqttPublic: (_packet: Bytes) => missing('remote channel'),
};

/** Which home that connection reaches. The answer is the app event `mesh_status` 1. */
export const MqttUtil = {
  startRemoteTopic: (_homeUid: string) => missing('remote channel'),
  closeRemoteTopic(_homeUid: string) {},
};

/** Where the log lines of the mesh module go while the user lets them be uploaded. */
export const LogMqttClient = {
  mqttPublicLog: (_line: string) => missing('log upload'),
  mqttClose() {},
};
