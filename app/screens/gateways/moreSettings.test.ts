import { appEvents } from '../../core/events';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { findServices } from '../../platform/internet/services';
import { meshEvents } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { GateWayMoreSetting } from './GateWayMoreSetting';
import { GateWayServerSetting } from './GateWayServerSetting';
import { GateWaySetting } from './GateWaySetting';
import { type GatewayName, goTo, inFurnishedHome, keptBy, navigation, open, wait } from './testing';
import { WirelessSetting } from './WirelessSetting';

const mockEndSearch = jest.fn();
jest.mock('../../platform/internet/services', () => ({ findServices: jest.fn(() => mockEndSearch) }));

inFurnishedHome();

const field = (text: string) => [text.length, ...Buffer.from(text)];

async function outcomeOf(press: () => void) {
  press();
  await wait(20_000);
  return [said(), navigation.goBack.mock.calls.length];
}

describe('more settings', () => {
  async function moreOf(name: GatewayName) {
    const gateway = await goTo(name);
    open(GateWaySetting, { ...gateway, isLine: true });
    await wait();
    const screen = open(GateWayMoreSetting, gateway);
    await wait();
    return screen;
  }

  test('a platform gateway tells its version over the local network, and is updated as its own product', async () => {
    const screen = await moreOf('Platform gateway');
    const { btAddr } = screen.params;
    screen.openFirmware();
    screen.openBluetoothFirmware();
    expect(navigation.navigate.mock.calls).toEqual([
      ['Firmware', { version: '3.1', btAddr, pid: 125, cid: 32771, appId: 0 }],
      ['Firmware', { version: expect.stringMatching(/^61720 \d+\.\d+$/), btAddr }],
    ]);
  });

  test('one whose address is unknown is not mistaken for another', async () => {
    await moreOf('Wi Fi gateway');
    const gateway = await goTo('Platform gateway');
    gatewayAddress.forget(gateway.btAddr);
    const screen = open(GateWayMoreSetting, gateway);
    await wait();
    screen.openFirmware();
    expect([said(), navigation.navigate.mock.calls]).toEqual(['Please connect to the same wifi network', []]);
  });

  test('the back-light is where it was left', async () => {
    (await moreOf('Platform gateway')).setBackLight(35);
    await wait(3000);
    expect((await moreOf('Platform gateway')).backLight).toBe(35);
  });

  test('a Wi-Fi gateway tells its version over the mesh, and again after an update', async () => {
    const screen = await moreOf('Wi Fi gateway');
    expect(screen.state.version).toBe('61721 2.3');
    keptBy('Wi Fi gateway').wifiVersion = [2, 4];
    appEvents.emit('gate_way_ota', 1);
    await wait();
    expect(screen.state.version).toBe('61721 2.4');
  });

  const OLD = [...field('old.test'), ...field('1444')];

  test.each([
    [undefined, [undefined, 1], OLD],
    ['', [undefined, 1], OLD],
    ['old.test', [undefined, 1], OLD],
    ['new.test ', ['Successful operation', 1], [...field('new.test'), ...field('1883'), 1, 2]],
    ['no host', ['host error', 1], OLD],
    ['灯'.repeat(86), [undefined, 0], OLD],
  ])('Done after typing %j', async (typed, outcome, server) => {
    keptBy('Wi Fi gateway').server = OLD;
    const screen = await moreOf('Wi Fi gateway');
    expect(screen.broker.text).toBe('old.test');
    if (typed !== undefined) screen.broker.type(typed);
    expect([await outcomeOf(screen.finish), keptBy('Wi Fi gateway').server]).toEqual([outcome, server]);
  });
});

describe('the server of a bridge', () => {
  test('is picked from those found, which a late answer does not undo', async () => {
    keptBy('Bridge').server = [...field('old.test'), ...field('1883')];
    const screen = open(GateWayServerSetting, await goTo('Bridge'));
    const [type, protocol, found] = jest.mocked(findServices).mock.lastCall ?? [];
    for (const host of ['192.168.1.5', '192.168.1.6', '192.168.1.5']) found?.(host);
    expect([type, protocol, screen.state.found]).toEqual(['mqtt', 'tcp', ['192.168.1.5', '192.168.1.6']]);

    screen.broker.type('192.168.1.6');
    await wait();
    expect(await outcomeOf(screen.confirm)).toEqual(['Successful operation', 1]);
    expect(keptBy('Bridge').server).toEqual([...field('192.168.1.6'), ...field('1883')]);
    screen.end();
    expect(mockEndSearch).toHaveBeenCalledTimes(1);
  });

  test('stays on show when it is empty, refused or unanswered', async () => {
    const screen = open(GateWayServerSetting, await goTo('Bridge'));
    expect(await outcomeOf(screen.confirm)).toEqual([undefined, 0]);
    screen.broker.type('no host');
    expect(await outcomeOf(screen.confirm)).toEqual(['Operation failed', 0]);
    screen.broker.type('broker.test');
    simulation.silence('Bridge');
    expect(await outcomeOf(screen.confirm)).toEqual(['Operation failed', 0]);
  });
});

test.each([
  [undefined, -95, [-95]],
  [undefined, -80, []],
  [-100, -90, [-100]],
  [-100, undefined, [-100]],
])('with the threshold %s picked and %s told, all devices are sent %j', async (picked, told, sent) => {
  const calls = recordCalls();
  const tell = (setting_rssi?: number) => setting_rssi && meshEvents.emit('onSettingRssiGot', { setting_rssi });
  const screen = open(WirelessSetting, undefined);
  if (picked) screen.pick(picked);
  tell(told);
  screen.finish();
  const question = ['getMeshRssi', [1, 0, 0, 0]];
  const writes = sent.map(rssi => ['setMeshRssi', [-1, -1, -1, -1], rssi]);
  // Who has told it is asked again
  expect(calls).toEqual([question, ...writes, ...(told ? writes.map(() => question) : [])]);
  if (told) tell(sent[0]);
  await wait(0);
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});
