import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { DeviceEntry, SceneItem } from '../../../core/home/homeTypes';
import { deviceWrite, verdictOf, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { astroTexts } from '../../../mesh/rhythm/astro';
import { findUnit } from '../../../mesh/units/lookups';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import type { AddressText } from '../../../platform/mesh/contract';
import { storedHomePosition, sunTimesAt } from '../../common/homePosition';
import { sceneStoredWrite } from '../../common/scenes/sceneStoredWrite';
import { stepsWrite } from '../../common/sensing/lampSensorWrites';
import { conditionsOf, storedLight } from '../../common/sensing/sensorCodec';
import { controlTargetWrite, ruleWrite } from '../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';
import { fadeWrite, rangeWrite } from '../../common/settings/lampWrites';
import { groupsWrite } from '../../common/writes/membership';
import { deviceNameWrite, panelGroupsWrite, unitNameWrite } from '../../common/writes/names';
import type { SensorLink } from './moveInHome';

const sunTimes = () => sunTimesAt(storedHomePosition());
const isDone = ({ status }: { status: number }) => verdictOf(status);

function lightWrites(btAddr: AddressText, unit: DeviceEntry): Write[] {
  const { index, minBrightness: min = 0, maxBrightness: max = 100, transitionTime, rhythmData } = unit;
  const light = [
    rangeWrite(btAddr, index, { min, max }),
    fadeWrite(btAddr, index, transitionTime ?? constant.SAVE_TRANSITION_TIME),
  ];
  // Only lamps that dim answer these
  const { apperanceType, isLevel } = findUnit(btAddr, index) ?? {};
  if (apperanceType !== constant.LIGHT_TYPE || !isLevel) return light.map(({ send }) => ({ send }));
  if (!unit.isRhythmOpen || !rhythmData) return light;
  const follow = () => MeshUtil.rhythmSet(btAddr, index, 1, ...sunTimes());
  const setPoints = () => MeshUtil.astroRegSet(btAddr, index, astroTexts(rhythmData));
  return [
    ...light,
    deviceWrite(btAddr, follow, 'onDynamicStatus', isDone),
    deviceWrite(btAddr, setPoints, 'onAstroRegStatus', isDone),
  ];
}

/** Gives a device the names, rooms, groups and light of these units. */
export function unitWrites(btAddr: AddressText, units: readonly DeviceEntry[]): Write[] {
  const isPanel = ({ apperanceType }: DeviceEntry) => apperanceType === constant.SWITCH_TYPE;
  const { name } = units.find(isPanel) ?? units[0];
  const own = units.flatMap(unit => {
    const { index, group } = unit;
    if (hasStoredGroups(unit)) return isPanel(unit) ? [panelGroupsWrite(btAddr, index, group)] : [];
    return [
      ...(units.length > 1 ? [unitNameWrite(btAddr, index, unit.name)] : []),
      groupsWrite(btAddr, index, { set: group }),
      ...lightWrites(btAddr, unit),
    ];
  });
  return [deviceNameWrite(btAddr, name), ...own];
}

/** Has a device take the light of a scene once, and keep it. */
export function sceneWrite(btAddr: AddressText, { sceneId, member }: { sceneId: number; member: SceneItem }) {
  const { index, isHsl, isCtl, isLevel, onOff = false, level = 0, hue = -1, temperature = 0 } = member;
  return sceneStoredWrite(btAddr, index, () => {
    if (isHsl && hue !== -1) MeshUtil.hSL(btAddr, index, level, hue, -1, 1);
    else if (isHsl || isCtl) MeshUtil.temperature(btAddr, index, level, BleUtil.zqLevel2Percent(temperature), 1);
    else if (isLevel) MeshUtil.level(btAddr, index, level, 1);
    else MeshUtil.onOff(btAddr, index, onOff);
    MeshUtil.addScene(btAddr, index, sceneId, member.transitionTime ?? 0, member.delayTime ?? 0);
  });
}

/** Has a device do what it is to do for a sensor that drives it. */
export function followWrites(btAddr: AddressText, { sensor, control, unit }: SensorLink): Write[] {
  const lamp = { controlId: btAddr, index: unit, isGroup: false };
  const conditions = conditionsOf(control);
  const { offTime: step1Time, interval: offDuration } = conditions;
  return [
    stepsWrite(lamp, { ...storedLight(control), step1Time, offDuration }),
    ruleWrite(lamp, { btAddr: sensor.btAddr, unitIndex: sensor.index }, conditions),
    { send: () => unitOrGroup(lamp).setSunTimes(sunTimes()) },
  ];
}

/** Has a sensor wake a device. One with a configuration has its targets in there. */
export function wakeWrites(btAddr: AddressText, { sensor, control, unit }: SensorLink): Write[] {
  const groups = { send: () => MeshUtil.setZeltoGroup(sensor.btAddr, control.groups ?? []) };
  if (control.isGroup || control.apperanceType) return [groups];
  const lamp = { controlId: btAddr, index: unit, isGroup: false };
  return [groups, controlTargetWrite({ btAddr: sensor.btAddr, unitIndex: sensor.index }, [lamp])];
}
