/*
 * Answers HTTP requests to simulated gateways: a URL is resolved to a gateway node, then to an
 * entry of `routes`, and the reply comes after a fixed delay. `undefined` stands for no usable
 * answer, be it an unknown host, a gateway out of reach or a missing route.
 */
import type { Lan } from '../../contract';
import { faults } from '../faults';
import { phone } from '../phone';
import { GATEWAY, productOf, products } from '../products';
import { hears } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { presentAddress } from './addresses';
import { routes } from './routes';

/** In ms. */
const ANSWER_TIME = 80;

const gatewayAt = (host: string) =>
  [...world.nodes.values()].find(
    node => productOf(node).appearance === GATEWAY && presentAddress(node).slice(0, 4).join('.') === host,
  );

/** Nobody gets hold of what the other side keeps. */
const overTheWire = (body: unknown) => (body === undefined ? undefined : JSON.parse(JSON.stringify(body)));

function serve(method: string, url: string, body: unknown) {
  // Port 9090 with path `/scene/config` and a query gives the place `9090/scene/config`, as
  // `routes` spells it. Without a match the host is empty and no gateway is found.
  const [, host = '', place = ''] = /^http:\/\/([\d.]+):(\d+\/[^?]*)/.exec(url) ?? [];
  const gateway = gatewayAt(host);
  if (!gateway || productOf(gateway) !== products.platformGateway) return undefined;
  if (phone.isOutOfRange || !hears(gateway)) return undefined;
  // A refusing gateway can still be read with GET.
  if (method !== 'GET' && faults.refusingDevices.has(gateway.address)) return { success: false, result: false };
  const answer = routes[`${method} ${place}`]?.(gateway, overTheWire(body));
  world.save(gateway);
  return overTheWire(answer);
}

/** The Wi-Fi network that the phone shares with the simulated gateways. */
export const lan: Lan = (method, url, body) =>
  new Promise(resolve => scheduler.after(ANSWER_TIME, () => resolve(serve(method, url, body))));
