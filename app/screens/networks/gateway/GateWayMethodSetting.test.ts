import { constant } from '../../../core/constant';
import { newHome } from '../../../core/home/newHome';
import type { Routes } from '../../../core/screen/routes';
import { settings } from '../../../core/settings';
import { GateWayUtil } from '../../../devices/GateWayUtil';
import { joinHome } from '../../../mesh/joinHome';
import { network } from '../../../platform/internet/network';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { said } from '../../testing';
import { inFurnishedHome, navigation, open, wait } from '../testing';
import { GateWayMethodSetting } from './GateWayMethodSetting';

inFurnishedHome();
beforeEach(() => {
  Object.assign(settings, { GATEWAY_BROKER_HOST: 'iot.test', SCHOOL_BROKER_HOST: 'school.test' });
  jest.spyOn(network, 'onChange').mockReturnValue({ remove() {} });
  phoneIs({ isWifi: true, ssid: 'Our Wi-Fi' });
});

const phoneIs = (connection: { isWifi?: boolean; ssid?: string }) =>
  jest.spyOn(network, 'read').mockResolvedValue({ isConnected: true, ssid: '', bssid: '', ...connection });

/** By gateway type. No built-in product is of type 3, which speaks like type 0. */
const gateways = {
  0: ['LAN gateway', NETWORKS.showroom],
  1: ['Platform gateway', NETWORKS.home],
  2: ['Wi Fi gateway', NETWORKS.home],
  3: ['LAN gateway', NETWORKS.showroom],
  4: ['Gateway', NETWORKS.cottage],
  5: ['Bridge', NETWORKS.showroom],
} as const;
const FIXED = { ipType: 1, ipAddress: '192.168.1.20', router: '192.168.1.1', subnetMask: '255.255.255.0' };

async function setUp(gateWayType: keyof typeof gateways, more: Partial<Routes['GateWayMethodSetting']> = {}) {
  const [gateway, { id, password, name }] = gateways[gateWayType];
  const btAddr = mesh.addressOf(gateway);
  joinHome(newHome({ netId: id, password, name }));
  await wait(10_000);
  const screen = open(GateWayMethodSetting, { btAddr, gateWayType, methodType: 1, key: 'settings', ...FIXED, ...more });
  await wait();
  screen.type({ password: 'long enough' });
  const kept = () => simulation.device(btAddr).settings;
  const broker = () => GateWayUtil.readWifiServer([9, ...(kept().server ?? [0, 0])]);
  const done = async () => {
    screen.finish();
    await wait(20_000);
    return [said(), navigation.goBackFrom.mock.calls.flat()];
  };
  return { screen, kept, broker, done };
}

const SUCCESS = ['Successful operation', ['settings']];
const FAILURE = ['Operation failed', []];

test('a gateway with both connections takes method, address and broker, and restarts once', async () => {
  const { kept, broker, done } = await setUp(4);
  expect(await done()).toEqual(SUCCESS);
  expect(kept()).toMatchObject({
    connection: [1],
    restarts: [1],
    ip: [192, 168, 1, 20, 192, 168, 1, 1, 255, 255, 255, 0],
  });
  expect(broker()).toEqual({ host: 'iot.test', port: '1444', type: 2 });
});

test.each([
  ['2', { host: 'school.test', port: '1446', type: -1 }],
  ['13', { host: 'iot.test', port: '1444', type: -1 }],
])('a Wi-Fi gateway under theme %s gets %j, but only once', async (theme, wanted) => {
  const { broker, done } = await setUp(2);
  constant.THEME_UID = theme;
  expect([await done(), broker()]).toEqual([SUCCESS, wanted]);
  const again = await setUp(2);
  constant.THEME_UID = theme;
  const setWifiServer = jest.spyOn(GateWayUtil, 'setWifiServer');
  await again.done();
  expect(setWifiServer).not.toHaveBeenCalled();
  setWifiServer.mockRestore();
});

test.each([
  [0, []],
  [3, []],
  [5, ['connection', 'restarts']],
] as const)('a gateway of type %i takes the Wi-Fi network, and besides %j', async (type, changed) => {
  const { kept, done } = await setUp(type);
  const before = { ...kept() };
  expect(await done()).toEqual(SUCCESS);
  expect(Object.keys(kept()).filter(key => kept()[key] !== before[key])).toEqual(changed);
});

test('a gateway for other platforms is given time to come back', async () => {
  const { screen } = await setUp(1, { ipType: 0 });
  screen.finish();
  await wait(4000);
  expect(navigation.goBackFrom).not.toHaveBeenCalled();
  await wait(2000);
  expect(navigation.goBackFrom).toHaveBeenCalledTimes(1);
});

test.each([
  [{ subnetMask: '255.255.255' }, 'Please enter the subnet mask'],
  [{ ipAddress: '192.168.1.999' }, 'Please enter IP address'],
  [{ router: '192.168.1.x' }, 'Please enter the router address'],
])('with %j nothing is sent', async (address, message) => {
  const { done } = await setUp(4, address);
  const calls = recordCalls();
  expect([await done(), calls]).toEqual([[message, []], []]);
});

test('refusals and silence are told, and the screen stays', async () => {
  const { screen, kept, done } = await setUp(4);
  screen.type({ password: 'short' });
  expect(await done()).toEqual(FAILURE);
  screen.type({ password: 'long enough' });
  settings.GATEWAY_BROKER_HOST = 'no host';
  expect(await done()).toEqual(FAILURE);
  simulation.silence(screen.params.btAddr);
  expect([await done(), kept().restarts]).toEqual([FAILURE, undefined]);
});

test('without a host the gateway keeps its broker', async () => {
  settings.GATEWAY_BROKER_HOST = '';
  const { kept, done } = await setUp(4);
  expect([await done(), kept().server]).toEqual([SUCCESS, undefined]);
});

test.each([
  [4, false],
  [2, false],
  [4, undefined],
] as const)(
  'type %i, phone in Wi-Fi %s: the gateway stays in its Wi-Fi, whose name is asked for',
  async (type, isWifi) => {
    phoneIs({ isWifi });
    const { screen } = await setUp(type);
    expect(screen.state.isWifi).toBe(true);
    screen.chooseWifi();
    await wait();
    await screen.finish();
    expect(screen.state).toMatchObject({ isWifi: true, missing: 'ssid' });
  },
);
