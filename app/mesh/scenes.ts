import { BleUtil } from '../core/BleUtil';
import { constant } from '../core/constant';
import { DeviceFunctionByPidCidUtil } from '../core/DeviceFunctionByPidCidUtil';
import { currentNet } from '../core/homes';
import type { NetEntry, SceneItem } from '../core/homeTypes';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, MeshEvents } from '../platform/mesh/contract';
import { toDevice, toGroup, toNetwork } from './delivery';
import { type ControlId, getvAddr } from './lookups';
import { ProfileConstant } from './profileConstant';
import { sourceAddress } from './source';
import { sendBrand } from './vendor';

const { ACK_TYPE_NONE, ACK_TYPE_REMOTE, BROADCAST_ADDR, UNIT_MASK_ALL, TRANSITION_TIME, DELAY } = constant;

/** Some scenes are stored with their id as text. */
type SceneId = number | string;

/** Recalls a scene. "All on" and "all off" aren't scenes of the mesh: they switch room 0. */
export const scene = (sceneId: SceneId) =>
  toNetwork(() =>
    ZiRuzUdi.sceneRecall(BROADCAST_ADDR, UNIT_MASK_ALL, Number(sceneId), TRANSITION_TIME, DELAY, ACK_TYPE_NONE),
  );

/** Deletes a scene in every device. */
export const deleteScene = (sceneId: SceneId) =>
  toNetwork(() => ZiRuzUdi.sceneDel(BROADCAST_ADDR, UNIT_MASK_ALL, Number(sceneId), ACK_TYPE_NONE));

export const deleteSceneGroup = (group: ControlId, sceneId: SceneId) =>
  toGroup(group, id => ZiRuzUdi.sceneDelGroup(id, Number(sceneId)));

export const deleteDeviceScene = (btAddr: AddressText, sceneId: SceneId, unit: number) =>
  toDevice(btAddr, address => ZiRuzUdi.sceneDel(address, unit, Number(sceneId), ACK_TYPE_REMOTE));

/** Scenes are delayed in steps of 100 ms. */
const steps = (ms: number) => (ms > 1 ? Math.trunc(ms / 100) : ms);

/** Has the units of a group store their present state as a scene; both times in ms. */
export const addSceneGroup = (group: ControlId, sceneId: SceneId, transition: number, delay: number) =>
  toGroup(group, id => ZiRuzUdi.sceneAddGroup(id, Number(sceneId), transition, steps(delay)));

/** Has a unit store its present state as a scene; a motorised light head stores that of its motors too. */
export const addScene = (btAddr: AddressText, unit: number, sceneId: SceneId, transition: number, delay: number) =>
  toDevice(
    btAddr,
    address => {
      const units = constant.THEME_UID === constant.ROBOT_THEME_UID ? UNIT_MASK_ALL : unit;
      ZiRuzUdi.sceneAdd(address, units, Number(sceneId), transition, steps(delay), ACK_TYPE_REMOTE);
    },
    getvAddr,
  );

/** Asks a sensor which scene it recalls. */
export const getLinkScene = (btAddr: AddressText) => sendBrand(btAddr, [constant.SENSOR_MODE_GET]);

// Units don't report what a scene made of them. The home knows, and the mesh module is told, unit by unit.

type Look = Required<Pick<SceneItem, 'isHsl' | 'isCtl' | 'isLevel' | 'level' | 'temperature' | 'hue' | 'deltaUv'>> & {
  on: number;
};
type Member = { btAddr: AddressText; index: number; look: Look };

const lookOf = (item: SceneItem): Look => ({
  isHsl: item.isHsl === true,
  isCtl: item.isCtl === true,
  isLevel: item.isLevel === true,
  level: BleUtil.percent2Level(item.level ?? 0),
  temperature: item.temperature ?? 0,
  hue: item.hue ?? -1,
  deltaUv: item.deltaUv ?? 0,
  on: item.onOff ? 1 : 0,
});

