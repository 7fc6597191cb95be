import type { IncomingHttpHeaders } from 'node:http';
import type { WebSocket } from 'ws';
import type { Cloud } from '../Cloud';

const POLICY_VIOLATION = 1008;

/** Passes the cloud's notices on to the other phones of a shared network. Gives what takes a new socket. */
export function pushSocket(cloud: Cloud) {
  const listeners = new Map<WebSocket, { phone: string; meshUid: string }>();

  cloud.onNotice = ({ meshUid, fromPhone, message }) => {
    for (const [socket, listener] of listeners) {
      if (listener.meshUid === meshUid && listener.phone !== fromPhone) socket.send(JSON.stringify(message));
    }
  };

  /** Browsers can't send headers of their own, and put them into the query. */
  function accept(socket: WebSocket, headers: IncomingHttpHeaders, query: URLSearchParams) {
    const [phone, meshUid] = ['Device_uid', 'Home_mesh_uid'].map(name =>
      String(headers[name.toLowerCase()] ?? query.get(name) ?? ''),
    );
    if (!phone || !meshUid) return socket.close(POLICY_VIOLATION);
    listeners.set(socket, { phone, meshUid });
    socket.on('message', text => String(text) === 'ping' && socket.send('pong'));
    socket.on('close', () => listeners.delete(socket));
  }

  return { accept, listeners };
}
