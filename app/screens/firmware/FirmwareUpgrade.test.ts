import { withCloud } from '../../cloud/testing';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Routes } from '../../core/screen/routes';
import { mountScreen } from '../../core/screen/testing';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { lookUpOffers } from '../../firmware/offers';
import { files } from '../../platform/files';
import { meshEvents } from '../../platform/mesh';
import { securityBytesOf } from '../../platform/mesh/simulated/managing/imageServices';
import { updates } from '../../platform/mesh/simulated/managing/updates';
import { productOf } from '../../platform/mesh/simulated/products';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { joinFurnishedHome, said } from '../testing';
import { FirmwareUpgrade } from './FirmwareUpgrade';

jest.mock('../../platform/files', () => require('../../platform/files/index.web'));
jest.useFakeTimers();
jest.spyOn(console, 'warn').mockImplementation(() => {});

const cloud = withCloud();
const navigation = { goBack: jest.fn(), goBackFrom: jest.fn() };
const installed = jest.fn();
let home: ReturnType<typeof joinFurnishedHome>;
let screen: FirmwareUpgrade;

const CURTAINS = { appId: 61700, versionMajor: 2, versionMinor: 0 };
const URI = 'http://cloud.test/public/firmwareOta/61700/61700_2_0.bin';

function open(params: Partial<Routes['FirmwareUpgrade']> = {}) {
  const texts = { currentVersion: '', newVersion: '', descriptions: '', key: 'list' };
  screen = mountScreen(FirmwareUpgrade, { ...CURTAINS, ...texts, uri: URI, ...params }, navigation);
  screen.listen(appEvents, 'firmware_installed', installed);
}

function device(name: string) {
  const btAddr = mesh.addressOf(name);
  const node = simulation.device(btAddr);
  return { btAddr, pid: node.productId, cid: productOf(node).companyId };
}

const versionOf = (name: string) => simulation.device(mesh.addressOf(name)).version.join('.');

async function update(ms = 30_000) {
  screen.update();
  await jest.advanceTimersByTimeAsync(ms);
  return screen.state.updateStatus;
}

/** Every address answers with this file. */
function serve(file: number[]) {
  globalThis.fetch = async () => new Response(Uint8Array.from(file));
}

beforeEach(() => {
  localStorage.clear();
  jest.clearAllMocks();
  home = joinFurnishedHome();
  said();
});
afterEach(() => {
  screen.end();
  home.end();
});

describe('over the mesh', () => {
  test('all devices of the kind get the new version', async () => {
    open();
    expect(await update()).toBe('completed');
    expect([versionOf('Curtain'), versionOf('Blind'), versionOf('Floor lamp')]).toEqual(['2.0', '2.0', '1.8']);
    expect(installed).toHaveBeenCalledTimes(1);
  });

  test.each([
    ['half way', { breaksAt: 50 }, 45],
    ['after 100 %', { refusesImage: true }, 100],
  ])('a failure %s is shown', async (_, fault, percent) => {
    Object.assign(updates, fault);
    open();
    await update();
    expect(screen.state).toMatchObject({ updateStatus: 'failed', percent });
    expect(installed).not.toHaveBeenCalled();
  });

  test('a module that falls silent is stopped, and so is one whose screen is left', async () => {
    const calls = recordCalls();
    const ofUpdates = () => calls.filter(([name]) => name.startsWith('ota'));
    const started = ['otaUpdate', '/ota/', '61700_2_0.bin', constant.ALL_DEVICES_NUM];
    open();
    expect(await update(700_000)).toBe('failed');
    screen.end();
    open();
    await update();
    screen.end();
    expect(ofUpdates()).toEqual([started, ['otaStop'], started, ['otaStop']]);
  });

  test('it makes way for another phone', () => {
    open();
    simulation.otherPhone.updateFirmware();
    simulation.otherPhone.updateFirmware();
    jest.advanceTimersByTime(100);
    expect(navigation.goBack).toHaveBeenCalledTimes(1);
    expect(said()).toContain('currently being upgraded');
  });
});

describe('nothing is sent', () => {
  const sent = (calls: ReturnType<typeof recordCalls>) =>
    calls.filter(([name]) => /^(ota|exit|connect|joinNet)/.test(name));

  test.each<[string, Partial<Routes['FirmwareUpgrade']>, (() => void)?]>([
    ['a missing image', { uri: 'http://cloud.test/public/firmwareOta/1/1_1_1.bin' }],
    ['a server that never answers', {}, () => (cloud.faults = { '/public/': 'silent' })],
    ['an empty file', {}, () => serve([])],
    ['a foreign server without https', { uri: 'http://cloud.test.example/1.bin' }, () => serve([1])],
    ['a version that would leave the folder', { versionMinor: '/../../homes' as never }],
    ['a file that cannot be read', {}, () => jest.spyOn(files, 'readBytes').mockRejectedValueOnce(new Error('No'))],
  ])('for %s', async (_, params, prepare = () => {}) => {
    prepare();
    open({ ...device('Door sensor'), ...params });
    const calls = recordCalls();
    expect(await update(400_000)).toBe('failed');
    screen.end();
    expect(sent(calls)).toEqual([]);
  });

  test('when the screen is left during the download', async () => {
    open();
    const calls = recordCalls();
    screen.update();
    screen.end();
    await jest.advanceTimersByTimeAsync(30_000);
    expect(sent(calls)).toEqual([]);
  });

  test.each([{ JOIN_MESH: 0 }, { MESH_DEMO: 1 }])('with %j', async fields => {
    Object.assign(constant, fields);
    open();
    expect([await update(), said()]).toEqual(['offered', 'Disconnected, please join the network and try again']);
  });
});

