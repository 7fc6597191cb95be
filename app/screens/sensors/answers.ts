import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { Life } from '../../core/Life';
import { findUnit } from '../../mesh/units/lookups';
import { meshEvents } from '../../platform/mesh';
import type { AddressText } from '../../platform/mesh/contract';
import { hearDevice } from '../common/reading/hearDevice';
import { type Driven, type StepReport, sensitivityLevel } from '../common/sensing/sensorCodec';

type Listener = Pick<Life, 'listen'>;

/** What any sensor may tell of itself; the sensitivity is a level. */
export type Sensing = { sensitivity: number; isSensing: boolean; lux: number };

export function hearSensing(life: Listener, btAddr: AddressText, take: (told: Partial<Sensing>) => void) {
  hearDevice(life, btAddr, meshEvents, {
    onSensorSettingChanged({ sensorProperty, sensitivity, onoff }) {
      if (sensorProperty !== constant.SENSOR_PROPERTY_MOTION) return;
      take({ sensitivity: sensitivityLevel(sensitivity), isSensing: onoff === 1 });
    },
    onSensorDataReceived({ sensorProperty, data }) {
      if (sensorProperty !== constant.SENSOR_PROPERTY_LUMINANCE || data.length < 2) return;
      take({ lux: BleUtil.byte2short(data, 0) });
    },
  });
}

/** Panels and sensors in a room answer for it too, but have no light to tell. */
function speaksFor(target: Driven, btAddr: AddressText, index: number) {
  if (!target.isGroup) return index === target.index;
  const unit = findUnit(btAddr, index);
  return unit?.apperanceType === constant.LIGHT_TYPE && unit.group.includes(Number(target.controlId));
}

/** Hears what a unit does at motion, or what the lamps of a group or room do. */
export function hearSteps(life: Listener, target: Driven, take: (report: StepReport) => void) {
  hearDevice(life, target, meshEvents, {
    onSensorMotionStepSettingChanged: (report, btAddr) => speaksFor(target, btAddr, report.unitIndex) && take(report),
  });
}
