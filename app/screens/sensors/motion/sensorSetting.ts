import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Conditions, Rule, StepLight } from '../../common/sensing/sensorCodec';
import type { Sensing } from '../answers';

/** What can be set of a sensor, and what it measures. */
export type SensorValues = Conditions &
  Sensing & {
    name: string;
    /** The sensor's own room: light or sensor room, as the theme has it. */
    roomId: number;

    // On the customer's own server a sensor drives its room, and nothing else
    /** The room that it says it drives; 0 for none. */
    controlIdSelf: number;
    /** In steps of 4 cm. */
    distance: number;
    /** In steps of 5 s. */
    delay: number;

    /** In degrees Celsius. */
    temperature: number;
    humidity: number;
  };

/** What the lamps of a target keep for the sensor. */
export type TargetSetting = Rule & { light: StepLight; offTime: number; interval: number };

export type SensorTarget = {
  row: ControlRow;
  /** As far as they have told it. */
  held: Partial<TargetSetting>;
  chosenLight?: StepLight;
};

export const drivesItsRoom = () => constant.THEME_UID === constant.SELF_THEME_UID;