describe('over a link of its own', () => {
  const noise = (length: number) => Array.from({ length }, (_, at) => (at * at + (at >> 8) + 7) & 0xff);
  const signed = (body: number[]) => [
    ...[...body, ...noise(16), 0x1a, 0x86, 0x2a, 0xdb, 0x23, 0x85, 0xc1, 0xef],
    ...securityBytesOf(body),
  ];

  function openAwake(name: string) {
    simulation.press(mesh.addressOf(name));
    open(device(name));
  }

  test.each([
    ['Door sensor', 180, [1, 39, 179, 180, 181, 360, 361]],
    ['Door sensor', 0, [19, 20, 21]],
    ['Remote', 180, [13, 191, 192, 193, 2011, 2012, 2013, 4011, 4012, 4013]],
    ['Remote', 500, [2011, 2012, 2013]],
  ])('%s gets every byte, in writes of %i', async (name, mtu, sizes) => {
    for (const size of sizes) {
      for (const isSigned of [false, true]) {
        Object.assign(updates, { mtu, wantsSecurityBytes: isSigned });
        serve(isSigned ? signed(noise(size)) : noise(size));
        const before = versionOf(name);
        openAwake(name);
        expect([size, await update(8000)]).toEqual([size, 'completed']);
        expect(updates.received.get(mesh.addressOf(name))).toEqual(noise(size));
        expect(versionOf(name)).not.toBe(before);

        expect(constant.JOIN_MESH).toBe(0);
        screen.end();
        await jest.advanceTimersByTimeAsync(3000);
        expect(constant.JOIN_MESH).toBe(1);
      }
    }
  });

  test('a device with both services takes it block by block, and only once', async () => {
    updates.services = ['checked', 'blockwise'];
    const characteristics = new Set<string>();
    openAwake('Door sensor');
    screen.listen(meshEvents, 'onDataSent', ({ uuid }) => characteristics.add(uuid));
    expect(await update()).toBe('completed');
    meshEvents.emit('onMeshStatus', 0);
    await jest.advanceTimersByTimeAsync(30_000);
    expect([...characteristics]).toEqual([constant.UUID_PEVORK_UPGRADE_CMD, constant.UUID_PEVORK_UPGRADE_DATA]);
    expect(versionOf('Door sensor')).toBe('1.9');
  });

  describe.each(['Door sensor', 'Remote'])('%s', name => {
    test.each<[string, () => unknown]>([
      ['refuses the image at the end', () => (updates.refusesImage = true)],
      ['loses the link', () => (updates.breaksAt = 3000)],
      ['has no such service', () => (updates.services = [])],
      ['is silent', () => simulation.silence(mesh.addressOf(name))],
    ])('%s: the update fails, and the phone returns to its network', async (_, spoil) => {
      openAwake(name);
      spoil();
      expect([await update(), versionOf(name)]).toEqual(['failed', '1.8']);
      screen.end();
      await jest.advanceTimersByTimeAsync(3000);
      expect([constant.JOIN_MESH, constant.IS_UPDATE]).toEqual([1, false]);
    });
  });
});

describe('a platform gateway', () => {
  const newVersions = async () => {
    const offers = lookUpOffers({ version: '3.1', ...device('Platform gateway') });
    await jest.advanceTimersByTimeAsync(100);
    return (await offers)?.map(offer => offer.newVersion);
  };

  beforeEach(async () => {
    open(device('Platform gateway'));
    gatewayAddress.ask(screen, mesh.addressOf('Platform gateway'), 3000, () => {});
    await jest.advanceTimersByTimeAsync(100);
  });

  test('goes through its steps, and is found again at another address', async () => {
    expect(await newVersions()).toEqual(['3.2']);
    const percents: number[] = [];
    screen.watch(() => percents.push(screen.state.percent));
    expect(await update(25_000)).toBe('updating');
    simulation.device('Platform gateway').settings.ip = [192, 168, 1, 7, 192, 168, 1, 1, 255, 255, 255, 0];

    const told = jest.fn();
    screen.listen(appEvents, 'gate_way_ota', told);
    expect(await update(40_000)).toBe('completed');
    expect(told).toHaveBeenCalledTimes(1);
    expect(percents.slice(7, 13)).toEqual([7, 5, 6, 7, 50, 51]);
    expect(await newVersions()).toEqual([]);
  });

  test.each<[string, number, () => unknown, number]>([
    ['refuses to start', 0, () => simulation.refuse('Platform gateway'), 1000],
    ["doesn't answer the start", 0, () => simulation.silence('Platform gateway'), 3000],
    ['falls silent while it downloads', 7000, () => simulation.silence('Platform gateway'), 12_000],
    ['never comes back', 14_000, () => simulation.silence('Platform gateway'), 1_000_000],
    ['comes back with its old version', 0, () => (updates.refusesImage = true), 1_000_000],
  ])('that %s fails', async (_, ms, spoil, within) => {
    setTimeout(spoil, ms);
    await jest.advanceTimersByTimeAsync(0);
    expect(await update(within)).toBe('failed');
    const { percent } = screen.state;
    await jest.advanceTimersByTimeAsync(10_000);
    expect(screen.state.percent).toBe(percent);
  });
});

test('a Wi-Fi gateway is told where its image lies, and Close leaves the list too', async () => {
  const told = jest.fn();
  open({ ...device('Wi Fi gateway'), uri: 'http://images.test/61721_2_4.bin' });
  screen.listen(appEvents, 'gate_way_ota', told);
  await update(100);
  expect(screen.state.modalVisible).toBe(true);
  expect(simulation.device('Wi Fi gateway').settings.wifiVersion).toEqual([2, 4]);

  screen.closeNotice();
  expect([told.mock.calls, navigation.goBackFrom.mock.calls]).toEqual([[[1]], [['list']]]);
});
