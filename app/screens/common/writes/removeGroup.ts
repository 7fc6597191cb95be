import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { writeNetworkName } from './networkNames';

/** Has the network forget the name of a deleted group or room: one that missed it would bring it back. */
export async function forgetName(groupId: number, name: string) {
  for (const id of MeshUtil.namedIds(groupId)) {
    if (!(await writeNetworkName(() => StorageUtil.deleteGroupName(id, name)))) return;
  }
}

/** Dissolves a user group; its members stay where they are. */
export function removeGroup(id: number) {
  const name = currentNet()?.groups.find(({ groupId }) => Number(groupId) === id)?.name ?? '';
  MeshUtil.dissolveGroup(id);
  forgetName(id, name);
  appEvents.emit('create', HomeChange.ROOMS);
}
