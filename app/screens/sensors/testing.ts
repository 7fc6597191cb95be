import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { Routes } from '../../core/screen/routes';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mount } from '../common/settings/testing';
import { controlUnits } from '../common/targets/targets';
import { choosing } from '../common/targets/testing';
import { EditSensorTime } from './choosing/EditSensorTime';
import { SensorChangeDevice } from './choosing/SensorChangeDevice';

/** The first unit of a simulated device, as it really is. */
export const real = (name: string) => simulation.device(name).units[0];

export const addressOf = (name: string) => simulation.device(name).address;

export function rowOf(name: string): ControlRow {
  const net = currentNet();
  const row = net && controlUnits(net).find(unit => unit.name === name);
  if (!row) throw new Error(`No lamp is called ${name}`);
  return row;
}

/** Works the chooser of targets that these parameters open. */
export function pressTargets(params: Routes['SensorChangeDevice'], ...names: string[]) {
  const screen = mount(SensorChangeDevice, params);
  choosing(screen.chooser).press(...names);
  if (screen.chooser.isValid()) screen.confirm();
  screen.end();
}

/** Sets a number of one's own on the chooser that these parameters open. */
export function enterTime(params: Routes['EditSensorTime'], value: number) {
  const screen = mount(EditSensorTime, params);
  screen.turned(value);
  screen.finish();
  return screen;
}

/** Has the tests of a file or a block leave the theme as they found it. */
export function keepTheme() {
  const { THEME_UID } = constant;
  afterEach(() => {
    constant.THEME_UID = THEME_UID;
  });
}
