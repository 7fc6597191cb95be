import { ServerUtil } from '../../cloud/ServerUtil';
import { constant } from '../../core/constant';
import { isOrvine } from '../../core/constant/modes';
import type { ControlRow } from '../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { LampParams } from '../../core/screen/routeTypes';
import type { Navigation } from '../../core/screen/Screen';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { areDevicesKnown, isInMesh, isReachable } from './guards';
import type { Room } from './rooms/roomList';

const is = DeviceFunctionByPidCidUtil;

type Router = 'Page2' | 'RoomDevice';

/** The list is built anew whenever its tab comes to the top: nobody has to call back. */
const callback = () => {};

/** The room that a lamp is in stands behind its name. */
export const shownName = ({ name, groupName }: Pick<ControlRow, 'name' | 'groupName'>) =>
  groupName ? `${name}(${groupName})` : name;

export function openRoom(navigation: Navigation, { roomId, name }: Room, apperanceType: 'light' | 'curtain') {
  if (!isInMesh() || !areDevicesKnown() || !ServerUtil.isConnectNetwork()) return;
  navigation.navigate('RoomDevice', { roomId, name, apperanceType });
}

/** On the lights tab of one theme a controller has a day plan; its name and room are set from the list of its room. */
export function openPanel(navigation: Navigation, row: ControlRow, router: Router) {
  if (!isInMesh() || !areDevicesKnown() || !ServerUtil.isConnectNetwork()) return;
  const { name, appId = 0, isLine = 0, version = '', pid = 0, cid = 0 } = row;
  const device = { btAddr: String(row.controlId), name, pid, cid, callback };
  const isController = is.getSwitchButtons(pid, cid) === 4 && is.getSwitchLayout(pid, cid) === is.SWITCH4_LAYOUT1;
  if (router === 'Page2' && isOrvine() && isController) navigation.navigate('OrvineTimer', device);
  else if (MeshPrivateUtil.isSupportStorage()) {
    navigation.navigate('SwitchSetting', { ...device, appId, isLine, version });
  }
}

export function openSensor(navigation: Navigation, row: ControlRow, roomId: number) {
  if (!areDevicesKnown() || !MeshPrivateUtil.isSupportStorage() || !ServerUtil.isConnectNetwork()) return;
  const { controlId, index: unitIndex, name, isLine, version } = row;
  navigation.navigate('EditSensor', { btAddr: String(controlId), unitIndex, name, isLine, roomId, version, callback });
}

export const hasColours = ({ isHsl, isCtl, pid, cid }: ControlRow) =>
  isHsl || isCtl || is.isLocation(pid, cid) || is.isVarpPlant(pid, cid);

/** The screen for the colours of this kind of lamp. */
function colourRoute(router: Router, pid?: number, cid?: number) {
  if (is.isLocation(pid, cid)) return 'ChaseSetting';
  if (constant.THEME_UID === constant.ROBOT_THEME_UID) return 'RobotColorControl';
  // In the list of a room each unit of a desk lamp has a row of its own.
  return router === 'Page2' && is.isUmbrixVovirod159(pid, cid) ? 'VovirodColorControl' : 'ColorControl';
}

/** Opens the colours of a lamp or a group. On the lights tab a plant light has settings in their place. */
export function openColours(navigation: Navigation, row: ControlRow, roomId: number, router: Router) {
  const { controlId, index: unitIndex, isGroup, isHsl, isCtl, pid, cid } = row;
  // What follows the sun by itself can be looked at from afar.
  if (!(router === 'RoomDevice' && is.isLocation(pid, cid)) && !isReachable(row)) return;
  const name = shownName(row);
  if (router === 'Page2' && is.isVarpPlant(pid, cid)) {
    navigation.navigate('DeviceSetting', {
      updateControlId: controlId,
      updateIndex: unitIndex,
      updateName: row.name,
      isUpdateGroup: isGroup,
      updateMemberCount: row.memberCount,
      updateApperanceType: constant.LIGHT_TYPE,
      version: row.version,
      roomId,
      tag: router,
      callback,
    });
    return;
  }
  const lamp: LampParams = { controlId, unitIndex, isGroup, name, router, isHsl, isCtl, item: row };
  navigation.navigate(colourRoute(router, pid, cid), lamp);
}

/** Opens the colours of all lamps of a room together. */
export function openRoomColours(navigation: Navigation, room: Room, isHsl: boolean, router: Router) {
  const lamps = { controlId: room.roomId, unitIndex: 0, isGroup: true, name: room.name, router, isHsl };
  navigation.navigate(colourRoute(router), lamps);
}

/** Opens what turns the blades of a curtain. */
export function openBlades(navigation: Navigation, row: ControlRow, tag: 'Page3' | 'RoomDevice') {
  if (isReachable(row)) navigation.navigate('CurtainControl', { item: row, tag, callback });
}
