import { BleUtil } from '../core/ble/BleUtil';
import { currentNet } from '../core/home/homes';
import type { NetEntry, SceneItem } from '../core/home/homeTypes';
import { unitKey } from '../core/home/unitKey';
import { DeviceFunctionByPidCidUtil } from '../core/products/DeviceFunctionByPidCidUtil';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText, MeshEvents } from '../platform/mesh/contract';
import { ProfileConstant } from './vendor/profileConstant';
import { sourceAddress } from './vendor/source';

/** Units don't report what a scene made of them. The home knows, and the mesh module is told, unit by unit. */

type Look = Required<Pick<SceneItem, 'isHsl' | 'isCtl' | 'isLevel' | 'level' | 'temperature' | 'hue' | 'deltaUv'>> & {
  on: number;
};
type Member = { controlId: AddressText; index: number; look: Look };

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

function unitsOf(net: NetEntry, item: SceneItem): Member[] {
  const look = lookOf(item);
  if (!item.isGroup) return [{ controlId: String(item.controlId), index: item.index, look }];

  const units = net.devices.filter(({ group }) => group.includes(Number(item.controlId)));
  const can = (ability: (pid: number, cid: number) => boolean) => units.some(({ pid, cid }) => ability(pid, cid));
  const { isHsl, isTemp, isLevel } = DeviceFunctionByPidCidUtil;
  // A group can do what any of its lamps can.
  look.isHsl ||= can(isHsl);
  look.isCtl ||= can(isTemp);
  look.isLevel ||= can(isLevel);
  return units.map(({ btAddr: controlId, index }) => ({ controlId, index, look }));
}

/** The units that belong to a scene, each once, with what the scene makes of it. */
function membersOf(sceneId: number): Map<string, Member> {
  const net = currentNet();
  const items = net?.scene.find(entry => Number(entry.sceneId) === sceneId)?.item;
  const members = net && items ? items.flatMap(item => unitsOf(net, item)) : [];
  return new Map(members.map(member => [unitKey(member), member]));
}

function show({ controlId, index, look }: Member) {
  const { isHsl, isCtl, isLevel, level, temperature, hue, deltaUv, on } = look;
  if (isHsl && hue > -1) ZiRuzUdi.setDeviceHsl(controlId, index, level, hue, -1);
  else if (isHsl || isCtl) ZiRuzUdi.setDeviceCtl(controlId, index, level, temperature, deltaUv);
  else if (isLevel) ZiRuzUdi.setDeviceLevel(controlId, index, level);
  else ZiRuzUdi.setDeviceOnOff(controlId, index, on);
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
  const sender = () => members.get(unitKey({ controlId: sourceAddress(report), index: report.unitIndex }));
  const senders = report.addr?.length > 0 ? [sender()] : members.values();
  for (const member of senders) {
    if (!member) continue;
    show(member);
    ZiRuzUdi.setDeviceSceneToggle(member.controlId, member.index, sceneId);
  }
  askForStatus();
}

/** A panel toggled a scene: units that show it go out, the others take it. */
export function updateStatusBySceneToggle(sceneId: number) {
  for (const member of membersOf(sceneId).values()) {
    const { controlId, index } = member;
    const isShown = ZiRuzUdi.getDeviceSceneToggle(controlId, index) === String(sceneId);
    if (isShown) ZiRuzUdi.setDeviceOnOff(controlId, index, 0);
    else show(member);
    ZiRuzUdi.setDeviceSceneToggle(controlId, index, isShown ? ProfileConstant.SCENE_TOGGLE_INIT : sceneId);
  }
  askForStatus();
}

/** A panel ended a scene. */
export function updateStatusBySceneOff(sceneId: number) {
  for (const { controlId, index } of membersOf(sceneId).values()) ZiRuzUdi.setDeviceOnOff(controlId, index, 0);
  askForStatus();
}
