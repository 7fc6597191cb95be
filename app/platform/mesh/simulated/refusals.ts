import type { MeshEvents, MeshModule } from '../contract';
import { type DeviceAnswer, faults, REFUSED } from './faults';
import { deviceBean } from './managing/devices';
import type { Node } from './node';
import type { WorldRecord } from './records';
import { scheduler } from './scheduler';
import { world } from './world';

/** The one byte with which a configuration is refused. */
const NOT_STORED = 9;

/** What a device shows or counts is no setting of it, but the light of a scene is. */
const PASSING = new Set(['light', 'assumed', 'isFollowing', 'toggledScene', 'clockOffset']);
export const settingsOf = (record: WorldRecord) =>
  JSON.stringify(record, function (this: object, key, value) {
    return PASSING.has(key) && !('transition' in this) ? undefined : value;
  });

type Signed = Partial<MeshEvents['onGroupStatus'] & MeshEvents['onVendorDataReceived'] & { mac: string }>;

const senderOf = ({ addr, mac, deviceBean }: Signed) =>
  addr ? world.nodeAt(addr) : world.nodes.get(mac ?? deviceBean?.btAddrStr ?? '');

/** The same answer with an error in it; none where it has no place for one. */
function asRefusal(node: Node, answer: Signed): Signed | undefined {
  const { opcode, data = [], status } = answer;
  if (opcode === undefined) {
    const bean = answer.deviceBean && { deviceBean: deviceBean(node) };
    return status === undefined ? undefined : { ...answer, ...bean, status: REFUSED };
  }
  if (data.length === 1) return { ...answer, data: [NOT_STORED] };
  return data.length === 2 ? { ...answer, data: [data[0], REFUSED] } : undefined;
}

/** Runs an operation, and takes back what it has written into the devices that refuse. */
function refused<Result>(operation: () => Result) {
  const nodes = [...faults.refusingDevices].flatMap(address => world.nodes.get(address) ?? []);
  const before = nodes.map(node => ({ node, settings: settingsOf(node), whole: JSON.stringify(node) }));
  const answers: DeviceAnswer[] = [];
  const result = scheduler.holdingAnswers(answers, operation);
  const written = before.filter(({ node, settings }) => settingsOf(node) !== settings);
  for (const { node, whole } of written) world.save(Object.assign(node, JSON.parse(whole)));
  for (const { name, payload } of answers) {
    const sender = typeof payload === 'object' && senderOf(payload as Signed);
    const isRefused = sender && written.some(({ node }) => node === sender);
    const answer = isRefused ? asRefusal(sender, payload as Signed) : payload;
    if (answer !== undefined) scheduler.sendFromDevice(name, answer as never);
  }
  return result;
}

/** Lets any device refuse any write: it keeps what it had, and says so where its answer has a status. */
export function refusable(module: MeshModule) {
  const wrap = ([name, run]: [string, (...args: unknown[]) => unknown]) => [
    name,
    (...args: unknown[]) => (faults.refusingDevices.size > 0 ? refused(() => run(...args)) : run(...args)),
  ];
  return Object.fromEntries(Object.entries(module).map(wrap)) as MeshModule;
}
