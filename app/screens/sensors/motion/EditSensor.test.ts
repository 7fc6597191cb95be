import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import type { Routes } from '../../../core/screen/routes';
import { SensorUtil } from '../../../devices/SensorUtil';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { DeviceFunctionUtil } from '../../../mesh/DeviceFunctionUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { addressText } from '../../../platform/mesh/simulated/bytes';
import { scheduler } from '../../../platform/mesh/simulated/scheduler';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, ROOMS } from '../../../platform/mesh/simulated/starting/home';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { recordCalls } from '../../../platform/mesh/testing';
import { allDay, PeriodKind } from '../../common/period/period';
import { handedOn, mount, navigation, rowsOf, settle } from '../../common/settings/testing';
import { joinFurnishedHome, said } from '../../testing';
import { addressOf, enterTime, keepTheme, pressTargets, real } from '../testing';
import { EditSensor } from './EditSensor';
import { sensorRows, targetText } from './sensorRows';

jest.useFakeTimers();
keepTheme();

const night = { ...allDay, kind: PeriodKind.NIGHT };
const opened: { end(): void }[] = [];

const join = (network?: Parameters<typeof joinFurnishedHome>[0]) => opened.push(joinFurnishedHome(network));

beforeEach(() => jest.clearAllMocks());
afterEach(() => {
  for (const screen of opened.splice(0).reverse()) screen.end();
  jest.restoreAllMocks();
  said();
});

async function open(name: string, params: Partial<Routes['EditSensor']> = {}) {
  const screen = mount(EditSensor, { btAddr: addressOf(name), name, isLine: 1, callback() {}, ...params });
  opened.push(screen);
  await settle();
  const rows = rowsOf(() => [...sensorRows(screen).above, ...sensorRows(screen).below]);
  const { targets } = screen;
  return {
    screen,
    rows,
    shown: () => targets.now?.map(target => `${target.row.name} ${targetText(targets.lightOf(target))}`.trim()),
    toggle(...names: string[]) {
      screen.chooseTargets();
      pressTargets(handedOn(), ...names);
    },
    light(place: number, result: object) {
      screen.chooseLight(targets.now?.[place] as never);
      handedOn().callback(result);
    },
    async save() {
      screen.save();
      await settle(12_000);
      screen.end();
      await settle();
    },
  };
}

const litLamps = () =>
  constant.ALL_DEVICES.map(({ btAddrStr }) => simulation.device(btAddrStr))
    .filter(({ units }) => units.some(({ light }) => light.on))
    .map(({ stored }) => stored.name);

const storedTargets = (name: string) => currentNet()?.devices.find(entry => entry.name === name)?.controlIds;

