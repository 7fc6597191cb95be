import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { toDevice, toGroup, toNetwork } from './delivery';
import { int } from './sending';
import { type ControlId, getvAddr } from './units/lookups';

const { ACK_TYPE_NONE, ACK_TYPE_REMOTE, BROADCAST_ADDR, UNIT_MASK_ALL, TRANSITION_TIME, DELAY } = constant;

/** Some scenes are stored with their id as text. */
type SceneId = number | string;

/** Hands a command the id as a number; without one there is nothing to do. */
function withScene(sceneId: SceneId, command: (id: number) => void) {
  const id = int(sceneId);
  if (!Number.isNaN(id)) toNetwork(() => command(id));
}

/** Recalls a scene. "All on" and "all off" aren't scenes of the mesh: they switch room 0. */
export const scene = (sceneId: SceneId) =>
  withScene(sceneId, id =>
    ZiRuzUdi.sceneRecall(BROADCAST_ADDR, UNIT_MASK_ALL, id, TRANSITION_TIME, DELAY, ACK_TYPE_NONE),
  );

/** Deletes a scene in every device. */
export const deleteScene = (sceneId: SceneId) =>
  withScene(sceneId, id => ZiRuzUdi.sceneDel(BROADCAST_ADDR, UNIT_MASK_ALL, id, ACK_TYPE_NONE));

export const deleteSceneGroup = (group: ControlId, sceneId: SceneId) =>
  withScene(sceneId, id => toGroup(group, groupId => ZiRuzUdi.sceneDelGroup(groupId, id)));

export const deleteDeviceScene = (btAddr: AddressText, sceneId: SceneId, unit: number) =>
  withScene(sceneId, id => toDevice(btAddr, address => ZiRuzUdi.sceneDel(address, int(unit), id, ACK_TYPE_REMOTE)));

/** Scenes are delayed in steps of 100 ms. */
export const delaySteps = (ms: number) => int(ms > 1 ? Math.trunc(ms / 100) : ms);

/** Has the units of a group store their present state as a scene; both times in ms. */
export const addSceneGroup = (group: ControlId, sceneId: SceneId, transition: number, delay: number) =>
  withScene(sceneId, id =>
    toGroup(group, groupId => ZiRuzUdi.sceneAddGroup(groupId, id, int(transition), delaySteps(delay))),
  );

/** Has a unit store its present state as a scene; a motorised light head stores that of its motors too. */
export function addScene(btAddr: AddressText, unit: number, sceneId: SceneId, transition: number, delay: number) {
  const units = constant.THEME_UID === constant.ROBOT_THEME_UID ? UNIT_MASK_ALL : int(unit);
  withScene(sceneId, id =>
    toDevice(
      btAddr,
      address => ZiRuzUdi.sceneAdd(address, units, id, int(transition), delaySteps(delay), ACK_TYPE_REMOTE),
      getvAddr,
    ),
  );
}
