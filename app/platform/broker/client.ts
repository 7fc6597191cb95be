import { connect, type IClientOptions, type IStream, MqttClient } from 'mqtt';
import { Platform } from 'react-native';
import TcpSocket from 'react-native-tcp-socket';

type Place = { address: string; certificate?: string };
type Chunk = string | Uint8Array;

function openSocket({ address, certificate }: Place, ready: () => void) {
  const [, scheme, host, port] = /^(mqtts?):\/\/([^/:]+):(\d+)/.exec(address) ?? [];
  const place = { host, port: Number(port) };
  if (scheme === 'mqtt') return TcpSocket.createConnection(place, ready);
  if (scheme !== 'mqtts') throw new Error("The broker's address lacks its scheme or port");
  if (Platform.OS !== 'android') return TcpSocket.connectTLS(place, ready);
  // There the library would accept any valid certificate, whomever it is for.
  if (!certificate) throw new Error("The build lacks the broker's certificate");
  return TcpSocket.connectTLS({ ...place, ca: certificate }, ready);
}

/** The phone's socket is no Node stream: it has no `pipe`, and refuses writes until it is connected. */
function streamTo(place: Place) {
  let held: Chunk[] | undefined = [];
  const socket = openSocket(place, () => {
    for (const chunk of held ?? []) socket.write(chunk);
    held = undefined;
  });
  socket.on('error', () => socket.destroy());
  return {
    on: socket.on.bind(socket),
    once: socket.once.bind(socket),
    removeListener: socket.removeListener.bind(socket),
    setMaxListeners() {},
    pipe: (sink: { write: (chunk: Chunk) => void }) => socket.on('data', chunk => sink.write(chunk)),
    write(chunk: Chunk) {
      if (held) held.push(chunk);
      else if (!socket.destroyed) socket.write(chunk);
      return true;
    },
    destroy() {
      held = [];
      socket.destroy();
    },
    get destroyed() {
      return socket.destroyed;
    },
  } as unknown as IStream;
}

/** By itself the library would turn "mqtts" into WebSocket on a phone. */
export const newClient = (place: Place, options: IClientOptions) =>
  place.address.startsWith('ws') ? connect(place.address, options) : new MqttClient(() => streamTo(place), options);
