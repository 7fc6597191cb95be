import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet, editNet } from '../../../core/home/homes';
import { roomIds } from '../../../core/home/rooms';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { nameGroups } from './networkNames';

/**
 * Gives a room another name, for its lamps, curtains and sensors, in the devices and then in the home. False, and the
 * user is told, when the devices don't take it.
 */
export async function renameRoom(roomId: number, name: string): Promise<boolean> {
  const ids = roomIds(roomId);
  const isInUse = (id: number) => currentNet()?.devices.some(({ group }) => group.includes(id));
  // Where each of the three has a name of its own, none may keep the old one.
  const others = constant.IS_THEME_COMMERCE ? ids.filter(isInUse) : MeshUtil.namedIds(roomId);
  const named = [...new Set([roomId, ...others])];
  const netId = currentNet()?.netId;
  const isTaken = await nameGroups(named, name);
  if (!isTaken || currentNet()?.netId !== netId) return false;
  editNet(({ rooms, quick }) => {
    for (const room of rooms) if (ids.includes(Number(room.roomId))) room.name = name;
    for (const control of quick) if (ids.includes(Number(control.controlId))) control.name = name;
  });
  appEvents.emit('create', HomeChange.ROOMS);
  return true;
}