describe('a motion sensor', () => {
  beforeEach(() => join());

  test.each([
    [true, 67],
    [false, 3],
  ])('is in the room that its list has; a tab for sensors: %s', async (hasTab, roomId) => {
    constant.IS_SENSOR_TAB_SHOW = hasTab;
    const { rows } = await open('Kitchen sensor');
    expect([rows.value('room'), rows.press('room').roomId]).toEqual(['Kitchen', roomId]);
    constant.IS_SENSOR_TAB_SHOW = true;
  });

  test('lights its lamp alone, as it was set, and lets it go out', async () => {
    const { rows, toggle, light, shown, save } = await open('Kitchen sensor');
    expect([rows.value('room'), rows.value('sensor_sensitivity'), shown()]).toEqual(['Kitchen', 'Medium', []]);
    toggle('Worktop light');
    light(0, { level: 40, temperature: 9000, hue: -1 });
    enterTime(rows.press('auto_off'), 20);
    rows.press('sensor_sensitivity').callback(2);
    await save();

    const before = litLamps();
    simulation.trigger('Kitchen sensor');
    await settle();
    expect(litLamps().filter(name => !before.includes(name))).toEqual(['Worktop light']);
    expect(real('Worktop light').light).toMatchObject({ level: 26200, temperature: 9000 });
    await settle(31_000);
    expect(litLamps()).toEqual(before);

    const again = await open('Kitchen sensor');
    expect(again.shown()).toEqual(['Worktop light 40%']);
    expect([again.rows.value('auto_off'), again.rows.value('sensor_sensitivity')]).toEqual(['20s', 'High']);
    expect(storedTargets('Kitchen sensor')).toEqual([
      {
        ...{ controlId: addressOf('Worktop light'), index: 0, isGroup: false, groups: [0, ROOMS.kitchen] },
        ...{ func: 4, step1Level: 26200, step1Para1: 9000, step1Para2: 0, step1Time: 20, offDuration: 0 },
        ...{ sensitivity: 65535, luxLimit: 0, timeType: 0, startHour: 0, startMin: 0, endHour: 0, endMin: 0 },
      },
    ]);
  });

  test('tells a room in one message, and singly only the lamp that missed it', async () => {
    const { toggle, rows, save } = await open('Kitchen sensor');
    toggle('Living room');
    enterTime(rows.press('auto_off'), 20);
    const single = jest.spyOn(ZiRuzUdi, 'sensorMotionStepSettingSet');
    const tellRoom = ZiRuzUdi.sensorMotionStepSettingSetGroup;
    jest.spyOn(ZiRuzUdi, 'sensorMotionStepSettingSetGroup').mockImplementation((...message) => {
      simulation.silence('Floor lamp');
      tellRoom(...message);
      simulation.silence('Floor lamp', false);
    });
    await save();
    expect(single.mock.calls.map(([address]) => addressText(address))).toEqual([addressOf('Floor lamp')]);
    expect(['Floor lamp', 'Spotlights', 'Curtain'].map(name => real(name).settings.motionStep?.step1Time)).toEqual([
      20,
      20,
      undefined,
    ]);
  });

  test('is saved also when the phone has just come back, and no device has reported yet', async () => {
    const { screen, rows, toggle } = await open('Kitchen sensor');
    toggle('Worktop light');
    enterTime(rows.press('auto_off'), 20);
    scheduler.pace = 1;
    simulation.walkAway();
    await settle();
    simulation.walkAway(false);
    await settle(350);
    expect([constant.JOIN_MESH, constant.ALL_DEVICES_UNITS]).toEqual([1, []]);
    said();
    screen.save();
    await settle(12_000);
    expect(said()).toBeUndefined();
    expect(real('Worktop light').settings.motionStep).toBeDefined();
  });

  test('gives each group its own light, and is told all their rooms at once', async () => {
    const { toggle, light, save } = await open('Kitchen sensor');
    toggle('Sofa lights', 'Night lights');
    light(0, { level: 60, hue: 60000, saturation: 30000, temperature: -1 });
    await save();
    expect(real('Sofa right').settings.motionStep).toMatchObject({ funcion: 5, step1Para1: 60000, step1Para2: 30000 });
    expect(real('Night light left').settings.motionStep?.funcion).toBe(2);
    const { sofaLights, nightLights } = GROUPS;
    expect(simulation.device('Kitchen sensor').settings.groups).toEqual(
      expect.arrayContaining([ROOMS.livingRoom, ROOMS.bedroom, sofaLights, nightLights]),
    );

    const again = await open('Kitchen sensor');
    expect(again.shown()).toEqual(['Sofa lights 60%', 'Night lights']);
    enterTime(again.rows.press('trigger_interval'), 10);
    await again.save();
    expect(real('Sofa right').settings.motionStep).toMatchObject({ funcion: 5, step1Para1: 60000, offDuration: 10 });
    expect(real('Night light left').settings.motionStep).toMatchObject({ funcion: 2, offDuration: 10 });
  });

  test('a new period takes the place of the old rule, and a target that goes loses its own', async () => {
    const first = await open('Wardrobe sensor');
    expect(first.rows.period('effective_period')).toEqual(allDay);
    first.rows.setPeriod('effective_period', night);
    await first.save();

    const rules = () => real('Wardrobe lamp').settings.activeLimits;
    const second = await open('Wardrobe sensor');
    expect(second.rows.period('effective_period')).toEqual(night);
    second.rows.setPeriod('effective_period', { kind: 1, startHour: 7, startMinute: 5, endHour: 18, endMinute: 30 });
    await second.save();
    expect(rules()).toMatchObject([{ type: 1, startHour: 7, startMinute: 5, endHour: 18, endMinute: 30 }]);

    const third = await open('Wardrobe sensor');
    third.rows.setPeriod('effective_period', allDay);
    third.toggle('Wardrobe lamp');
    await third.save();
    expect([rules(), real('Wardrobe sensor').settings.target]).toEqual([[], undefined]);
    expect(storedTargets('Wardrobe sensor')).toEqual([]);
  });

  test.each([[[]], [['Wardrobe sensor']], [['Wardrobe lamp']]])('is only renamed, with %j silent', async silent => {
    real('Wardrobe sensor').settings.sensors = { 1: { onoff: 1, sensitivity: 1000 } };
    const units = [real('Wardrobe sensor'), real('Wardrobe lamp')];
    const before = JSON.stringify(units);
    for (const name of silent) simulation.silence(name);
    const { rows, save } = await open('Wardrobe sensor');
    for (const name of silent) simulation.silence(name, false);
    rows.type('name', 'Closet sensor');
    await save();
    expect(JSON.stringify([real('Closet sensor'), real('Wardrobe lamp')])).toBe(before);
  });

  test("takes no other device's answer, and no late one over a choice", async () => {
    simulation.silence('Wardrobe sensor');
    const { rows, shown, screen } = await open('Wardrobe sensor');
    MeshUtil.getSensorSetting(addressOf('Kitchen sensor'), 0);
    MeshUtil.getSensorTimeAndLevelSetting(addressOf('Pantry lamp'), 0);
    await settle();
    expect([shown(), rows.value('sensor_sensitivity'), rows.value('auto_off')]).toEqual([undefined, '–', '–']);

    enterTime(rows.press('auto_off'), 20);
    simulation.silence('Wardrobe sensor', false);
    MeshUtil.getSensorSetting(screen.sensor.btAddr, 0);
    await settle();
    expect([shown(), rows.value('auto_off')]).toEqual([['Wardrobe lamp 70%'], '20s']);
  });

  test('keeps a target that is offline, and says that it could not be set', async () => {
    simulation.unplug('Wardrobe lamp');
    await settle();
    const { rows, shown, save } = await open('Wardrobe sensor');
    const { target } = real('Wardrobe sensor').settings;
    expect(shown()).toEqual(['Wardrobe lamp']);
    enterTime(rows.press('auto_off'), 20);
    await save();
    expect(said()).toBe('Wardrobe lamp: Device is offline');
    expect(real('Wardrobe sensor').settings.target).toEqual(target);
  });

  test.each([
    ['is known to be offline', ['Pantry lamp'], simulation.unplug],
    ['is silent', ['Pantry lamp'], simulation.silence],
    ['is silent', [], simulation.silence],
  ])('does without a lamp that %s, and is given %j', async (_, others, end) => {
    end('Wardrobe lamp');
    await settle();
    const { toggle, save } = await open('Wardrobe sensor');
    toggle('Wardrobe lamp', ...others);
    said();
    navigation.goBack.mockClear();
    await save();
    expect([said(), navigation.goBack.mock.calls]).toEqual([undefined, [[]]]);
    expect(storedTargets('Wardrobe sensor')).toMatchObject(
      others.map(name => ({ controlId: addressOf(name), step1Time: 0 })),
    );
  });

  test('gives a new lamp the times of one that it replaces, also when they are told late', async () => {
    real('Wardrobe lamp').settings.motionStep = {
      ...real('Wardrobe lamp').settings.motionStep,
      step1Time: 45,
    } as never;
    simulation.silence('Wardrobe lamp');
    const { toggle, save } = await open('Wardrobe sensor');
    simulation.silence('Wardrobe lamp', false);
    toggle('Wardrobe lamp', 'Pantry lamp');
    await settle();
    await save();
    expect(real('Pantry lamp').settings.motionStep).toMatchObject({ step1Time: 45 });
  });

  test('is saved at the second try when its lamp was silent as the screen opened', async () => {
    simulation.silence('Wardrobe lamp');
    const { rows, screen } = await open('Wardrobe sensor');
    simulation.silence('Wardrobe lamp', false);
    enterTime(rows.press('auto_off'), 20);
    navigation.goBack.mockClear();
    screen.save();
    await settle(12_000);
    expect([said(), navigation.goBack.mock.calls]).toEqual(['Wardrobe lamp: Device is offline', []]);
    screen.save();
    await settle(12_000);
    expect([said(), navigation.goBack.mock.calls]).toEqual([undefined, [[]]]);
    expect(real('Wardrobe lamp').settings.motionStep?.step1Time).toBe(20);
  });

  test('gets its name and room although a lamp is silent', async () => {
    const { rows, screen } = await open('Wardrobe sensor');
    enterTime(rows.press('auto_off'), 20);
    rows.type('name', 'Closet sensor');
    rows.press('room').callback(67);
    simulation.silence('Wardrobe lamp');
    navigation.goBack.mockClear();
    screen.save();
    await settle(12_000);
    expect([said(), navigation.goBack.mock.calls]).toEqual(['Wardrobe lamp: Device is offline', []]);
    expect(real('Closet sensor').groups).toEqual([64, 67]);

    simulation.silence('Wardrobe lamp', false);
    screen.save();
    await settle(12_000);
    expect([real('Wardrobe lamp').settings.motionStep?.step1Time, navigation.goBack.mock.calls]).toEqual([20, [[]]]);
  });

  test('says which lamp of a group is offline, and sets the others', async () => {
    simulation.unplug('Night light left');
    await settle();
    const { toggle, rows, save } = await open('Kitchen sensor');
    toggle('Night lights');
    enterTime(rows.press('auto_off'), 20);
    navigation.goBack.mockClear();
    await save();
    expect([said(), navigation.goBack.mock.calls]).toEqual(['Night light left: Device is offline', [[]]]);
    expect(real('Night light right').settings.motionStep).toMatchObject({ step1Time: 20 });
  });

  test('saves the rest when the name is refused, and keeps its room when none was ticked', async () => {
    const { screen, rows, save } = await open('Kitchen sensor');
    rows.type('name', 'What?');
    rows.press('room').callback(0);
    rows.press('sensor_sensitivity').callback(0);
    await save();
    expect([screen.nameFault, navigation.goBack.mock.calls]).toEqual(['Cannot contain special characters', []]);
    expect(real('Kitchen sensor')).toMatchObject({
      groups: [0, 3],
      settings: { sensors: { 1: { sensitivity: 6550 } } },
    });
  });

  test('is neither edited nor saved while it is offline', async () => {
    const { rows, screen } = await open('Kitchen sensor', { isLine: 0 });
    expect([rows.press('auto_off'), said()]).toEqual([undefined, 'Device is offline']);
    screen.save();
    expect(navigation.goBack).not.toHaveBeenCalled();
  });

  test('of a panel has a record of its own, beside that of the lamp with its index', async () => {
    const { rows, toggle, save } = await open('Switch sensor', { unitIndex: 1 });
    rows.type('name', 'Shower sensor');
    toggle('Floor lamp');
    const registering = jest.spyOn(StorageUtil, 'updateLowGroupName');
    await save();
    const records = currentNet()?.devices.filter(({ btAddr }) => btAddr === addressOf('Switch sensor'));
    expect(records?.filter(({ controlIds }) => controlIds.length > 0)).toMatchObject([
      { name: 'Shower sensor', index: 1, apperanceType: 'sensor' },
    ]);
    expect(records?.filter(({ name }) => name === 'Shower sensor')).toHaveLength(1);
    expect(real('Floor lamp').settings.activeLimits).toMatchObject([{ type: 0x10 }]);
    expect(registering.mock.lastCall?.[1]).toBe(records?.[0].appId);
  });

  test("on the customer's own server drives its room", async () => {
    constant.THEME_UID = constant.SELF_THEME_UID;
    const { rows, save } = await open('Kitchen sensor');
    expect(rows.value('room')).toBe('Kitchen(No config)');
    enterTime(rows.press('auto_off'), 300);
    rows.press('detection_distance').callback(40);
    rows.press('departure_delay').callback(6);
    await save();
    expect(real('Kitchen sensor').settings.sensors?.[2].sensitivity).toBe(0x2806);
    expect(real('Pantry lamp').settings.motionStep).toMatchObject({ step1Time: 300, funcion: 0 });

    const again = await open('Kitchen sensor');
    const labels = ['room', 'auto_off', 'detection_distance', 'departure_delay'] as const;
    expect(labels.map(again.rows.value)).toEqual(['Kitchen(Configured)', '300s', '160cm', '30s']);
  });
});

