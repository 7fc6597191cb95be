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

/** The device that a message is for, while it is too busy to take it. */
const busyDevice = (name: string, args: readonly unknown[]) =>
  Array.isArray(args[0]) && faults.isBusy(name, args) ? world.nodeAt(args[0]) : undefined;

/** Runs an operation, and takes back what it has written into devices that refuse, or are busy and can say so. */
function refused<Result>(refusing: readonly Node[], busy: Node | undefined, operation: () => Result) {
  const nodes = busy ? [...refusing, busy] : refusing;
  const before = nodes.map(node => ({ node, settings: settingsOf(node), whole: JSON.stringify(node) }));
  const answers: DeviceAnswer[] = [];
  const result = scheduler.holdingAnswers(answers, operation);
  const sent = answers.map(({ name, payload }) => {
    const sender = typeof payload === 'object' ? senderOf(payload as Signed) : undefined;
    return { name, payload, sender, refuse: () => sender && asRefusal(sender, payload as Signed) };
  });
  const canSay = (node: Node) => sent.some(({ sender, refuse }) => sender === node && refuse());
  const written = before.filter(
    ({ node, settings }) => settingsOf(node) !== settings && (node !== busy || canSay(node)),
  );
  for (const { node, whole } of written) world.save(Object.assign(node, JSON.parse(whole)));
  for (const { name, payload, sender, refuse } of sent) {
    const answer = written.some(({ node }) => node === sender) ? refuse() : payload;
    if (answer !== undefined) scheduler.sendFromDevice(name, answer as never);
  }
  return result;
}

/** Lets any device refuse any write: it keeps what it had, and says so where its answer has a status. */
export function refusable(module: MeshModule) {
  const wrap = ([name, run]: [string, (...args: unknown[]) => unknown]) => [
    name,
    (...args: unknown[]) => {
      const refusing = [...faults.refusingDevices].flatMap(address => world.nodes.get(address) ?? []);
      const busy = busyDevice(name, args);
      const operation = () => run(...args);
      return busy || refusing.length > 0 ? refused(refusing, busy, operation) : operation();
    },
  ];
  return Object.fromEntries(Object.entries(module).map(wrap)) as MeshModule;
}
