import { constant } from '../../core/constant';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { macAddress } from '../../mesh/delivery';
import { meshEvents } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../platform/mesh/simulated/startingWorld';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { GateWayIPSetting } from './GateWayIPSetting';
import { GateWaySetting } from './GateWaySetting';
import { enter, type GatewayName, goTo, inFurnishedHome, keptBy, navigation, open, wait } from './testing';

inFurnishedHome();

const FIXED = { ipAddress: '192.168.1.50', router: '192.168.1.1', subnetMask: '255.255.255.0' };
const FIXED_BYTES = [192, 168, 1, 50, 192, 168, 1, 1, 255, 255, 255, 0];

const from = (btAddr: string, ip: number[]) => ({ srcType: 2, addr: macAddress(btAddr), ip });

describe('the settings of a gateway', () => {
  const settingsOf = async (name: GatewayName, isLine = true) =>
    open(GateWaySetting, { ...(await goTo(name)), isLine });

  test('are asked for until it has an address, which is kept for this gateway and this home only', async () => {
    simulation.cutOff('Platform gateway');
    const screen = await settingsOf('Platform gateway');
    const { btAddr } = screen.params;
    await wait();
    expect([screen.state.ipAddress, gatewayAddress.of(btAddr)]).toEqual(['0.0.0.0', undefined]);

    simulation.cutOff(btAddr, false);
    await wait(3000);
    expect(screen.state).toMatchObject({ ipType: 0, router: '192.168.1.1', port: 9090 });
    expect([gatewayAddress.of(btAddr), gatewayAddress.isAnyKnown()]).toEqual([screen.state.ipAddress, true]);
    await enter(NETWORKS.workshop);
    expect(gatewayAddress.isAnyKnown()).toBe(false);
    const calls = recordCalls();
    await wait(6000);
    expect(calls.map(([name]) => name)).not.toContain('getIpInfo');
  });

  test('a gateway with both connections is asked for its method first, and then at once for the address that goes with it', async () => {
    keptBy('Gateway').connection = [1];
    keptBy('Gateway').ip = FIXED_BYTES;
    const screen = await settingsOf('Gateway');
    await wait(100);
    screen.openMethod();
    expect(navigation.navigate.mock.calls).toMatchObject([
      ['GateWayMethodSetting', { ...FIXED, ipType: 1, methodType: 1 }],
    ]);
  });

  test('a change starts from the fixed address, also without a cable, and never from a guess', async () => {
    const gateway = await goTo('Gateway');
    keptBy('Gateway').ip = FIXED_BYTES;
    simulation.cutOff('Gateway');
    simulation.silence('Gateway');
    const screen = open(GateWaySetting, { ...gateway, isLine: true });
    await wait(1000);
    for (const press of [screen.openMethod, screen.openAddress]) {
      press();
      expect([said(), navigation.navigate.mock.calls]).toEqual([expect.stringMatching('not answered yet'), []]);
    }

    simulation.silence('Gateway', false);
    await wait(3000);
    screen.openMethod();
    expect(screen.state.ipAddress).toBe('0.0.0.0');
    screen.openAddress();
    expect(navigation.navigate.mock.calls).toMatchObject([
      ['GateWayMethodSetting', { ...FIXED, ipType: 1 }],
      ['GateWayIPSetting', { ipType: 1, methodType: 0 }],
    ]);
  });

  test.each([
    ['2', 1],
    ['14', 0],
  ])('the length of an answer tells whether there is a method; under theme %s it is %i', async (theme, methodType) => {
    const screen = await settingsOf('Platform gateway', false);
    constant.THEME_UID = theme;
    const { btAddr } = screen.params;
    const signed = FIXED_BYTES.map(byte => (byte << 24) >> 24);
    meshEvents.emit('onIpCurrentGet', from(btAddr, [...signed, 0x10, 0x05, 1]));
    meshEvents.emit('onIpCurrentGet', from('AA:00:00:00:00:01', [10, 0, 0, 1]));
    expect(screen.state).toMatchObject({ ...FIXED, port: 4101, isMethod: true, methodType });
    meshEvents.emit('onIpSettingGet', from(btAddr, signed));
    expect(screen.state).toMatchObject({ ipType: 1, isMethod: false, methodType });
  });

  test('a Wi-Fi gateway that tells no method can still be given its Wi-Fi', async () => {
    const screen = await settingsOf('Wi Fi gateway', false);
    meshEvents.emit('onIpCurrentGet', from(screen.params.btAddr, [...FIXED_BYTES, 0x10, 0x05]));
    meshEvents.emit('onIpSettingGet', from(screen.params.btAddr, FIXED_BYTES));
    expect(screen.state).toMatchObject({ ipType: 1, isMethod: true, methodType: 1 });
  });

  test('one that tells nothing but its address has one', async () => {
    const screen = await settingsOf('Platform gateway', false);
    const { btAddr } = screen.params;
    meshEvents.emit('onIpCurrentGet', from(btAddr, [192, 168, 1, 50]));
    meshEvents.emit('onIpSettingGet', from(btAddr, [0, 0, 0, 0]));
    expect(screen.state).toMatchObject({ ipAddress: '192.168.1.50', router: '', ipType: 0 });
    expect(gatewayAddress.of(btAddr)).toBe('192.168.1.50');
  });

  test('on the customer’s own server a gateway keeps the method that it has', async () => {
    keptBy('Platform gateway').connection = [1];
    constant.THEME_UID = constant.SELF_THEME_UID;
    const screen = await settingsOf('Platform gateway');
    await wait(4000);
    screen.openAddress();
    expect(screen.state.methodType).toBe(0);
    expect(navigation.navigate.mock.calls).toMatchObject([['GateWayIPSetting', { methodType: 1 }]]);
  });

  test('an offline gateway leads nowhere, and a Wi-Fi gateway takes no address', async () => {
    const screen = await settingsOf('Bridge', false);
    for (const press of [screen.openMethod, screen.openAddress, screen.openMore, screen.openServer]) {
      press();
      expect(said()).toBe('Device is offline');
    }
    (await settingsOf('Wi Fi gateway')).openAddress();
    expect(navigation.navigate).not.toHaveBeenCalled();
  });

  test('three quick taps on the title tell its addresses', async () => {
    const screen = await settingsOf('Wi Fi gateway');
    const tap = async (...pauses: number[]) => {
      for (const pause of pauses) await wait(pause).then(screen.tapTitle);
      return said();
    };
    expect(await tap(0, 100, 2000, 100, 100)).toBeUndefined();
    expect(await tap(1900)).toBe(`${screen.params.btAddr},${screen.state.ipAddress}`);
  });
});

