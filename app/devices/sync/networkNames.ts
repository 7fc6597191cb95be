import { stringToByte } from '../../core/ble/bytes';
import { isSharedHome } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isDemo, isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { Life } from '../../core/Life';
import { isExitSupportStorageDevice } from '../../mesh/deviceStorage';
import { ZiRuzUdi } from '../../platform/mesh';
import type { AddressText, MeshEvents } from '../../platform/mesh/contract';
import { confirm, heldWrite, meshWrite, type Write } from '../confirmed';

/**
 * What the devices keep of their network: the names of its groups and scenes, and its battery devices. No answer says
 * which change it is about, so they are asked for what they know then. Where the home doesn't read it, sent is done.
 */

const isRead = () => !isDemo() && isExitSupportStorageDevice() && !isOrvine() && !constant.IS_PING_TYPE_NORMAL;

/** Each list is asked for, and told, under the same name. */
type List = 'allStoreGroupNames' | 'allStoreSceneNames';
type Names = Record<string, string>;

const namesIn = (report: MeshEvents[List]): Names => ('groupNames' in report ? report.groupNames : report.sceneNames);

/** By the id of the group or scene: the write that has its name told or forgotten, until it ends. */
const underway: Record<List, Map<string, Life>> = { allStoreGroupNames: new Map(), allStoreSceneNames: new Map() };
appEvents.addListener('join_mesh', () => {
  for (const writes of Object.values(underway)) for (const life of writes.values()) life.end();
});

type Named = [id: string, name: string];

function namesInHome(list: List): Named[] {
  const { rooms = [], groups = [], scene = [] } = currentNet() ?? {};
  if (list === 'allStoreSceneNames') return scene.map(({ sceneId, name }) => [String(sceneId), name]);
  const ofRooms = rooms.map(({ roomId, name }): Named => [String(roomId), name]);
  return [...ofRooms, ...groups.map(({ groupId, name }): Named => [String(groupId), name])];
}

/** A list as the home is to take it: a name that is underway stays what it is there. */
export function withNamesUnderway(list: List, names: Names): Names {
  const isUnderway = ([id]: Named) => underway[list].has(id);
  const told = Object.entries(names).filter(entry => !isUnderway(entry));
  return Object.fromEntries([...told, ...namesInHome(list).filter(isUnderway)]);
}

const isListRead = (list: List) => isRead() && !(list === 'allStoreSceneNames' && isSharedHome());

/** Does a write in place of earlier ones about the same names. One that is replaced, or whose home is left, gives nothing. */
async function settle(list: List, ids: readonly number[], write: Write) {
  const life = new Life();
  let isReplaced = false;
  life.untilEnd(() => {
    isReplaced = true;
  });
  for (const id of ids.map(String)) {
    underway[list].get(id)?.end();
    underway[list].set(id, life);
  }
  const isTaken = await confirm(write, { life });
  for (const [id, owner] of underway[list]) if (owner === life) underway[list].delete(id);
  return isReplaced ? undefined : isTaken;
}

/** Every device keeps so many bytes of a name. */
const KEPT_BYTES = 20;

/**
 * The name that was sent, where a device tells as much of it as it could keep. One that it had before is only old, also
 * where the new one begins with it.
 */
function asSent(name: string, told = '', before: readonly string[] = []) {
  if (before.includes(told)) return told;
  const [next = ''] = name.slice(told.length);
  return name.startsWith(told) && stringToByte(told + next).length > KEPT_BYTES ? name : told;
}

/** Has the devices know a name. False when they don't take it, and nothing when it was replaced or the home left. */
export async function tellName(list: List, ids: readonly number[], name: string, tell: () => void) {
  if (!isListRead(list)) {
    tell();
    return true;
  }
  const names = ids.map(() => name);
  const before = Object.fromEntries(namesInHome(list));
  const read = (report: MeshEvents[List]) => ids.map(id => asSent(name, namesIn(report)[id], [before[id]]));
  return settle(list, ids, heldWrite(undefined, names, { tell, ask: ZiRuzUdi[list], answer: list, read }));
}

/** Makes sure that they have forgotten names, as they have been told. It ends as `tellName` does. */
export async function makeSureForgotten(list: List, ids: readonly number[], tell: (id: number) => void) {
  if (!isListRead(list)) return true;
  const check = (report: MeshEvents[List]) => {
    const listed = ids.filter(id => id in namesIn(report));
    return listed.length === 0 || (() => listed.forEach(tell));
  };
  return settle(list, ids, meshWrite(ZiRuzUdi[list], list, check));
}

/** Battery devices that the network is being told of: what it still lists of them is no news for the home. */
const registering = new Set<AddressText>();
export const isRegistering = (btAddr: AddressText) => registering.has(btAddr);

function noted(btAddr: AddressText, { send, listen }: Required<Write>): Write {
  return {
    send,
    listen(hear) {
      registering.add(btAddr);
      const subscription = listen(hear);
      return {
        remove() {
          subscription.remove();
          // The home may hear the same answer after this
          Promise.resolve().then(() => registering.delete(btAddr));
        },
      };
    },
  };
}

type BatteryDevice = { name: string; group: number; pid: number; cid: number };

/** Has the devices remember a battery device, which sleeps most of the time. */
export function registrationWrite(btAddr: AddressText, device: BatteryDevice, tell: () => void): Write {
  if (!isRead()) return { send: tell };
  const { name, group, pid, cid } = device;
  const before = currentNet()?.devices.flatMap(entry => (entry.btAddr === btAddr ? entry.name : []));
  // Homes may have stored the numbers with a sign
  const write = heldWrite(undefined, [name, group, pid & 0xffff, cid & 0xffff], {
    tell,
    ask: () => ZiRuzUdi.allStoreDeviceNames(),
    answer: 'allStoreDeviceNames',
    read({ lowPowerDevices = {} }) {
      const known = lowPowerDevices[btAddr];
      return known && [asSent(name, known.name, before), known.group, known.pid, known.cid];
    },
  });
  return noted(btAddr, write);
}

/** Has them forget it. */
export function unregistrationWrite(btAddr: AddressText, tell: () => void): Write {
  if (!isRead()) return { send: tell };
  const ask = () => ZiRuzUdi.allStoreDeviceNames();
  const isGone = ({ lowPowerDevices = {} }: MeshEvents['allStoreDeviceNames']) => !(btAddr in lowPowerDevices);
  return noted(
    btAddr,
    meshWrite(ask, 'allStoreDeviceNames', names => isGone(names) || tell),
  );
}
