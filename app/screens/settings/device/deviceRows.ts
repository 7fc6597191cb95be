/*
 * Turns the present state of the settings screen into a list of cards. Each builder takes the
 * screen, tests the kind of device and the edition, and gives an empty card where it has nothing
 * to show, so the final list has the same order for each device. Rows show `values.now`, or the
 * live subject from the device list. What a row changes goes one of two ways: switches and levels
 * of the lamp act at once, while names, rooms and the like go into `values.choose` or the state
 * and wait for Save.
 */
import { constant } from '../../../core/constant';
import { isJaFyrdal } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import { percentText, UNKNOWN } from '../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { unitsText } from '../../../core/unitsText';
import { dimRow, switchRow as switchLamps } from '../../../devices/rowControl';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { NO_ROOM, WHOLE_HOME } from '../../common/rooms/roomList';
import {
  card,
  linkRow,
  type SettingCard,
  type SettingRow,
  switchRow,
  valueRow,
} from '../../common/settings/settingRows';
import { roomName } from '../../common/writes/storedUnit';
import type { DeviceSetting } from './DeviceSetting';
import { dimmingCard, driverCard, powerCard } from './lampRows';
import { sensorCard } from './sensorRows';

const CHANNELS = ['channel1', 'channel2', 'channel3', 'channel4'] as const;

/** For `ChooseDevice`. */
const EVERY_UNIT = -1;

/** Only the themes that are built in know energy stores and the channels of plant lights. */
const isOwnKind = ({ params, product }: DeviceSetting, isKind: typeof is.isTelvorad) =>
  constant.IS_THEME_IMAGE_LOCAL && !params.isUpdateGroup && isKind(...product);

/**
 * The orvine edition shows its timer here in place of the plain switch. Outside the built-in
 * themes a flip of that timer is only chosen, and nothing is sent until Save.
 */
function switchCard(screen: DeviceSetting) {
  const { params, values, state, row, isOrvine } = screen;
  // Anything that isn't a lamp gets no switch, and neither does an energy store, which has its
  // battery card instead.
  if (params.updateApperanceType !== constant.LIGHT_TYPE || isOwnKind(screen, is.isTelvorad)) return card([]);
  const switchLamp = (on: boolean) => switchLamps(row, on);
  const setTimer = (isTimerOn: boolean) => values.choose({ isTimerOn });
  return card([
    isOrvine
      ? switchRow('robot_timer', values.now.isTimerOn, constant.IS_THEME_IMAGE_LOCAL ? switchLamp : setTimer)
      : switchRow('on_off', state.subject.isOn, switchLamp),
  ]);
}

/**
 * Only a plant light with two or more levels gets sliders, since a single channel has nothing to
 * set apart. With three levels the rows are channel1 to channel3; more than four levels still give
 * four rows.
 */
function channelCard(screen: DeviceSetting) {
  const { levels } = screen.state.subject;
  if (!isOwnKind(screen, is.isVarpPlant) || levels.length < 2) return card([]);
  const rows = CHANNELS.slice(0, levels.length).map(
    (label, index): SettingRow => ({
      kind: 'level',
      label,
      percent: levels[index],
      // The slider's place in the list is the unit's index, so it replaces the index of
      // `screen.row`. The level goes straight to the lamp and isn't part of Save.
      set: (percent, isFinal) => dimRow({ ...screen.row, index }, percent, isFinal),
    }),
  );
  return card(rows, 'passageway_setting');
}

/**
 * A typed room comes first, as it does at Save, then the stored name of the chosen room. Without
 * either, or with an empty name, the text for no room shows.
 */
const chosenRoomName = ({ state, values: { now } }: DeviceSetting) =>
  state.updateRoomName || (now.roomId && roomName(now.roomId)) || I18n.t('room0');

function placeCard(screen: DeviceSetting) {
  const { params, state, values, navigation, isOrvine } = screen;
  // Moving is offered when the screen was opened from one of these two tags, or for something that
  // has no room yet. Elsewhere the room is shown without a way to change it, and the row for a new
  // room is left out.
  const isChangeRoom = params.tag === 'Page2' || params.tag === 'Page3' || params.roomId === NO_ROOM;
  const canMove = isChangeRoom && !(params.isUpdateGroup && constant.THEME_UID === constant.ZELTO_THEME_UID);
  const chooseRoom = () =>
    navigation.navigate('RoomSelect', {
      roomId: values.now.roomId ?? NO_ROOM,
      apperanceType: screen.kind,
      // A typed room would win over the one chosen here, so it has to be cleared along with its
      // fault.
      callback(roomId) {
        values.choose({ roomId });
        screen.setState({ updateRoomName: '', roomFault: undefined });
      },
    });
  return card([
    {
      kind: 'name',
      label: 'name',
      text: values.now.name ?? '',
      fault: state.nameFault,
      // The fault belongs to the text as it was at the last Save. It goes with the first change
      // and is worked out again at the next Save.
      type(name) {
        values.choose({ name });
        screen.setState({ nameFault: undefined });
      },
    },
    valueRow(isOrvine ? 'orvine_location' : 'room', chosenRoomName(screen), canMove ? chooseRoom : undefined),
    canMove && {
      kind: 'name',
      label: isOrvine ? 'orvine_new_location' : 'new_room',
      text: state.updateRoomName,
      fault: state.roomFault,
      // The room chosen before stays in `values`; Save replaces it once the typed room has been
      // made.
      type: updateRoomName => screen.setState({ updateRoomName, roomFault: undefined }),
    },
  ]);
}

