import { HomeMeshApi } from '../../../cloud/HomeMeshApi';
import { RemoteUtil } from '../../../cloud/RemoteUtil';
import { logIn, withCloud } from '../../../cloud/testing';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, editNet } from '../../../core/home/homes';
import type { RhythmPoint, SensorControlEntry } from '../../../core/home/homeTypes';
import { Loading } from '../../../core/screen/Loading';
import type { Navigation } from '../../../core/screen/Screen';
import { SensorUtil } from '../../../devices/SensorUtil';
import { SensorModeConstant } from '../../../devices/sensorLink';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { macAddress } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { astroTexts } from '../../../mesh/rhythm/astro';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { HOME } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { world } from '../../../platform/mesh/simulated/world';
import { share } from '../../scenes/testing';
import { joinFurnishedHome, said } from '../../testing';
import { RoomDevice } from '../RoomDevice';

const wait = (ms = 1000) => jest.advanceTimersByTimeAsync(ms);

let home: ReturnType<typeof joinFurnishedHome>;
let page: RoomDevice;
let lost: string;
const dialog = () => page.replacement.state;

/** A lamp breaks, or is only reset. */
async function lose(name: string, isBroken = true) {
  lost = mesh.addressOf(name);
  simulation.otherPhone.deleteDevice(lost);
  simulation.silence(lost, isBroken);
  MeshUtil.getAllDevices();
  await wait();
}

/** The user asks for another one in its place, and looks for that. */
async function search() {
  const row = page.state.list.rows.find(({ controlId }) => controlId === lost);
  if (!row) throw new Error(`${lost} is not listed`);
  page.openMenu(row);
  const [first] = page.adding.row.actions(row);
  expect(first.label).toBe('Config migration');
  page.adding.close();
  first.onPress();
  page.replacement.search();
  await wait(3000);
}

async function choose(btAddr: string) {
  page.replacement.choose(btAddr);
  page.replacement.confirm();
  await wait(30_000);
}

beforeEach(async () => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
  page = new RoomDevice({ roomId: 2, name: 'Bedroom', apperanceType: 'light' }, {} as Navigation);
  page.mounted();
  said();
});
afterEach(() => {
  page.end();
  home.end();
  jest.useRealTimers();
});

test('a new lamp takes the place of a broken one', async () => {
  await lose('Wardrobe lamp');
  StorageUtil.updateSceneName(7, 'Evening');
  editNet(net => {
    const lamp = net.devices.find(({ btAddr }) => btAddr === lost);
    const points = ['', '', '', '22:30', '', ''].map((time, key) => ({ key, time, level: 100, temp: 10, flag: false }));
    Object.assign(lamp ?? {}, { maxBrightness: 80, isRhythmOpen: true, rhythmData: points });
    const member = { controlId: lost, index: 0, name: '', isGroup: false, isLevel: true };
    const item = [
      { ...member, level: 40 },
      { ...member, level: 90 },
    ];
    net.scene.push({ sceneId: 7, name: 'Evening', icon: 0, sort: 0, item });
    net.quick.push({ controlId: lost, index: 0, name: 'Old name', type: 'light' });
  });

  await search();
  const [{ btAddr }] = dialog().found;
  expect(constant.IS_SCAN_DEVICE).toBe(true);
  await choose(btAddr);
  expect(constant.IS_SCAN_DEVICE).toBe(false);

  const { stored, units } = simulation.device(btAddr);
  expect(stored.name).toBe('Wardrobe lamp');
  expect(units[0]).toMatchObject({
    groups: [0, 2],
    scenes: { 7: { light: { level: 40 * 655 } } },
    settings: { levelRange: { min: 0, max: 80 * 655 }, fadeTime: 3000, rhythm: 1 },
  });
  expect(units[0].settings.astroPoints?.[4]).toEqual({
    index: 4,
    offsetMinute: 1352,
    funcId: 4,
    funcPara: [255, 255, 150, 25, 0, 0],
  });

  const net = currentNet();
  const names = net?.devices.filter(device => [lost, btAddr].includes(device.btAddr)).map(device => device.btAddr);
  expect(names).toEqual([btAddr]);
  expect(net?.quick).toMatchObject([{ controlId: btAddr, name: 'Wardrobe lamp' }]);
  expect(net?.scene.at(-1)?.item?.map(({ controlId }) => controlId)).toEqual([btAddr]);
  expect([said(), page.backPressed(), constant.ADD_SINGLE_BTADDR]).toEqual(['Successful operation', false, '']);
  expect(page.state.list.rows.find(({ name }) => name === 'Wardrobe lamp')).toMatchObject({ isLine: 1 });
});

