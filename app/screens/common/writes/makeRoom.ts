import { GroupApi } from '../../../cloud/GroupApi';
import { hasOwnServer } from '../../../core/cloudUse';
import { HomeChange } from '../../../core/codes';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import type { RoomEntry } from '../../../core/home/homeTypes';
import { addRoom } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { isInMesh } from '../guards';
import { nameGroups } from './networkNames';

/**
 * Adds a room to the current home and returns its entry for lamps. The name is a good one; when the home can't take the
 * room, the user is told why.
 * `onKnown` runs once the devices have taken its name.
 */
export function makeRoom(name: string, onKnown?: () => void): RoomEntry | undefined {
  const inDemo = isDemo();
  if (!inDemo && !isInMesh()) return;
  const room = editNet(net => addRoom(net, name));
  if (!room) {
    toastShort(I18n.t('toast14'));
    return;
  }
  if (!inDemo && hasOwnServer()) {
    GroupApi.createGroup({ groupId: room.roomId, name, sort: room.sort ?? 0 });
  }
  // The devices have to know it: the home takes its rooms from them.
  nameGroups([room.roomId], name).then(isTaken => isTaken && onKnown?.());
  appEvents.emit('create', HomeChange.ROOMS);
  return room;
}
