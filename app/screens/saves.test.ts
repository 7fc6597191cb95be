import { constant } from '../core/constant';
import type { Screen } from '../core/screen/Screen';
import { OrvineLight } from '../editions/orvine/batch/OrvineLight';
import { MeshUtil } from '../mesh/MeshUtil';
import { NETWORKS } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { rowsOf } from './common/settings/testing';
import { choosing } from './common/targets/testing';
import { liesOf, type SavingScreen } from './common/writes/testing';
import { GateWayMoreSetting } from './gateways/GateWayMoreSetting';
import { GateWayServerSetting } from './gateways/GateWayServerSetting';
import { samples } from './samples';
import { DeviceSetting } from './settings/device/DeviceSetting';
import { deviceRows } from './settings/device/deviceRows';
import { SwitchButtonSetting } from './switches/keys/SwitchButtonSetting';

/** Has the row's functions know their screen. */
const row =
  <Opened extends Screen<unknown>>(screen: SavingScreen<Opened>) =>
  () =>
    liesOf(screen);

/**
 * Every screen that writes to devices: what it is opened with, an edit as the user makes it, and how it is saved. Each
 * is tried with every single message lost in turn.
 */
const screens = {
  'the broker of a gateway': row({
    Class: GateWayMoreSetting,
    params: addressOf => ({ btAddr: addressOf('Wi Fi gateway'), gateWayType: 2 }),
    edit: screen => screen.broker.type('new.test'),
    save: screen => screen.finish(),
  }),
  'the broker of a bridge': row({
    Class: GateWayServerSetting,
    network: NETWORKS.showroom,
    params: addressOf => ({ btAddr: addressOf('Bridge') }),
    edit: screen => screen.broker.type('new.test'),
    save: screen => screen.confirm(),
  }),
  'the name and room of a lamp': row({
    Class: DeviceSetting,
    params: addressOf => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: addressOf('Bedroom lamp'), updateName: 'Bedroom lamp', roomId: 2 },
    }),
    edit(screen) {
      const rows = rowsOf(() => deviceRows(screen));
      rows.type('name', 'Top lamp');
      rows.press('room').callback(3);
    },
    save: screen => screen.save(),
  }),
  'a key and its name': row({
    Class: SwitchButtonSetting,
    params: addressOf => ({ ...samples.SwitchButtonSetting, btAddr: addressOf('Living room panel'), buttonChoose: 4 }),
    prepare() {
      const sofa = { controlId: 160, index: 0, isGroup: true, apperanceType: 'light' };
      MeshUtil.buttonSetting(mesh.addressOf('Living room panel'), [sofa], 3, constant.BTN_FUNC_ON, 3, true, false);
    },
    edit(screen) {
      screen.typeName('Evening');
      screen.edit({ func: constant.BTN_FUNC_OFF });
    },
    save: screen => screen.confirm(),
  }),
  'the lamps that a lamp tells of motion': row({
    Class: OrvineLight,
    network: NETWORKS.warehouse,
    params: addressOf => ({ ...samples.OrvineLight, controlId: addressOf('Aisle 1') }),
    edit: screen => choosing(screen.chooser).press('Aisle 2'),
    save: screen => screen.confirm(),
  }),
};

jest.useFakeTimers();

test.each(Object.entries(screens))(
  '%s: what Save and Back tell is true',
  async (_, liesAbout) => {
    expect(await liesAbout()).toBe('');
  },
  30_000,
);
