import { appEvents } from '../../../core/events';
import type { ButtonTarget, ControlRow, SensorLink } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { Life } from '../../../core/Life';
import { UNKNOWN } from '../../../core/numberTexts';
import { SensorUtil } from '../../../devices/SensorUtil';
import { SensorModeConstant } from '../../../devices/sensorLink';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText, MeshEvents, VendorReply } from '../../../platform/mesh/contract';
import { rowFinder } from '../../common/live/liveRows';
import { hearDevice } from '../../common/reading/hearDevice';
import { readControlTarget } from '../../common/sensing/sensorCodec';
import { isSceneTarget, sceneTarget } from '../choosing/sceneTarget';

export const { SENSOR_MODE_EXIT: PRESENCE, SENSOR_MODE_NO_ONE: UNMANNED } = SensorModeConstant;

const unlinked: SensorLink = { mode: PRESENCE, targets: [], offTime: 0 };

export const modeLook = (mode: number) =>
  mode === UNMANNED
    ? ({ label: 'unmanned_mode', picture: 'GXY_ICON_WRMS' } as const)
    : ({ label: 'mode_of_existence', picture: 'GXY_ICON_CZMS' } as const);

/** The last one first. */
export const targetNames = (targets?: readonly ControlRow[]) =>
  targets
    ?.flatMap(({ name }) => name || [])
    .reverse()
    .join(' , ') ?? UNKNOWN;

export const sceneEntry = (sceneId: number) => currentNet()?.scene.find(scene => Number(scene.sceneId) === sceneId);

/** One that the home doesn't know goes by its number. */
export const linkedScene = (sceneId: number) => sceneTarget(sceneId, sceneEntry(sceneId)?.name ?? String(sceneId));

/** Targets as rows of the home, each with the values that it came with. What the home doesn't know is left out. */
export function namedTargets(targets: readonly ButtonTarget[]): ControlRow[] {
  const last = targets.at(-1);
  if (last && isSceneTarget(last)) return [linkedScene(Number(last.controlId))];
  const net = currentNet();
  const find = net && rowFinder(net);
  return targets.flatMap(target => {
    const row = isSceneTarget(target) ? undefined : find?.(target);
    if (!row) return [];
    const { controlId, index, isGroup, apperanceType, ...values } = target;
    return { ...row, ...values, name: row.name, group: row.isGroup ? [0, row.controlId] : row.group };
  });
}

function afterSetting(reply: VendorReply, known = unlinked): SensorLink {
  const { controlData, mode } = SensorUtil.initSensorSetting(reply);
  const last = controlData.at(-1);
  return last ? { mode, targets: namedTargets(controlData), offTime: last.step1Time } : known;
}

/** A control target may be left over from before the sensor had a link setting, so it counts only without one. */
function afterControlTarget(answer: MeshEvents['onClientControlTargetStatus'], known?: SensorLink) {
  if (known?.targets.length && !known.isControlTarget) return known;
  const targets = namedTargets(readControlTarget(answer) ?? []);
  return targets.length > 0 ? { mode: PRESENCE, targets, isControlTarget: true } : known;
}

type Follower = {
  known(): SensorLink | undefined;
  take(link: SensorLink): void;
  /** Told of every answer, also of one that changes nothing. */
  answered?(): void;
};

/** Hears what a sensor drives. It keeps that as a link setting, or in the older way as a control target. */
export function hearLink(life: Pick<Life, 'listen'>, btAddr: AddressText, { known, take, answered }: Follower) {
  const heard = (link?: SensorLink) => {
    answered?.();
    if (link && link !== known()) take(link);
  };
  hearDevice(life, btAddr, appEvents, { get_sensor_setting: reply => heard(afterSetting(reply, known())) });
  hearDevice(life, btAddr, meshEvents, {
    onClientControlTargetStatus: answer => {
      heard(afterControlTarget(answer, known()));
      MeshUtil.getLinkScene(btAddr);
    },
  });
}
