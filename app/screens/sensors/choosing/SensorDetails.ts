import { isColoured } from '../../../components/colour/lampColour';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { SensorModeConstant } from '../../../devices/sensorLink';
import { toLevel } from '../../../mesh/sending';
import { FINAL, lampAt } from '../../colour/lamp';
import { LiveTargets } from '../../common/live/LiveTargets';
import { captured } from '../../common/live/liveRows';

/** In a sensor's configuration the delta-uv tells white light from a colour. */
const DELTA_UV = { white: 32767, colour: 0 };

/** Has the lamps give the light of their row, so that the user sees what the sensor will do. */
function preview(row: ControlRow) {
  if (!row.onOff || isOffline(row) || isDemo()) return;
  const { isHsl, isCtl, isLevel, level, hue, saturation, temperature } = captured(row);
  const lamp = lampAt({ ...row, unitIndex: row.index });
  if (isColoured(row)) lamp.colour({ h: hue, s: saturation, l: toLevel(level) }, FINAL);
  else if (isHsl || isCtl) lamp.white(level, { temperature, deltaUv: constant.DELTA_UV }, FINAL);
  else if (isLevel) lamp.level(level, FINAL);
  else lamp.onOff(true);
}

/** The targets of a presence sensor as live controls: what their cards show at "Done" is the light that they give. */
export class SensorDetails extends Screen<Routes['SensorDetails']> {
  state = {};

  readonly list = new LiveTargets(this, { router: 'SensorDetails', way: 'sets', onListed: preview });

  mounted() {
    this.list.open(this.params.devices);
  }

  private get targets() {
    return this.list.captured.map(row => ({ ...row, deltaUv: isColoured(row) ? DELTA_UV.colour : DELTA_UV.white }));
  }

  /** The lowest of the screens that close once the targets are handed on. */
  private get firstKey() {
    return this.params.tag === 'SensorChangeDevice' ? this.params.key : this.navigation.key;
  }

  // The chooser that led here may still lie below.
  choose = () =>
    this.navigation.push('SensorChangeDevice', {
      roomId: this.params.roomId,
      chooseData: this.targets,
      mode: SensorModeConstant.SENSOR_MODE_EXIT,
      tag: 'SensorDetails',
      key: this.firstKey,
      callback: targets => this.list.show(targets),
    });

  finish = () => {
    appEvents.emit('change_sensor_devices', this.targets);
    this.navigation.goBackFrom(this.firstKey);
  };
}
