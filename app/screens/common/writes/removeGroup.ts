import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { MeshUtil } from '../../../mesh/MeshUtil';

/** Dissolves a user group; its members stay where they are. */
export function removeGroup(id: number) {
  MeshUtil.dissolveGroup(id);
  appEvents.emit('create', HomeChange.ROOMS);
}
