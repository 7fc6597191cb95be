/*
 * Carries out the two deletions of the home page, each behind guards that end it without any
 * change. Both wait for the devices under the life of the page and tell of failure in a toast. For
 * a room the order matters: its units leave first, and only when all of them have done so is the
 * room dissolved, its name forgotten and the change announced.
 */
import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { roomIds } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import { isInMesh, isOutsideDemo } from '../../../screens/common/guards';
import { changeMemberships } from '../../../screens/common/writes/membership';
import { forgetGroupName } from '../../../screens/common/writes/networkNames';
import { removeDevices } from '../../../screens/common/writes/removeDevices';
import { removeGroup } from '../../../screens/common/writes/removeGroup';
import { isRegistered, roomName } from '../../../screens/common/writes/storedUnit';
import { waitFor } from '../../../screens/common/writes/waitFor';
import { isInRoom } from '../rooms';

const isInRealMesh = () => isOutsideDemo() && isInMesh();

/** Deletes a room; what was in it is still among all devices. */
export async function removeRoom(page: Life, roomId: number) {
  if (!isInRealMesh()) return;
  // These don't hear the order to leave: their room is kept for them, and would be the next one that gets the id.
  const units = (currentNet()?.devices ?? [])
    .filter(entry => isInRoom(entry, roomId) && (isRegistered(entry) || hasStoredGroups(entry)))
    .map(entry => ({ ...entry, controlId: entry.btAddr }));
  // Gives the whole list that remains, not the difference. With room ids 3 and 4, a unit in groups
  // 3, 5 and 9 is set to 5 and 9.
  const without = ({ group }: { group: number[] }) => ({ set: group.filter(id => !roomIds(roomId).includes(id)) });
  const failed = await waitFor(page, watched => changeMemberships(units, without, watched), { count: units.length });
  // One failure is enough to stop here, so the room and its name are still there for another
  // attempt.
  if (failed.length > 0) return toastShort(I18n.t('toast7'));
  // Read before the room is dissolved, because `forgetGroupName` needs the name afterwards.
  const name = roomName(roomId) ?? '';
  MeshUtil.dissolveRoom(roomId);
  forgetGroupName(roomId, name);
  // Makes TilePage list the rooms again; it falls back to the first one if the deleted room was on
  // show.
  appEvents.emit('create', HomeChange.ROOMS);
}

/** Takes devices out of the network, and dissolves groups: their members stay. */
export async function removeTiles(page: Life, tiles: readonly ControlRow[]) {
  // A single group among the tiles raises the demands for all of them; devices alone need only the
  // mesh.
  const hasGroup = tiles.some(tile => tile.isGroup);
  if (!(hasGroup ? isInRealMesh() && (await mayChangeHome()) : isInMesh())) return;
  for (const tile of tiles) if (tile.isGroup) removeGroup(tile.controlId);
  // Tiles with the same address count once, and groups not at all: tiles A, A, B and a group give
  // two addresses to wait for.
  const btAddrs = [...new Set(tiles.flatMap(tile => (tile.isGroup ? [] : [String(tile.controlId)])))];
  const staying = await waitFor(page, watched => removeDevices(btAddrs, { onProgress: watched.onProgress }), {
    count: btAddrs.length,
  });
  toastShort(I18n.t(staying.length > 0 ? 'toast7' : 'toast17'));
}
