import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import type { GroupEntry } from '../../../core/home/homeTypes';
import { groupsOfRoom } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { confirm, replyWrite, type Write } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { DeviceValues } from '../../common/reading/DeviceValues';
import { NO_ROOM, WHOLE_HOME } from '../../common/rooms/roomList';
import type { Driven } from '../../common/sensing/sensorCodec';
import { modelWrite } from '../../common/settings/brandWrites';
import type { LevelRange } from '../../common/settings/LevelRange';
import { fadeWrite } from '../../common/settings/lampWrites';
import { changeMemberships } from '../../common/writes/membership';
import { setNameAndRoom } from '../../common/writes/nameAndRoom';
import { writeNetworkName } from '../../common/writes/networkNames';
import { entryIn, tellRoomName } from '../../common/writes/storedUnit';
import { orTell } from '../../common/writes/writeAll';
import type { LampValues, Subject } from './subject';

/** What Save works on. */
export type Edited = {
  row: Driven;
  /** Its first unit, for when no list tells its units. */
  unit: number;
  subject: Subject;
  product: readonly [pid: number, cid: number];
  values: DeviceValues<LampValues>;
  range: LevelRange;
  isOrvine: boolean;
  /** Names the members of a group that didn't take their new room. */
  tellFailed(units: Subject['units']): void;
};

/** One thing that Save writes. Only once it was taken do its values count as those that the device has. */
export type Step = { values: Partial<LampValues>; write(): Promise<boolean> };

const take = async (writes: readonly Write[]) => orTell(await confirm(writes));

function timerWrite({ controlId, isGroup }: Driven, mode: number): Write {
  if (isGroup) return { send: () => OrvineUtil.setGroupTimerMode(controlId, mode) };
  const btAddr = String(controlId);
  const send = () => OrvineUtil.setTimerMode(btAddr, mode);
  return replyWrite(btAddr, send, 'get_orvine_timer_mode', ({ data }) => OrvineUtil.readTimerMode(data) === mode);
}

/** The home keeps a copy of the range and the fade time. */
function storeDimming(units: Subject['units'], values: Partial<LampValues>) {
  editNet(net => {
    for (const entry of units.flatMap(unit => entryIn(net, unit) ?? [])) {
      for (const name of ['transitionTime', 'maxBrightness', 'minBrightness'] as const) {
        entry[name] = values[name] ?? entry[name];
      }
    }
  });
}

/** Of a lamp with several units the first bears the name, and all go into the room. */
async function placeUnits(units: readonly Pick<Subject['units'][0], 'controlId' | 'index'>[], to: Partial<LampValues>) {
  for (const [place, unit] of units.entries()) {
    if (!(await setNameAndRoom(unit, place === 0 ? to : { roomId: to.roomId }))) return false;
  }
  return true;
}

function unitSteps({ row, unit, subject, product, values, range }: Edited, place: Partial<LampValues>) {
  const { maxBrightness, transitionTime, model } = values.changes;
  const btAddr = String(row.controlId);
  const units = subject.units.length > 0 ? subject.units : [{ controlId: btAddr, index: unit }];
  const steps: Step[] = [];
  if (subject.isLevel) {
    if (maxBrightness !== undefined) {
      steps.push({ values: { maxBrightness }, write: async () => orTell(await range.save(maxBrightness)) });
    }
    if (transitionTime !== undefined) {
      const writes = subject.units.map(({ controlId, index }) => fadeWrite(controlId, index, transitionTime));
      steps.push({ values: { transitionTime }, write: () => take(writes) });
    }
    steps.push({
      values: {},
      async write() {
        storeDimming(subject.units, values.now);
        return true;
      },
    });
  }
  if (Object.keys(place).length > 0) steps.push({ values: place, write: () => placeUnits(units, place) });
  // Last of all: the units of the new product take the name and the room that the first one has by then
  if (model !== undefined && model !== product[0] && is.isLightChangePid(...product)) {
    steps.push({ values: { model }, write: () => take([modelWrite(btAddr, model)]) });
  }
  return steps;
}

const editGroup = (id: number, change: Partial<GroupEntry>) =>
  editNet(({ groups }) => Object.assign(groups.find(({ groupId }) => Number(groupId) === id) ?? {}, change));

function groupSteps({ row, subject, values, tellFailed }: Edited, { name, roomId }: Partial<LampValues>) {
  const { transitionTime } = values.changes;
  const groupId = Number(row.controlId);
  const steps: Step[] = [];
  if (subject.isLevel && transitionTime !== undefined) {
    steps.push({
      values: { transitionTime },
      async write() {
        MeshUtil.lightnessTimeGroupSet(groupId, transitionTime);
        editGroup(groupId, { transitionTime });
        return true;
      },
    });
  }
  if (name !== undefined) {
    steps.push({
      values: { name },
      async write() {
        if (!(await writeNetworkName(() => MeshUtil.updateGroupName(groupId, name, true)))) return false;
        editGroup(groupId, { name });
        appEvents.emit('create', HomeChange.ROOMS);
        return true;
      },
    });
  }
  if (roomId !== undefined) {
    steps.push({
      values: { roomId },
      async write() {
        const failed = await changeMemberships(subject.units, () => ({ set: [...groupsOfRoom(roomId), groupId] }));
        tellRoomName(roomId);
        if (failed.length > 0) tellFailed(failed);
        return failed.length === 0;
      },
    });
  }
  return steps;
}

/** What turns the device that was read into the one that was chosen. What is unknown is never written. */
export function stepsToSave(edited: Edited): Step[] {
  const { row, values, isOrvine } = edited;
  // A lamp is told also what it has: that sets its clock. For a group one member has answered, and others may differ
  const { isTimerOn } = row.isGroup ? values.asChosen : values.now;
  const { name, roomId } = values.changes;
  const place = {
    ...(name === undefined ? {} : { name }),
    ...(roomId === undefined || roomId === NO_ROOM || roomId === WHOLE_HOME ? {} : { roomId }),
  };
  const steps = row.isGroup ? groupSteps(edited, place) : unitSteps(edited, place);
  if (!isOrvine || isTimerOn === undefined) return steps;
  return [{ values: { isTimerOn }, write: () => take([timerWrite(row, isTimerOn ? 0 : 1)]) }, ...steps];
}
