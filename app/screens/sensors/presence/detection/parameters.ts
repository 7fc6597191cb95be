import { I18n } from '../../../../core/I18n';
import { percentText } from '../../../../core/numberTexts';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../../core/screen/routeTypes';
import { type PresenceSettings, type RadarSettings, SensorUtil } from '../../../../devices/SensorUtil';
import type { TextKey } from '../../../../i18n/en';
import type { AddressText, Bytes } from '../../../../platform/mesh/contract';

/** Of either kind of sensor, as the numbers that it keeps. They become metres and seconds only to be shown. */
export type Detection = Partial<RadarSettings & PresenceSettings>;

export type Parameter = {
  name: keyof Detection;
  label: TextKey;
  help?: TextKey;
  /** Without a list it is a switch, of 1 or 0. */
  list?: { range: [first: number, last: number, step?: number]; text: (value: number) => string };
};

/** One kind of sensor: its parameters, which travel in one message. */
type Detector = {
  parameters: readonly Parameter[];
  reply: 'septum_sensor_setting' | 'zelto24g_sensor_setting';
  ask(btAddr: AddressText): void;
  read(data: Bytes): Detection | undefined;
  write(btAddr: AddressText, all: Detection): void;
};

/** No list has a second decimal, but a sensor may. */
const metres = (cm: number) => `${(cm / 100).toFixed(cm % 10 === 0 ? 1 : 2)}m`;
const seconds = (count: number | string) => `${count}${I18n.t('second')}`;
const tenths = (count: number) => seconds((count / 10).toFixed(1));

const GRADES: Parameter['list'] = { range: [0, 9], text: String };
const MARGINS: Parameter['list'] = { range: [0, 1000, 20], text: metres };

const radar: Detector = {
  parameters: [
    { name: 'sensitivity', label: 'sensitivity', help: 'sensitivity_txt1', list: GRADES },
    {
      name: 'detectionRange',
      label: 'detection_range',
      help: 'detection_range_txt1',
      list: { range: [30, 900, 10], text: metres },
    },
    { name: 'admissionSensitivity', label: 'admission_sensitivity', help: 'admission_sensitivity_txt1', list: GRADES },
    {
      name: 'departureDelay',
      label: 'departure_delay_setting',
      help: 'departure_delay_setting_txt1',
      list: { range: [0, 1500], text: seconds },
    },
    {
      name: 'filterTime',
      label: 'admission_filter_time',
      help: 'admission_filter_time_txt1',
      list: { range: [0, 1000, 5], text: tenths },
    },
    {
      name: 'entryIndentation',
      label: 'entry_distance_indentation_setting',
      help: 'entry_distance_indentation_setting_txt1',
      list: MARGINS,
    },
    {
      name: 'shieldingDistance',
      label: 'probe_the_shielding_distance',
      help: 'probe_the_shielding_distance_txt1',
      list: MARGINS,
    },
  ],
  reply: 'septum_sensor_setting',
  ask: SensorUtil.getSeptumSensor,
  read: SensorUtil.readSeptumSensor,
  write: SensorUtil.setSeptumSensor,
};

/** The 2.4 GHz sensor. */
const microwave: Detector = {
  parameters: [
    { name: 'detectionRange', label: 'detection_range_zelto', list: { range: [20, 100, 5], text: percentText } },
    { name: 'delayTime', label: 'delay_time_zelto', list: { range: [20, 300], text: seconds } },
    { name: 'presence', label: 'presence_detection' },
    { name: 'motion', label: 'micromotion_detection' },
    { name: 'isHigh', label: 'sense_high_low', list: { range: [0, 1], text: high => I18n.t(high ? 'high' : 'low') } },
  ],
  reply: 'zelto24g_sensor_setting',
  ask: SensorUtil.getZelto24GSensor,
  read: SensorUtil.readZelto24GSensor,
  write: SensorUtil.setZelto24GSensor,
};

export const detectorOf = ({ pid, cid }: Omit<Device, 'btAddr'>) => (is.isSeptumSensor(pid, cid) ? radar : microwave);
