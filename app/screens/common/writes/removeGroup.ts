import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { leaveScenes } from '../../common/scenes/leaveScenes';
import { forgetGroupName } from './networkNames';

/** Dissolves a user group; its members stay where they are. */
export function removeGroup(id: number) {
  leaveScenes(id);
  const name = currentNet()?.groups.find(({ groupId }) => Number(groupId) === id)?.name ?? '';
  MeshUtil.dissolveGroup(id);
  forgetGroupName(id, name);
  appEvents.emit('create', HomeChange.ROOMS);
}