test('through the cloud, where the phone finds no device, no other lamp is offered', async () => {
  await lose('Wardrobe lamp');
  const row = page.state.list.rows.find(({ controlId }) => controlId === lost) as ControlRow;
  const onCloud = jest.replaceProperty(RemoteUtil, 'SET_DATA_TRANSMIT_BY_BLE', false);
  expect(page.adding.row.actions(row).map(({ label }) => label)).not.toContain('Config migration');
  onCloud.restore();
});

test('panels and sensors drive the new lamp', async () => {
  const [panel, oldPanel, sensor] = ['Kitchen panel', 'Old panel', 'Radar sensor'].map(mesh.addressOf);
  const lamp = { controlId: mesh.addressOf('Wardrobe lamp'), index: 0, isGroup: false, apperanceType: 'light' };
  const { BTN_FUNC_ONOFF_TOGGLE } = constant;
  MeshUtil.buttonSetting(panel, [lamp], 5, BTN_FUNC_ONOFF_TOGGLE, 3, true, false);
  MeshUtil.buttonSetting(oldPanel, [lamp], 2, BTN_FUNC_ONOFF_TOGGLE, 3, false, false);
  const target = { ...lamp, isLevel: true, level: 60 };
  SensorUtil.sensorLinkDeviceNew(sensor, [target], SensorModeConstant.SENSOR_MODE_EXIT, 30);
  await wait();
  await lose('Wardrobe lamp');
  await search();
  const [{ btAddr }] = dialog().found;
  await choose(btAddr);

  const light = () => simulation.device(btAddr).units[0].light;
  const isOn = () => light().on;
  const before = isOn();
  simulation.press(panel, 5);
  expect(isOn()).toBe(!before);
  simulation.press(oldPanel, 2);
  expect(isOn()).toBe(before);
  simulation.trigger(sensor);
  expect(light()).toMatchObject({ on: true, level: 60 * 655 });
});

test('the user sees for how long they have to wait, however many panels and sensors are silent', async () => {
  await lose('Wardrobe lamp');
  await search();
  const [{ btAddr }] = dialog().found;
  const asked = constant.ALL_DEVICES_UNITS.filter(unit => ['switch', 'sensor'].includes(unit.apperanceType));
  for (const { controlId } of asked) simulation.silence(controlId);
  page.replacement.choose(btAddr);
  page.replacement.confirm();
  await wait(5000);
  const waits: boolean[] = [];
  for (; page.backPressed(); await wait(5000)) waits.push(Loading.tip.value !== undefined);
  expect([new Set(waits), Loading.tip.value]).toEqual([new Set([true]), undefined]);
  expect(new Set(dialog().failed).size).toBe(new Set(asked.map(({ controlId }) => controlId)).size);
});

test.each([
  ['drives the new lamp', undefined, []],
  ['is named when it is silent', simulation.silence, ['Motion sensor']],
  ['is named when it keeps the lost lamp', simulation.refuse, ['Motion sensor']],
])('a sensor that another phone has set up %s', async (_, spoil, failed) => {
  const sensor = mesh.addressOf('Motion sensor');
  const targetOf = (btAddr: string) => [...macAddress(btAddr), 1].map(byte => byte & 0xff);
  MeshUtil.sensorControlSet(sensor, 0, targetOf(mesh.addressOf('Wardrobe lamp')), 1);
  await wait();
  await lose('Wardrobe lamp');
  await search();
  const [{ btAddr }] = dialog().found;
  spoil?.(sensor);
  await choose(btAddr);
  expect(dialog().failed).toEqual(failed);

  spoil?.(sensor, false);
  if (spoil) page.replacement.goOn();
  await wait(10_000);
  expect([said(), dialog().failed]).toEqual(['Successful operation', []]);
  expect(simulation.device(sensor).units[0].settings.target?.controlTarget).toEqual(targetOf(btAddr));
});

