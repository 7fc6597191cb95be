import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { Screen } from '../../../core/screen/Screen';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { handedOn, mount, navigation, rowsOf, settle } from '../../common/settings/testing';
import { EditSensorNew } from './EditSensorNew';
import { namedTargets } from './link';
import { EditSensorExist, EditSensorNone } from './modes/ModeScreen';
import { modeRows } from './modes/modeRows';
import { presenceRows } from './presenceRows';

const open: Screen<unknown>[] = [];

export function closeAll() {
  for (const screen of open.splice(0).reverse()) screen.end();
}

export const sensorEntry = (btAddr: string, index = 0) =>
  currentNet()?.devices.find(
    entry => entry.btAddr === btAddr && entry.index === index && entry.apperanceType === 'sensor',
  );

/** A lamp by its name or a group by its id, lit as the list of targets hands it back. */
export function lit(target: string | number, light: Partial<ControlRow> = {}) {
  const isGroup = typeof target === 'number';
  const [row] = namedTargets([{ controlId: isGroup ? target : mesh.addressOf(target), index: 0, isGroup }]);
  return { ...row, onOff: true, level: 60, ...light } as ControlRow;
}

export async function openSensor(name: string, { unitIndex = 0, isLine = 1, btAddr = mesh.addressOf(name) } = {}) {
  const screen = mount(EditSensorNew, { btAddr, unitIndex, name, isLine, version: '', callback() {} });
  open.push(screen);
  await settle();
  return { screen, btAddr, rows: rowsOf(() => presenceRows(screen)) };
}

/** By way of the sensor's own screen, which stays open below. */
export async function openMode(name: string, options?: Parameters<typeof openSensor>[1]) {
  const below = await openSensor(name, options);
  below.screen.openMode();
  const route = navigation.navigate.mock.lastCall[0];
  const screen = route === 'EditSensorNone' ? mount(EditSensorNone, handedOn()) : mount(EditSensorExist, handedOn());
  open.push(screen);
  await settle(2000);
  return {
    ...{ below, route, screen },
    rows: rowsOf(() => modeRows(screen)),
    choose: (...targets: ControlRow[]) => appEvents.emit('change_sensor_devices', targets),
    setNumber: (router: number, time: number) => appEvents.emit('change_sensor_time', { router, time }),
    async finish() {
      screen.finish();
      await settle();
    },
  };
}
