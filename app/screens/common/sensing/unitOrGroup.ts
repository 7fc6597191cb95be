import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ON_MOTION, setMotionSteps } from '../../../mesh/settings/motionSteps';
import type { SunTimes } from '../../../platform/mesh/contract';
import { ruleType, windowOf } from '../period/period';
import type { Driven, Rule, SensorUnit, Steps } from './sensorCodec';

/** What lamps are asked and told about sensors. Each message has one form for a unit and one for a group or room. */
export function unitOrGroup({ controlId, index, isGroup }: Driven) {
  const send = <Rest extends unknown[]>(
    toUnit: (btAddr: string, unit: number, ...rest: Rest) => void,
    toGroup: (group: string | number, ...rest: Rest) => void,
    ...rest: Rest
  ) => (isGroup ? toGroup(controlId, ...rest) : toUnit(String(controlId), index, ...rest));

  return {
    /** Every member of a group answers. */
    askSteps: () => send(MeshUtil.getSensorTimeAndLevelSetting, MeshUtil.getSensorGroupTimeAndLevelSetting),

    setSteps: (steps: Steps) => setMotionSteps({ controlId, index, isGroup }, { ...ON_MOTION, ...steps }),

    /** It stands beside a rule with another kind of period: delete that one first. */
    addRule: ({ btAddr, unitIndex }: SensorUnit, { period, luxLimit }: Rule) =>
      send(
        MeshUtil.sensorMotionActiveLimitAdd,
        MeshUtil.sensorMotionActiveLimitGroupAdd,
        ruleType(unitIndex, period),
        luxLimit,
        btAddr,
        ...windowOf(period),
      ),

    /** Takes the rule as it was read. */
    deleteRule: ({ btAddr, unitIndex }: SensorUnit, { period }: Pick<Rule, 'period'>) =>
      send(
        MeshUtil.sensorMotionActiveLimitDel,
        MeshUtil.sensorMotionActiveLimitGroupDel,
        btAddr,
        ruleType(unitIndex, period),
      ),

    /** What day and night are for the rules. */
    setSunTimes: (times: SunTimes) =>
      send(MeshUtil.sensorMotionActiveLimitTime, MeshUtil.sensorMotionActiveLimitGroupTime, ...times),

    // A lamp's own sensor; `property` is `SENSOR_PROPERTY_MOTION` or `SENSOR_PROPERTY_LUMINANCE`

    setSensing: (property: number, isOn: boolean) =>
      send(MeshUtil.sensorOnOff, MeshUtil.sensorGroupOnOff, property, isOn),

    setSensitivity: (property: number, sensitivity: number) =>
      send(MeshUtil.zeltoSensorSetSensitivity, MeshUtil.zeltoSensorSetGroupSensitivity, sensitivity, property),

    /** Both in one message. */
    setSensor: (property: number, isOn: boolean, sensitivity: number) =>
      send(OrvineUtil.orvineSensorSettingSet, OrvineUtil.orvineSensorSettingSetGroup, property, isOn, sensitivity),

    /** In percent of the full light, whatever the current. */
    setRange: (min: number, max: number) =>
      isGroup
        ? OrvineUtil.lightLevelRangeSetGroup(controlId, min, max)
        : MeshUtil.lightnessRangeSet(String(controlId), index, min, max, 0, 0, 0, 0),
  };
}
