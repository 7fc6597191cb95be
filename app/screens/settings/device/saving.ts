import { HomeChange } from '../../../core/codes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import type { GroupEntry } from '../../../core/home/homeTypes';
import { groupsOfRoom } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { heldWrite } from '../../../devices/confirmed';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import type { DeviceValues, Step } from '../../common/reading/DeviceValues';
import { NO_ROOM, WHOLE_HOME } from '../../common/rooms/roomList';
import { hasSensor } from '../../common/sensing/lampSensorSettings';
import type { Driven } from '../../common/sensing/sensorCodec';
import { when } from '../../common/sensing/sensorWrites';
import { modelWrite } from '../../common/settings/brandWrites';
import type { LevelRange } from '../../common/settings/LevelRange';
import { fadeSetting, fadeWrite } from '../../common/settings/lampWrites';
import { storedUnits } from '../../common/targets/targets';
import type { LampSetting } from '../../common/writes/giveLamps';
import { changeMemberships } from '../../common/writes/membership';
import { setNameAndRoom } from '../../common/writes/nameAndRoom';
import { nameGroups } from '../../common/writes/networkNames';
import { entryIn, tellRoomName } from '../../common/writes/storedUnit';
import { tellLamps } from '../../common/writes/tellLamps';
import { take } from '../../common/writes/writeAll';
import { FIRST_FADE_TIME } from './readout';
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
  tellFailed(units: readonly ControlRow[]): void;
};

type LampStep = Step<LampValues>;

/** No room and the whole home are no place to go to. */
function placeIn({ name, roomId }: Partial<LampValues>) {
  return { name, roomId: roomId === NO_ROOM || roomId === WHOLE_HOME ? undefined : roomId };
}

function timerSetting(isTimerOn = false): LampSetting {
  const mode = isTimerOn ? 0 : 1;
  return {
    isFor: hasSensor,
    tellGroup: id => OrvineUtil.setGroupTimerMode(id, mode),
    writesOf: btAddr => [
      heldWrite(btAddr, isTimerOn, {
        tell: () => OrvineUtil.setTimerMode(btAddr, mode),
        ask: () => OrvineUtil.getTimerMode(btAddr),
        answer: 'get_orvine_timer_mode',
        read: ({ data }) => OrvineUtil.readTimerMode(data),
      }),
    ],
  };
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

/** Nobody has chosen this fade time, so it holds up nothing: it is proposed again until a lamp has taken it. */
const isProposed = ({ asRead, now }: Edited['values']) =>
  asRead.transitionTime === undefined && now.transitionTime === FIRST_FADE_TIME;

function unitSteps({ row, unit, subject, product, values, range }: Edited): LampStep[] {
  const { maxBrightness = 0, transitionTime = 0, model = 0 } = values.now;
  const btAddr = String(row.controlId);
  const units = subject.units.length > 0 ? subject.units : [{ controlId: btAddr, index: unit }];
  const fades = () => subject.units.map(({ controlId, index }) => fadeWrite(controlId, index, transitionTime));
  const dimming: LampStep[] = [
    { of: ['maxBrightness'], write: () => range.save(maxBrightness, values.missed) },
    { of: ['transitionTime'], write: async () => (await take(...fades())) || isProposed(values) },
    { of: [], write: () => take({ send: () => storeDimming(subject.units, values.now) }) },
  ];
  return [
    ...when(subject.isLevel, ...dimming),
    { of: ['name', 'roomId'], write: () => placeUnits(units, placeIn(values.asChosen)) },
    // Last of all: the units of the new product take the name and the room that the first one has by then
    ...when<LampStep>(is.isLightChangePid(...product), {
      of: ['model'],
      write: () => take(modelWrite(btAddr, model)),
    }),
  ];
}

const editGroup = (id: number, change: Partial<GroupEntry>) =>
  editNet(({ groups }) => Object.assign(groups.find(({ groupId }) => Number(groupId) === id) ?? {}, change));

function groupSteps({ row, subject, values, tellFailed }: Edited): LampStep[] {
  const { transitionTime = 0 } = values.now;
  const { name = '', roomId } = placeIn(values.now);
  const groupId = Number(row.controlId);
  async function fade() {
    if (!(await tellLamps(row, fadeSetting(transitionTime), values.missed))) return isProposed(values);
    editGroup(groupId, { transitionTime });
    return true;
  }
  async function rename() {
    if (!(await nameGroups([groupId], name))) return false;
    editGroup(groupId, { name });
    appEvents.emit('create', HomeChange.ROOMS);
    return true;
  }
  async function move(to: number) {
    // Also those without power: they would stay behind unnoticed.
    const net = currentNet();
    const members = net ? storedUnits(net).filter(({ group }) => group.includes(groupId)) : [];
    const failed = await changeMemberships(members, () => ({ set: [...groupsOfRoom(to), groupId] }));
    tellRoomName(to);
    if (failed.length > 0) tellFailed(failed);
    return failed.length === 0;
  }
  return [
    { of: ['name'], write: rename },
    ...when<LampStep>(subject.isLevel, { of: ['transitionTime'], write: fade }),
    ...(roomId === undefined ? [] : [{ of: ['roomId'], write: () => move(roomId) } as const]),
  ];
}

/** Whether the periods of the day follow the clock. */
export const timerStep = ({ row, values }: Pick<Edited, 'row' | 'values'>): LampStep => ({
  of: ['isTimerOn'],
  write: () => tellLamps(row, timerSetting(values.now.isTimerOn), values.missed),
});

/** What turns the device that was read into the one that was chosen. What is unknown is never written. */
export function stepsToSave(edited: Edited): LampStep[] {
  const { row, values, isOrvine } = edited;
  const timer = timerStep(edited);
  // A lamp is told also what it has: that sets its clock. For a group one member has answered, and others may differ
  if (!row.isGroup && !('isTimerOn' in values.asChosen)) timer.of = [];
  const timers = when(isOrvine && values.now.isTimerOn !== undefined, timer);
  if (!row.isGroup) return [...timers, ...unitSteps(edited)];
  // The name needs none of the lamps, which may all hang at one wall switch
  const [name, ...others] = groupSteps(edited);
  return [name, ...timers, ...others];
}