test("on the customer's own server a lamp that was silent still gets the times of its sensor's new room", async () => {
  join();
  constant.THEME_UID = constant.SELF_THEME_UID;
  const { rows, screen } = await open('Kitchen sensor');
  rows.press('room').callback(ROOMS.bedroom);
  simulation.silence('Bedroom lamp');
  screen.save();
  await settle(12_000);
  expect([said(), real('Kitchen sensor').groups]).toEqual(['Bedroom lamp: Device is offline', [0, ROOMS.bedroom]]);

  simulation.silence('Bedroom lamp', false);
  // The sensor tells that it drives the room, as it does when another phone asks
  SensorUtil.getSensorSettingNew(screen.sensor.btAddr);
  await settle();
  screen.save();
  await settle(12_000);
  expect(real('Bedroom lamp').settings.motionStep).toMatchObject({ step1Time: 30, funcion: 0 });
});

describe('a battery sensor', () => {
  beforeEach(() => join());

  test('of the older kind is read as soon as it wakes, and sent to sleep at the end', async () => {
    jest.spyOn(DeviceFunctionUtil, 'getDeviceFunction').mockReturnValue([]);
    const { screen, rows, shown, toggle, save } = await open('Door sensor', { isLine: 0 });
    expect([screen.waking.isPrompting, shown()]).toEqual([true, undefined]);
    expect(rows.labels()).not.toContain('sensor_sensitivity');

    simulation.trigger('Door sensor');
    await settle(2000);
    expect([screen.waking.isPrompting, shown()]).toEqual([false, []]);
    toggle('Floor lamp');
    const registering = jest.spyOn(StorageUtil, 'updateLowGroupName');
    await save();
    expect(registering).toHaveBeenCalled();
    expect(simulation.isAwake('Door sensor')).toBe(false);
    simulation.trigger('Door sensor');
    await settle();
    expect(real('Floor lamp').light.on).toBe(true);
  });

  test('is known by its app id where its record names no product', async () => {
    editNet(net => {
      for (const entry of net.devices) if (entry.name === 'Door sensor') entry.pid = 0;
    });
    const { screen } = await open('Door sensor', { isLine: 0 });
    expect(screen.waking.isPrompting).toBe(true);
  });

  test('of the newer kind gets its own screen', async () => {
    await open('Door sensor', { isLine: 0 });
    simulation.trigger('Door sensor');
    await settle(2000);
    expect(navigation.replace.mock.calls).toMatchObject([['EditSensorNew', { isLine: 1, version: '61710 1.8' }]]);
  });
});