test.each([
  ['Kitchen panel', true, simulation.silence],
  ['Kitchen panel', true, simulation.refuse],
  ['Old panel', false, simulation.silence],
  ['Old panel', false, simulation.refuse],
])(
  '%s (newer: %s) is named when it keeps the lost lamp, and drives the new one after a retry',
  async (name, isNew, spoil) => {
    const lamp = { controlId: mesh.addressOf('Wardrobe lamp'), index: 0, isGroup: false, apperanceType: 'light' };
    MeshUtil.buttonSetting(mesh.addressOf(name), [lamp], 2, constant.BTN_FUNC_ON, 3, isNew, false);
    await wait();
    await lose('Wardrobe lamp');
    await search();
    const [{ btAddr }] = dialog().found;
    spoil(name);
    await choose(btAddr);
    expect([dialog().dialog, dialog().failed, said()]).toEqual([
      'failed',
      [name],
      'There is a device configuration failure',
    ]);

    spoil(name, false);
    MeshUtil.onOff(btAddr, 0, false);
    page.replacement.goOn();
    await wait(10_000);
    simulation.press(name, 2);
    expect([dialog().dialog, said(), simulation.device(btAddr).units[0].light.on]).toEqual([
      undefined,
      'Successful operation',
      true,
    ]);
  },
);

describe('with a copy of the home elsewhere', () => {
  const cloud = withCloud();
  afterEach(() => Object.assign(constant, { NET_AUTHORITY: '', THEME_UID: constant.DEFAULT_THEME_UID }));

  async function replace() {
    await lose('Wardrobe lamp');
    await search();
    const [{ btAddr }] = dialog().found;
    await choose(btAddr);
    return btAddr;
  }

  test('a shared home has the new lamp in its scenes', async () => {
    const item = [{ controlId: mesh.addressOf('Wardrobe lamp'), index: 0, name: 'Wardrobe lamp', isGroup: false }];
    const { scenes } = share(cloud, [{ sceneId: 7, name: 'Evening', icon: 0, sort: 0 }]);
    editNet(net => net.scene.push({ sceneId: 7, name: 'Evening', icon: 0, sort: 0, item }));
    const bdAddr = await replace();
    expect(scenes[0].items).toMatchObject([{ bdAddr, unit: 0 }]);
  });

  test("the customer's own server has it with its name and room", async () => {
    logIn();
    Object.assign(constant, { THEME_UID: '14', MESH_ID: '77', UUID: (await HomeMeshApi.createHome('Flat'))?.uid });
    const bdAddr = await replace();
    expect(cloud.records.homes[0].devices).toMatchObject([
      { bdAddr, unitList: [{ name: 'Wardrobe lamp', groupIds: [0, 2] }] },
    ]);
  });
});

test('a sensor without a configuration gets its new target, and the lamp its rules', async () => {
  const sensor = mesh.addressOf('Motion sensor');
  await lose('Wardrobe lamp');
  const control = (more: Partial<SensorControlEntry>) =>
    ({
      ...{ controlId: lost, isGroup: false, step1Time: 60, func: 3, step1Level: 32750, step1Para1: 0, step1Para2: 0 },
      ...{
        offDuration: 5,
        sensitivity: 6550,
        luxLimit: 20,
        timeType: 1,
        startHour: 8,
        startMin: 30,
        endHour: 9,
        endMin: 0,
      },
      ...more,
    }) as SensorControlEntry;
  editNet(net => {
    for (const device of net.devices) if (device.btAddr === sensor) device.controlIds = [control({})];
  });
  await search();
  const [{ btAddr }] = dialog().found;
  await choose(btAddr);

  const { settings } = simulation.device(btAddr).units[0];
  expect(settings.motionStep).toMatchObject({ step1Time: 60, funcion: 3, step1Level: 32750, offDuration: 5 });
  expect(settings.activeLimits).toMatchObject([{ type: 1, luxLimit: 20, startHour: 8, startMinute: 30, endHour: 9 }]);
  const { target } = simulation.device(sensor).units[0].settings;
  expect(target).toEqual({
    controlType: 1,
    controlTarget: [
      ...btAddr
        .split(':')
        .reverse()
        .map(byte => Number.parseInt(byte, 16)),
      1,
    ],
  });
  expect(currentNet()?.devices.find(device => device.btAddr === sensor)?.controlIds).toMatchObject([
    { controlId: btAddr },
  ]);
});

