import { constant } from '../core/constant';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { toDevice, toGroup, toNetwork } from './delivery';
import { type ControlId, getvAddr } from './units/lookups';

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
