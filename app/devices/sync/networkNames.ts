import { isSharedHome } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isDemo, isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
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

/** Names that the devices are being told, and those without a text that they are to forget. */
const underway: Record<List, Map<string, string | undefined>> = {
  allStoreGroupNames: new Map(),
  allStoreSceneNames: new Map(),
};
appEvents.addListener('join_mesh', () => {
  for (const names of Object.values(underway)) names.clear();
});

/** What a list will be when the devices have heard all: the home goes by that. */
export function withNamesUnderway(list: List, names: Names): Names {
  const known = [...Object.entries(names), ...underway[list]];
  return Object.fromEntries([...new Map(known)].flatMap(([id, name]) => (name === undefined ? [] : [[id, name]])));
}

const isListRead = (list: List) => isRead() && !(list === 'allStoreSceneNames' && isSharedHome());

/** Does a write while the home counts these names as told, or as forgotten. */
async function confirmAhead(list: List, ids: readonly number[], name: string | undefined, write: Write) {
  for (const id of ids) underway[list].set(String(id), name);
  const isTaken = await confirm(write);
  for (const id of ids) underway[list].delete(String(id));
  return isTaken;
}

/** Has the devices know a name. False when they don't take it. */
export async function tellName(list: List, ids: readonly number[], name: string, tell: () => void) {
  if (!isListRead(list)) {
    tell();
    return true;
  }
  const names = ids.map(() => name);
  const read = (report: MeshEvents[List]) => ids.map(id => namesIn(report)[id] ?? '');
  return confirmAhead(list, ids, name, heldWrite(undefined, names, { tell, ask: ZiRuzUdi[list], answer: list, read }));
}

const forgetting = (list: List, ids: readonly number[], tell: (id: number) => void) =>
  meshWrite(ZiRuzUdi[list], list, report => {
    const listed = ids.filter(id => id in namesIn(report));
    return listed.length === 0 || (() => listed.forEach(tell));
  });

/** Has the devices forget the name of a scene. */
export async function forgetScene(sceneId: number, tell: () => void) {
  tell();
  return !isListRead('allStoreSceneNames') || confirm(forgetting('allStoreSceneNames', [sceneId], tell));
}

/** The same for a group that they have been told to forget, and the home has forgotten. */
export const makeSureForgotten = async (groupIds: readonly number[], tell: (id: number) => void) =>
  !isListRead('allStoreGroupNames') ||
  confirmAhead('allStoreGroupNames', groupIds, undefined, forgetting('allStoreGroupNames', groupIds, tell));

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
  const write = heldWrite(undefined, [name, group, pid, cid], {
    tell,
    ask: () => ZiRuzUdi.allStoreDeviceNames(),
    answer: 'allStoreDeviceNames',
    read({ lowPowerDevices = {} }) {
      const known = lowPowerDevices[btAddr];
      return known && [known.name ?? '', known.group ?? -1, known.pid ?? 0, known.cid ?? 0];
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