test('every unit of a device finds its own place', async () => {
  page.end();
  page = new RoomDevice({ roomId: 4, name: 'Office', apperanceType: 'light' }, {} as Navigation);
  page.mounted();
  await lose('Reading lamp');
  editNet(net => {
    for (const unit of net.devices) if (unit.btAddr === lost) unit.transitionTime = 1000 + unit.index;
  });
  const btAddr = simulation.place('sensorDeskLamp');
  await search();
  await choose(btAddr);
  expect(simulation.device(btAddr).units.map(({ settings }) => settings.fadeTime)).toEqual([1000, 1001]);
  expect(currentNet()?.devices.filter(unit => unit.btAddr === btAddr)).toHaveLength(2);
});

test('the sensor of a panel is known by its new address, on every phone', async () => {
  const registered = () => world.networks.get(HOME.id)?.batteryDevices ?? {};
  await lose('Switch sensor');
  const { [lost]: known, ...others } = registered();
  await search();
  const btAddr = simulation.place('switchSensor');
  await wait(3000);
  await choose(btAddr);
  ZiRuzUdi.allStoreDeviceNames();
  await wait();
  expect(registered()).toEqual({ ...others, [btAddr]: known });
  expect(currentNet()?.devices.some(unit => unit.btAddr === lost)).toBe(false);
});

test('a lamp that was only reset gets everything back', async () => {
  await lose('Wardrobe lamp', false);
  StorageUtil.updateSceneName(7, 'Evening');
  editNet(net => {
    for (const device of net.devices) if (device.btAddr === lost) device.sceneVersion = 5;
    const item = [{ controlId: lost, index: 0, name: '', isGroup: false, isLevel: true, level: 40 }];
    net.scene.push({ sceneId: 7, name: 'Evening', icon: 0, sort: 0, item });
  });
  await search();
  // Meanwhile the devices are read
  jest.spyOn(ZiRuzUdi, 'storeDeviceName').mockImplementationOnce(() => {});
  await choose(lost);
  expect(simulation.device(lost)).toMatchObject({
    stored: { name: 'Wardrobe lamp' },
    units: [{ groups: [0, 2], scenes: { 7: { light: { level: 40 * 655 } } } }],
  });
  expect(currentNet()?.devices.filter(({ btAddr }) => btAddr === lost)).toMatchObject([{ group: [0, 2] }]);
});

test.each<[string, () => void]>([
  ['closed', () => page.replacement.close()],
  ['left', () => page.end()],
])('the search ends when it is %s', async (_, end) => {
  await lose('Wardrobe lamp');
  await search();
  end();
  await wait();
  const heard = jest.fn();
  const subscription = appEvents.addListener('scan_data', heard);
  await wait(10_000);
  subscription.remove();
  expect(heard).not.toHaveBeenCalled();
});

test('only new devices of the same kind are offered, and one has to be chosen', async () => {
  await lose('Wardrobe lamp');
  await search();
  expect(dialog().found).toMatchObject([{ pid: 62 }]);
  page.replacement.confirm();
  expect([said(), dialog().dialog]).toEqual(['Please choose', 'searching']);
});

test('another device that is added takes over nothing', async () => {
  await lose('Wardrobe lamp');
  await search();
  const [{ btAddr }] = dialog().found;
  const other = simulation.place('dimmer');
  page.replacement.choose(btAddr);
  simulation.silence(btAddr);
  page.replacement.confirm();
  MeshUtil.addSingleDevice(other, 0);
  await wait(30_000);
  expect(simulation.device(other).units[0].groups).toEqual([]);
  expect(currentNet()?.devices.some(device => device.btAddr === lost)).toBe(true);
});

test.each([
  ['22:30', 1352],
  ['07:05', 427],
  ['', 0],
])('with bedtime at "%s" the night light begins at minute %i', (time, minute) => {
  const points = ['', '', '', time, '', ''].map(each => ({ time: each, level: 0, temp: 0 }) as RhythmPoint);
  const minutes = astroTexts(points).map(point => JSON.parse(point).offsetMinute);
  expect(minutes).toEqual([0, 0, 0, 0, minute, 0]);
});
