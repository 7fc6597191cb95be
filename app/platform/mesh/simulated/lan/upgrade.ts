import { updates } from '../managing/updates';
import type { Node } from '../node';

const SHIPPED = [3, 1];
const NEWEST = [3, 2];

/** The steps of an upgrade, and how many ms after its start each one is over. */
const STEPS = [
  ['check', 4000],
  ['download', 10_000],
  ['update', 16_000],
] as const;

/** Where the gateway's upgrade stands. Once the last step is over it runs the newest version. */
function stepOf(gateway: Node) {
  const start = updates.gatewayStarts.get(gateway.address);
  if (start === undefined) return 'ready';
  const [step] = STEPS.find(([, end]) => Date.now() - start < end) ?? [];
  if (step) return step;
  updates.gatewayStarts.delete(gateway.address);
  if (!updates.refusesImage) gateway.settings.lanVersion = NEWEST;
  return 'ready';
}

function versionOf(gateway: Node) {
  stepOf(gateway);
  return gateway.settings.lanVersion ?? SHIPPED;
}

const isOutdated = (gateway: Node) => versionOf(gateway).join() !== NEWEST.join();

const told = ([majorVersion, minorVersion]: readonly number[]) => ({ majorVersion, minorVersion });

/** The firmware of a platform gateway's LAN side, which it fetches itself. */
export const upgradeRoutes = {
  'GET 8096/api/info/v1/currentVersion': (gateway: Node) => ({ result: true, body: told(versionOf(gateway)) }),

  'GET 8096/api/upgrade/v1/check': (gateway: Node) => ({
    result: true,
    body: { update: isOutdated(gateway), ...told(NEWEST), descriptions: ['Timers follow summer time.'] },
  }),

  'PUT 8096/api/upgrade/v1'(gateway: Node, body: unknown) {
    const result = body === '' && isOutdated(gateway) && stepOf(gateway) === 'ready';
    if (result) updates.gatewayStarts.set(gateway.address, Date.now());
    return { result };
  },

  'GET 8096/api/upgrade/v1/status': (gateway: Node) => ({ result: true, body: stepOf(gateway) }),
};