function batteryCard(screen: DeviceSetting) {
  if (!isOwnKind(screen, is.isTelvorad)) return card([]);
  // Undefined until a report has come, and again after a report that can't be read. The rows then
  // show the unknown text rather than 0.
  const { battery } = screen.values.now;
  const energy = battery ? `${battery.energy}kWh` : UNKNOWN;
  const status = battery ? I18n.t(battery.isOn ? 'power_status_on' : 'power_status_off') : UNKNOWN;
  return card([
    valueRow('soc', percentText(battery?.soc)),
    valueRow('remaining_power', energy),
    valueRow('power_status', status),
  ]);
}

/** Groups are made within a room. */
function groupRow(screen: DeviceSetting) {
  const { params, state, values, navigation, btAddr, unit } = screen;
  const { key } = navigation;
  const { name = '', roomId = NO_ROOM } = values.now;
  // A room that is only typed doesn't exist before Save, so it counts as none here, even if a real
  // room was chosen earlier.
  const hasNoRoom = !!state.updateRoomName || [NO_ROOM, WHOLE_HOME, constant.LIGHT_GROUP_NUM].includes(roomId);
  if (params.isUpdateGroup) {
    // The room that was read is passed on, not one that is chosen but unsaved, because the members
    // are still in the old one.
    const group = { groupId: Number(params.updateControlId), name, roomId: values.asRead.roomId ?? params.roomId };
    const editMembers = () => navigation.navigate('EditGroup', { ...group, key, callback() {} });
    // The count given by the caller comes first; the units found in the list stand in for it, and
    // are 0 until the first list has come.
    const count = params.updateMemberCount ?? state.subject.units.length;
    return valueRow('fitting', unitsText(count, params.updateApperanceType), editMembers, hasNoRoom);
  }
  // The index is looked up in `params` because `unit` has already turned the mask for all units
  // into UNIT0, and would offer just the first unit for the group.
  const chooseGroup = () =>
    navigation.navigate('ChooseDevice', {
      roomId,
      name: chosenRoomName(screen),
      btAddr,
      unitIndex: params.updateIndex === constant.UNIT_MASK_ALL ? EVERY_UNIT : unit,
      key,
      callback: MeshUtil.getAllDevices,
    });
  return valueRow('groups', I18n.t('groups_other_devices'), chooseGroup, hasNoRoom);
}

function linkCard(screen: DeviceSetting) {
  const { params, state, navigation, btAddr, unit, row, product } = screen;
  const [pid, cid] = product;
  const hidesRhythm = !constant.IS_THEME_IMAGE_LOCAL && isJaFyrdal();
  // The conditions leave `false` in the list where a row doesn't apply. The load settings belong
  // to the whole device, so they are linked from its first unit only.
  return card([
    state.subject.isCtl &&
      !hidesRhythm &&
      linkRow('rhythm', () => {
        MeshUtil.syncTime();
        navigation.navigate('RhythmNew', { controlId: row.controlId, isGroup: row.isGroup, unitIndex: unit });
      }),
    !row.isGroup &&
      is.isMultipleLoads(pid, cid) &&
      unit === constant.UNIT0 &&
      linkRow('load_configuration', () => navigation.navigate('LightLoadSetting', { btAddr })),
    !isOwnKind(screen, is.isTelvorad) && groupRow(screen),
    params.isUpdateGroup && { kind: 'action', label: 'ungroup_accessories', warns: true, press: screen.ungroup },
  ]);
}

/**
 * These settings go by device address, which a group doesn't have, so a group gets an empty card.
 */
function moreCard({ params, navigation, btAddr, product: [pid, cid] }: DeviceSetting) {
  const { version = '', updateApperanceType: apperanceType } = params;
  const device = { btAddr, pid, cid, isLine: 1, version, apperanceType, key: navigation.key };
  const openMore = () => navigation.navigate('SwitchAndSensorMoreSetting', { ...device, tag: 'DeviceSetting' });
  return card([!params.isUpdateGroup && linkRow('more_setting', openMore)]);
}

/** The rows of the screen as they are now. */
export const deviceRows = (screen: DeviceSetting): SettingCard[] => [
  switchCard(screen),
  channelCard(screen),
  placeCard(screen),
  batteryCard(screen),
  dimmingCard(screen),
  driverCard(screen),
  powerCard(screen, isOwnKind(screen, is.isTelvorad)),
  linkCard(screen),
  sensorCard(screen),
  moreCard(screen),
];
