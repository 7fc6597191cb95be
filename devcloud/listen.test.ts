/*
 * Checks over real sockets which web pages get an answer, and that odd addresses leave the server
 * running. Each test has its own server, with an empty cloud on free ports. ask uses Node's
 * request, which lets a test set Host and Origin as it likes.
 */
import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';
import { WebSocket } from 'ws';
import { Cloud } from './Cloud';
import { type Listening, listen } from './listen';

let server: Listening;
beforeEach(async () => {
  server = await listen(new Cloud());
});
afterEach(() => server.close());

async function ask(path: string, headers: Record<string, string> = {}, method = 'GET') {
  const call = request({ host: '127.0.0.1', port: server.ports.http, path, headers, method }).end();
  const [{ statusCode, headers: answered }]: IncomingMessage[] = await once(call, 'response');
  return [statusCode, answered['access-control-allow-origin']];
}

test('any web page may ask the servers, and none the controls', async () => {
  const own = `http://${server.host}`;
  const page = { Origin: 'http://elsewhere.test' };
  expect(await ask('/v3/theme/2', page)).toEqual([200, '*']);
  expect(await ask('/dev/records')).toEqual([200, undefined]);
  expect(await ask('/dev/records', { Origin: own })).toEqual([200, undefined]);
  expect(await ask('/dev/records', page)).toEqual([403, undefined]);
  // The preflight is refused as well, so a browser would not send the page's PUT.
  expect(await ask('/dev/faults', page, 'OPTIONS')).toEqual([403, undefined]);
  // A name that somebody else has pointed at this computer
  expect(await ask('/dev/records', { Host: `elsewhere.test:${server.ports.http}` })).toEqual([403, undefined]);
});

test('an address that makes no sense does no harm', async () => {
  const socket = new WebSocket(`ws://${server.host}//`);
  await once(socket, 'open');
  socket.close();
  // The answer also proves that the server outlived the socket above. "//" is a path without a
  // route, hence 404, while a host with a space gives no URL at all, hence 400.
  expect(await ask('//')).toEqual([404, '*']);
  expect(await ask('/', { Host: 'a b' })).toEqual([400, undefined]);
});