test('a climate sensor shows what it measures, and is asked until the screen is left', async () => {
  join();
  const { rows, screen } = await open('Thermometer');
  const labels = ['temperature_sensor', 'humidity_sensor', 'current_illumination'] as const;
  expect(labels.map(rows.value)).toEqual(['22.4°C', '48.5%', '320 Lux']);
  const calls = recordCalls();
  const questions = () => calls.splice(0).filter(([name]) => name === 'vendorSend').length;
  await settle(7500);
  expect(questions()).toBe(2);
  screen.end();
  await settle(7500);
  expect(questions()).toBe(0);
});

test('a breath sensor has a lux limit and keeps the off time itself; a fixed one has no settings', async () => {
  join(NETWORKS.showroom);
  const { rows, toggle, save } = await open('Breath sensor');
  toggle('Display lamp');
  enterTime(rows.press('illumination'), 300);
  enterTime(rows.press('auto_off'), 120);
  expect([rows.value('current_illumination'), rows.value('illumination')]).toEqual(['320 Lux', '<300 Lux']);
  await save();
  expect(real('Display lamp').settings.activeLimits).toMatchObject([{ luxLimit: 300 }]);
  expect(real('Breath sensor').settings.motionStep?.step1Time).toBe(120);

  const fixed = await open('Fixed sensor');
  expect(fixed.rows.labels()).toEqual(['name', 'room', 'more_setting']);
  await fixed.save();
  expect(real('Fixed sensor').settings.target).toBeUndefined();
});

test('in the demo home all is kept in the home, and nothing is sent', async () => {
  const calls = recordCalls();
  MeshUtil.saveDemo();
  const [sensor, lamp] = ['sensor', 'light'].map(kind =>
    currentNet()?.devices.find(unit => unit.apperanceType === kind),
  );
  const params = { btAddr: sensor?.btAddr ?? '', name: sensor?.name ?? '' };
  const { rows, toggle, save } = await open('Kitchen sensor', params);
  toggle(lamp?.name ?? '');
  enterTime(rows.press('auto_off'), 120);
  rows.press('sensor_sensitivity').callback(2);
  rows.setPeriod('effective_period', night);
  calls.length = 0;
  await save();
  expect(calls).toEqual([]);

  const again = await open('Kitchen sensor', params);
  expect(again.shown()).toEqual([lamp?.name]);
  expect([again.rows.value('auto_off'), again.rows.value('sensor_sensitivity')]).toEqual(['120s', 'High']);
  expect(again.rows.period('effective_period')).toEqual(night);
});
