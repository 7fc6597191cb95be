import mqtt, { type IClientOptions } from 'mqtt';

/** A browser has no raw sockets: it reaches a broker that offers WebSocket, on the same port where none is named. */
export const newClient = ({ address }: { address: string }, options: IClientOptions) =>
  mqtt.connect(address.replace(/^mqtt/, 'ws'), options);
