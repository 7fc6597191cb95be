import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import type { GroupEntry } from '../../../core/home/homeTypes';
import { groupsOfRoom } from '../../../core/home/rooms';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { changeMemberships } from '../../common/writes/membership';
import { type NameAndRoom, setNameAndRoom } from '../../common/writes/nameAndRoom';
import { entryIn, roomName } from '../../common/writes/storedUnit';
import type { DeviceSetting } from './DeviceSetting';
import type { Subject } from './subject';

/** Save writes what the user has changed, and nothing that is unknown. */

const editGroup = (id: number, change: Partial<GroupEntry>) =>
  editNet(({ groups }) => Object.assign(groups.find(({ groupId }) => Number(groupId) === id) ?? {}, change));

/** Also when it is unchanged: it sets the lamps' clocks. */
export function saveTimerMode({ params, values, btAddr }: DeviceSetting) {
  const { isTimerOn } = values.now;
  if (isTimerOn === undefined) return;
  const mode = isTimerOn ? 0 : 1;
  if (params.isUpdateGroup) OrvineUtil.setGroupTimerMode(params.updateControlId, mode);
  else OrvineUtil.setTimerMode(btAddr, mode);
}

/** The range and the fade time; the home keeps a copy of both. False when the lamp doesn't take its range. */
export async function saveDimming({ params, values, range, state }: DeviceSetting) {
  const { transitionTime, maxBrightness } = values.changes;
  if (params.isUpdateGroup) {
    if (transitionTime === undefined) return true;
    MeshUtil.lightnessTimeGroupSet(params.updateControlId, transitionTime);
    editGroup(Number(params.updateControlId), { transitionTime });
  } else {
    if (maxBrightness !== undefined) {
      if (!(await range.save(maxBrightness))) return false;
      values.read({ maxBrightness });
    }
    const { units } = state.subject;
    if (transitionTime !== undefined) {
      for (const { controlId, index } of units) MeshUtil.lightnessTimeSet(controlId, index, transitionTime);
    }
    editNet(net => {
      for (const entry of units.flatMap(unit => entryIn(net, unit) ?? [])) {
        for (const name of ['transitionTime', 'maxBrightness', 'minBrightness'] as const) {
          entry[name] = values.now[name] ?? entry[name];
        }
      }
    });
  }
  values.read({ transitionTime });
  return true;
}

/** Hands back the members that didn't confirm their room. */
export async function placeGroup(groupId: number, members: Subject['units'], { name, roomId }: NameAndRoom) {
  if (name !== undefined) {
    MeshUtil.updateGroupName(groupId, name, true);
    editGroup(groupId, { name });
    appEvents.emit('create', HomeChange.ROOMS);
  }
  if (roomId === undefined) return [];
  const failed = await changeMemberships(members, () => ({ set: [...groupsOfRoom(roomId), groupId] }));
  MeshUtil.updateGroupName(roomId, roomName(roomId) ?? '', false);
  return failed;
}

/** Of a lamp with several units the first bears the name, and all go into the room. */
export async function placeUnits(units: readonly Pick<Subject['units'][0], 'controlId' | 'index'>[], to: NameAndRoom) {
  if (to.name === undefined && to.roomId === undefined) return true;
  for (const [place, unit] of units.entries()) {
    if (!(await setNameAndRoom(unit, place === 0 ? to : { roomId: to.roomId }))) return false;
  }
  return true;
}
