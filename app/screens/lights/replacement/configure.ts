import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import type { DeviceEntry, SceneItem } from '../../../core/home/homeTypes';
import { confirm } from '../../../devices/confirmed';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { astroTexts } from '../../../mesh/rhythm/astro';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import type { AddressText } from '../../../platform/mesh/contract';
import { storedHomePosition, sunTimesAt } from '../../common/homePosition';
import { controlTarget } from '../../common/sensing/sensorCodec';
import { followSensor } from '../../common/sensing/unitOrGroup';
import { groupsWrite } from '../../common/writes/membership';
import type { SensorLink } from './moveInHome';

const sunTimes = () => sunTimesAt(storedHomePosition());

/** Gives a device the names, rooms, groups and light of these units. False when it can't be reached. */
export async function configureUnits(btAddr: AddressText, units: readonly DeviceEntry[]): Promise<boolean> {
  const isPanel = ({ apperanceType }: DeviceEntry) => apperanceType === constant.SWITCH_TYPE;
  const named = units.find(isPanel) ?? units[0];
  if (named) MeshUtil.updateDeviceName(btAddr, named.name);
  for (const unit of units) {
    const { index, name, group, minBrightness = 0, maxBrightness = 100, transitionTime } = unit;
    if (hasStoredGroups(unit)) {
      if (isPanel(unit)) StorageUtil.updateSwitchGroups(btAddr, index, group);
      continue;
    }
    if (units.length > 1) StorageUtil.updateDeviceUnitName(btAddr, index, name);
    if (!(await confirm(groupsWrite(btAddr, index, { set: group })))) return false;
    MeshUtil.lightnessRangeSet(btAddr, index, minBrightness, maxBrightness, 0, 0, 0, 0);
    MeshUtil.lightnessTimeSet(btAddr, index, transitionTime ?? constant.SAVE_TRANSITION_TIME);
    if (!unit.isRhythmOpen || !unit.rhythmData) continue;
    MeshUtil.rhythmSet(btAddr, index, 1, ...sunTimes());
    MeshUtil.astroRegSet(btAddr, index, astroTexts(unit.rhythmData));
  }
  return true;
}

/** Has it take each light once and keep it as the scene. */
export function configureScenes(btAddr: AddressText, scenes: readonly { sceneId: number; member: SceneItem }[]) {
  for (const { sceneId, member } of scenes) {
    const { index, isHsl, isCtl, isLevel, onOff = false, level = 0, hue = -1, temperature = 0 } = member;
    if (isHsl && hue !== -1) MeshUtil.hSL(btAddr, index, level, hue, -1, 1);
    else if (isHsl || isCtl) MeshUtil.temperature(btAddr, index, level, BleUtil.zqLevel2Percent(temperature), 1);
    else if (isLevel) MeshUtil.level(btAddr, index, level, 1);
    else MeshUtil.onOff(btAddr, index, onOff);
    MeshUtil.addScene(btAddr, index, sceneId, member.transitionTime ?? 0, member.delayTime ?? 0);
  }
  if (scenes.length > 0) StorageUtil.setSceneVersion(btAddr);
}

/** Links a device with the sensors that drive it. */
export function configureSensors(btAddr: AddressText, links: readonly SensorLink[]) {
  for (const { sensor, control, unit } of links) {
    const lamp = { controlId: btAddr, index: unit, isGroup: false };
    followSensor(lamp, { btAddr: sensor.btAddr, unitIndex: sensor.index }, control, sunTimes());
    MeshUtil.setZeltoGroup(sensor.btAddr, control.groups ?? []);
    // A sensor with a configuration has its targets in there.
    if (control.isGroup || control.apperanceType) continue;
    MeshUtil.sensorControlSet(sensor.btAddr, sensor.index, ...controlTarget([lamp]));
  }
}
