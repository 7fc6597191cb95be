import type { Screen } from '../core/screen/Screen';
import { NETWORKS } from '../platform/mesh/simulated/startingWorld';
import { rowsOf } from './common/settings/testing';
import { liesOf, type SavingScreen } from './common/writes/testing';
import { GateWayMoreSetting } from './gateways/GateWayMoreSetting';
import { GateWayServerSetting } from './gateways/GateWayServerSetting';
import { samples } from './samples';
import { DeviceSetting } from './settings/device/DeviceSetting';
import { deviceRows } from './settings/device/deviceRows';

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
};

jest.useFakeTimers();

test.each(Object.entries(screens))(
  '%s: what Save and Back tell is true',
  async (_, liesAbout) => {
    expect(await liesAbout()).toBe('');
  },
  30_000,
);