const keyOf = (btAddr: AddressText, index: number) => `${btAddr}/${index}`;

function unitsOf(net: NetEntry, item: SceneItem): Member[] {
  const look = lookOf(item);
  if (!item.isGroup) return [{ btAddr: String(item.controlId), index: item.index, look }];

  const units = net.devices.filter(({ group }) => group.includes(Number(item.controlId)));
  const can = (ability: (pid: number, cid: number) => boolean) => units.some(({ pid, cid }) => ability(pid, cid));
  const { isHsl, isTemp, isLevel } = DeviceFunctionByPidCidUtil;
  // A group can do what any of its lamps can.
  look.isHsl ||= can(isHsl);
  look.isCtl ||= can(isTemp);
  look.isLevel ||= can(isLevel);
  return units.map(({ btAddr, index }) => ({ btAddr, index, look }));
}

/** The units that belong to a scene, each once, with what the scene makes of it. */
function membersOf(sceneId: number): Map<string, Member> {
  const net = currentNet();
  const items = net?.scene.find(entry => Number(entry.sceneId) === sceneId)?.item;
  const members = net && items ? items.flatMap(item => unitsOf(net, item)) : [];
  return new Map(members.map(member => [keyOf(member.btAddr, member.index), member]));
}

function show({ btAddr, index, look }: Member) {
  const { isHsl, isCtl, isLevel, level, temperature, hue, deltaUv, on } = look;
  if (isHsl && hue > -1) ZiRuzUdi.setDeviceHsl(btAddr, index, level, hue, -1);
  else if (isHsl || isCtl) ZiRuzUdi.setDeviceCtl(btAddr, index, level, temperature, deltaUv);
  else if (isLevel) ZiRuzUdi.setDeviceLevel(btAddr, index, level);
  else ZiRuzUdi.setDeviceOnOff(btAddr, index, on);
}

let isAsking = false;

/** A recalled scene is reported unit by unit: its members are looked up once for many reports. */
let recalled: { sceneId: number; members: Map<string, Member> } | undefined;

/** One question about the state of all units follows them. */
function askForStatus() {
  if (isAsking) return;
  isAsking = true;
  setTimeout(() => {
    isAsking = false;
    recalled = undefined;
    ZiRuzUdi.allDevicesStatus();
  }, 200);
}

/** A unit has taken a scene; a report without an address speaks for all of them. */
export function updateStatusByScene(report: MeshEvents['onSceneRecallStatus']) {
  const sceneId = report.sceneId & 0xff;
  if (recalled?.sceneId !== sceneId) recalled = { sceneId, members: membersOf(sceneId) };
  const { members } = recalled;
  const hasSender = report.addr?.length > 0;
  const senders = hasSender ? [members.get(keyOf(sourceAddress(report), report.unitIndex))] : members.values();
  for (const member of senders) {
    if (!member) continue;
    show(member);
    ZiRuzUdi.setDeviceSceneToggle(member.btAddr, member.index, sceneId);
  }
  askForStatus();
}

/** A panel toggled a scene: units that show it go out, the others take it. */
export function updateStatusBySceneToggle(sceneId: number) {
  for (const member of membersOf(sceneId).values()) {
    const { btAddr, index } = member;
    const isShown = ZiRuzUdi.getDeviceSceneToggle(btAddr, index) === String(sceneId);
    if (isShown) ZiRuzUdi.setDeviceOnOff(btAddr, index, 0);
    else show(member);
    ZiRuzUdi.setDeviceSceneToggle(btAddr, index, isShown ? ProfileConstant.SCENE_TOGGLE_INIT : sceneId);
  }
  askForStatus();
}

/** A panel ended a scene. */
export function updateStatusBySceneOff(sceneId: number) {
  for (const { btAddr, index } of membersOf(sceneId).values()) ZiRuzUdi.setDeviceOnOff(btAddr, index, 0);
  askForStatus();
}
