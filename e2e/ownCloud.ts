import { once } from 'node:events';
import { type AddressInfo, connect, createServer } from 'node:net';
import { Cloud } from '../devcloud/Cloud';
import { listen } from '../devcloud/listen';

export type OwnCloud = Awaited<ReturnType<typeof ownCloud>>;

/**
 * An empty development cloud on free ports. A browser reaches it as its proxy, under any name and port: so one build
 * serves many clouds side by side, and the customer's own server, whose ports are fixed, is played too.
 */
export async function ownCloud() {
  const cloud = new Cloud();
  let listening = await listen(cloud);
  const { ports, host } = listening;

  const proxy = createServer(browser => {
    browser.on('error', () => browser.destroy());
    browser.once('data', first => {
      const server = connect(ports.http, '127.0.0.1').on('error', () => browser.destroy());
      // A WebSocket begins with the request for a tunnel.
      if (first.toString().startsWith('CONNECT ')) browser.write('HTTP/1.1 200 OK\r\n\r\n');
      else server.write(first);
      browser.pipe(server).pipe(browser);
    });
  });
  await once(proxy.listen(0, '127.0.0.1'), 'listening');

  return Object.assign(cloud, {
    host,
    proxy: `http://127.0.0.1:${(proxy.address() as AddressInfo).port}`,
    /** Its brokers and sockets, which a restart replaces. */
    listening: () => listening,
    /** Cuts every connection, and comes back with the same records. */
    async restart() {
      await listening.close();
      listening = await listen(cloud, { ports });
    },
    async close() {
      proxy.close();
      await listening.close();
    },
  });
}