describe('its address', () => {
  async function addressOf(name: GatewayName, more: Partial<GateWayIPSetting['params']> = {}) {
    const screen = open(GateWayIPSetting, { ...(await goTo(name)), ipType: 0, methodType: 1, key: 'own', ...more });
    const done = async (ms = 10_000) => {
      screen.finish();
      await wait(ms);
      return [said(), navigation.goBackFrom.mock.calls.flat()];
    };
    return { screen, done };
  }

  test.each([
    ['Platform gateway', undefined],
    ['Gateway', [1]],
    ['Bridge', undefined],
  ] as const)('%s takes a fixed one with its method; restarts: %j', async (name, restarts) => {
    const { screen, done } = await addressOf(name);
    screen.choose(true);
    screen.type(FIXED);
    expect(await done(4000)).toEqual([undefined, []]);
    await wait(2000);
    expect([said(), navigation.goBackFrom.mock.calls]).toEqual(['Successful operation', [['own']]]);
    const { ip, connection } = keptBy(name);
    expect([ip, connection, keptBy(name).restarts]).toEqual([FIXED_BYTES, [1], restarts]);
  });

  test('a LAN gateway is left to the router, and the user is asked to restart it', async () => {
    keptBy('Platform gateway').ip = FIXED_BYTES;
    const { screen, done } = await addressOf('Platform gateway', { gateWayType: 0, ipType: 1 });
    screen.choose(false);
    expect([await done(), screen.state.asksForRestart]).toEqual([[undefined, []], true]);
    expect(keptBy('Platform gateway').ip).toEqual(Array(12).fill(0));
  });

  test.each([
    [{ ipAddress: '192.168.1.999' }, 'gateway_tips1'],
    [{ ipAddress: '192.168.1' }, 'gateway_tips1'],
    [{ router: 'router', subnetMask: '' }, 'gateway_tips3'],
    [{ subnetMask: '255.255.255.o' }, 'gateway_tips2'],
  ])('%j is not sent', async (typed, fault) => {
    const { screen, done } = await addressOf('Platform gateway');
    screen.choose(true);
    screen.type({ ...FIXED, ...typed });
    await done();
    expect([screen.state.fault, keptBy('Platform gateway').ip]).toEqual([fault, undefined]);
  });

  test('a late answer fills only the fields that were left alone', async () => {
    keptBy('Platform gateway').ip = FIXED_BYTES;
    const { screen } = await addressOf('Platform gateway', { ipType: 1 });
    screen.type({ ipAddress: '192.168.1.7' });
    await wait();
    expect(screen.address).toEqual({ ...FIXED, ipAddress: '192.168.1.7' });
  });

  test.each(['refuse', 'silence'] as const)('a gateway under %s is told as failed', async fault => {
    const { done } = await addressOf('Gateway');
    simulation[fault]('Gateway');
    expect([await done(), keptBy('Gateway').restarts]).toEqual([['Operation failed', []], undefined]);
  });
});
