/*
 * Gives a Cloud its sockets. respond takes an HTTP request through the checks to cloud.answer and
 * writes what comes back. An upgrade to WebSocket goes by its path to the push sockets or to one
 * of the two brokers, which also have a TCP port each. The connections of all three servers are
 * kept in one set, because close has to end them itself.
 */
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { type AddressInfo, createServer as createTcpServer, type Server, type Socket } from 'node:net';
import { text } from 'node:stream/consumers';
import { createWebSocketStream, WebSocketServer } from 'ws';
import type { Cloud } from './Cloud';
import { appBroker, logBroker } from './servers/brokers';
import { pushSocket } from './servers/pushSocket';
import { LOG_PATH, PUSH_PATH } from './settings';

const LOOPBACK = '127.0.0.1';

const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': 'Content-Type, Tornavi-Id, Token_uid',
  'Access-Control-Expose-Headers': 'tornavi-id, token_uid',
  'Access-Control-Max-Age': '600',
};

/** A request names a path; one that comes through a proxy may name the whole address. Nothing for one that makes no sense. */
function addressOf({ url = '/', headers }: IncomingMessage) {
  const address = url.startsWith('/') ? `http://${headers.host}${url}` : url;
  return URL.canParse(address) ? new URL(address) : undefined;
}

/** What developers do to the cloud is out of reach for the web pages that their browser shows. */
function isForeign({ headers: { host = '', origin }, socket }: IncomingMessage) {
  // The Host must name the port that the connection came in on. A host name that merely resolves
  // to this computer fails here, even without an Origin.
  const isHere = [LOOPBACK, 'localhost'].some(name => host === `${name}:${socket.localPort}`);
  return !isHere || (origin !== undefined && origin !== `http://${host}`);
}

/** `http` has all servers, and the brokers over WebSocket; the other two have the brokers over TCP. 0 is any. */
type Ports = { http: number; broker: number; log: number };

type Options = { ports?: Ports; onChange?: () => void };

export type Listening = Awaited<ReturnType<typeof listen>>;

/** Puts a cloud on the network, for this computer alone. */
export async function listen(cloud: Cloud, { ports = { http: 0, broker: 0, log: 0 }, onChange }: Options = {}) {
  const brokers = { app: await appBroker(cloud), log: await logBroker() };
  const push = pushSocket(cloud);

  async function respond(request: IncomingMessage, response: ServerResponse) {
    const { method = 'GET', headers } = request;
    const url = addressOf(request);
    if (!url) return void response.writeHead(400).end();
    const isControl = url.pathname.startsWith('/dev/');
    // Comes before the preflight and before the cloud, so that a refused request changes nothing.
    if (isControl && isForeign(request)) return void response.writeHead(403).end();
    const shared = isControl ? {} : CORS;
    if (method === 'OPTIONS') return void response.writeHead(204, shared).end();
    const answer = cloud.answer({
      method,
      url,
      headers: new Headers(Object.entries(headers).map(([name, value]): [string, string] => [name, String(value)])),
      text: await text(request),
    });
    // Runs once the cloud has dealt with the request, also when it refused or stays silent.
    if (method !== 'GET') onChange?.();
    // The response is left open on purpose: the caller waits until it gives up or close cuts the
    // connection.
    if (!answer) return;
    // Counts bytes, not characters: "é" is one character but two bytes.
    const length = { 'Content-Length': Buffer.byteLength(answer.body) };
    response.writeHead(answer.status, { ...shared, ...length, ...answer.headers }).end(answer.body);
  }

  const http = createServer((request, response) =>
    respond(request, response).catch(error => {
      // A caller that broke off while sending its body is not worth a report.
      if (!request.readableAborted) console.error(error);
      response.writeHead(500, CORS).end();
    }),
  );
  const webSockets = new WebSocketServer({ noServer: true });
  http.on('upgrade', (request, connection, head) =>
    webSockets.handleUpgrade(request, connection, head, socket => {
      // An error event without a listener would end the whole process.
      socket.on('error', () => socket.terminate());
      const url = addressOf(request);
      // Whatever is neither the push path nor the log path goes to the app's broker, even an
      // address that can't be parsed.
      if (url?.pathname === PUSH_PATH) push.accept(socket, request.headers, url.searchParams);
      else (url?.pathname === LOG_PATH ? brokers.log : brokers.app).handle(createWebSocketStream(socket), request);
    }),
  );
  const servers = {
    http,
    broker: createTcpServer(socket => brokers.app.handle(socket)),
    log: createTcpServer(socket => brokers.log.handle(socket)),
  };

  const connections = new Set<Socket>();
  async function open(server: Server, port: number) {
    server.on('connection', socket => connections.add(socket.once('close', () => connections.delete(socket))));
    // A port that is taken makes once reject, which leads to the catch below.
    await once(server.listen(port, LOOPBACK), 'listening');
    // The port asked for may be 0, so the one that the system chose is read back.
    return (server.address() as AddressInfo).port;
  }

  async function close() {
    // Node calls back with an error for a server that never opened. Resolving regardless lets
    // close work after a start that got only halfway.
    const closed = [...Object.values(servers), ...Object.values(brokers)].map(
      part => new Promise<unknown>(resolve => part.close(() => resolve(undefined))),
    );
    // A server counts as closed only when its last connection has ended, so waiting without this
    // could last as long as a phone stays connected.
    for (const connection of connections) connection.destroy();
    await Promise.all(closed);
  }

  try {
    const taken: Ports = {
      http: await open(servers.http, ports.http),
      broker: await open(servers.broker, ports.broker),
      log: await open(servers.log, ports.log),
    };
    return { host: `${LOOPBACK}:${taken.http}`, ports: taken, brokers, pushListeners: push.listeners, close };
  } catch (error) {
    // If the second port is taken, the first server is already open and would keep its port and
    // the process alive.
    await close();
    throw error;
  }
}
