import { Aedes, type AedesOptions } from 'aedes';
import * as v from 'valibot';
import { isUserId, LOG_ACCOUNT } from '../accounts';
import type { Cloud } from '../Cloud';

const COMMANDS = 'app2server/cmd';

/** The codes mean different things in the two directions. */
const Sent = { PACKET: 0, LONG_PACKET: 1, COUNT: 2 } as const;
const Returned = { COUNT: 1, PACKET: 2, LONG_PACKET: 3 } as const;

const Command = v.pipe(
  v.string(),
  v.parseJson(),
  v.object({
    ver: v.literal(1),
    token: v.string(),
    homeUid: v.string(),
    cmd: v.array(v.pipe(v.number(), v.integer(), v.minValue(0), v.maxValue(255))),
    opCode: v.enum(Sent),
  }),
);

const admitting = (isKnown: (name?: string, password?: string) => boolean): AedesOptions => ({
  authenticate: (_client, name, password, done) => done(null, isKnown(name, password?.toString())),
});

function replyTo({ records }: Cloud, text: string) {
  const { success, output: command } = v.safeParse(Command, text);
  if (!success) return undefined;
  const { token, homeUid, cmd, opCode } = command;
  const home = records.homes.find(({ uid, owner }) => uid === homeUid && owner === token);
  if (!home) return undefined;
  const topic = `server2app/event/${homeUid}`;
  if (opCode === Sent.PACKET) return { topic, reply: { opCode: Returned.PACKET, cmd } };
  if (opCode === Sent.LONG_PACKET) return { topic, reply: { opCode: Returned.LONG_PACKET, cmd } };
  const reported = records.meshes.filter(mesh => mesh.homeUid === homeUid).flatMap(mesh => mesh.devices);
  const meshNum = new Set([...reported, ...home.devices.map(device => device.bdAddr)]).size;
  return { topic, reply: { opCode: Returned.COUNT, meshNum } };
}

/**
 * The broker of the remote path. No gateway stands behind it: it hands each packet back, and the phone's simulated
 * mesh carries out what comes in.
 */
export async function appBroker(cloud: Cloud) {
  const broker = await Aedes.createBroker(admitting(isUserId));
  broker.on('publish', ({ topic, payload }) => {
    const answer = topic === COMMANDS && replyTo(cloud, payload.toString());
    if (!answer) return;
    const packet = { topic: answer.topic, payload: JSON.stringify(answer.reply) };
    broker.publish({ ...packet, cmd: 'publish', qos: 0, dup: false, retain: false }, () => {});
  });
  return broker;
}

/** Phones publish their logs here, and support reads along. */
export const logBroker = () =>
  Aedes.createBroker(admitting((name, password) => name === LOG_ACCOUNT.name && password === LOG_ACCOUNT.pwd));
