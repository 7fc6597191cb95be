import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';

/** Dissolves a user group; its members stay where they are. */
export function removeGroup(id: number) {
  MeshUtil.deleteGroup(id);
  // Deleting it from the devices does this too, but the demo home has none.
  editNet(net => {
    net.groups = net.groups.filter(({ groupId }) => Number(groupId) !== id);
  });
  appEvents.emit('create', HomeChange.ROOMS);
}
