import { GroupApi } from '../../../cloud/GroupApi';
import { hasOwnServer } from '../../../core/cloudUse';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { addGroup } from '../../../core/home/groups';
import { currentNet, editNet } from '../../../core/home/homes';
import type { GroupEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { isInMesh } from '../guards';
import { changeMemberships, type Membership } from './membership';
import { nameGroups } from './networkNames';
import { removeGroup } from './removeGroup';
import type { Watched } from './waitFor';

/** Adds an empty group to a room of the current home; `fillGroup` has to follow. When it can't, the user is told why. */
export function makeGroup(name: string, roomId: number): GroupEntry | undefined {
  if (!currentNet() || !isInMesh()) return;
  const heldIds = constant.ALL_DEVICES_UNITS.flatMap(({ group }) => group);
  const group = editNet(net => addGroup(net, name, heldIds));
  if (!group) {
    toastShort(I18n.t('toast14'));
    return;
  }
  if (!isDemo() && hasOwnServer()) {
    GroupApi.createParentGroup({ parentGroupId: roomId, groupId: group.groupId, name });
  }
  appEvents.emit('create', HomeChange.ROOMS);
  return group;
}

/**
 * Tells the devices of a new group, its name first, and hands back the units that didn't join. A group that nobody
 * joined is taken back.
 */
export async function fillGroup(
  { groupId, name }: GroupEntry,
  units: readonly ControlRow[],
  watched: Watched,
  changeOf = (_: ControlRow): Membership => ({ add: groupId }),
) {
  const netId = currentNet()?.netId;
  const isSameNet = () => currentNet()?.netId === netId;
  // Without a name in the network it would be gone at the next reading.
  const isKnown = await nameGroups([groupId], name, false);
  if (!isSameNet()) return [...units];
  const failed = isKnown ? await changeMemberships(units, changeOf, watched) : [...units];
  if (failed.length === units.length && isSameNet()) removeGroup(groupId);
  return failed;
}
