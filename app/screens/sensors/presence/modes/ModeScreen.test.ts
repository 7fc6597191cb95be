import { constant } from '../../../../core/constant';
import { appEvents } from '../../../../core/events';
import { SyncStorage } from '../../../../core/SyncStorage';
import { MeshUtil } from '../../../../mesh/MeshUtil';
import * as location from '../../../../platform/location';
import { simulation } from '../../../../platform/mesh/simulated/simulation';
import { ROOMS } from '../../../../platform/mesh/simulated/starting/home';
import { NETWORKS, SCENES } from '../../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../../platform/mesh/testing';
import { allDay, periodBetween } from '../../../common/period/period';
import { mount, navigation, settle } from '../../../common/settings/testing';
import { joinFurnishedHome, said } from '../../../testing';
import { SensorValue } from '../../choosing/sensorValues';
import { EditSensor } from '../../motion/EditSensor';
import { real } from '../../testing';
import { linkedScene, UNMANNED } from '../link';
import { closeAll, lit, openMode, sensorEntry } from '../testing';

jest.useFakeTimers();

const { OFF_TIME, INTERVAL, LUX_LIMIT } = SensorValue;
const night = { ...allDay, kind: 3 };
const violet = { hue: 50000, saturation: 65535, temperature: -1, deltaUv: 0 };

const position = jest.spyOn(location, 'currentPosition');
let home: ReturnType<typeof joinFurnishedHome>;

beforeEach(() => {
  jest.clearAllMocks();
  position.mockResolvedValue({ longitude: 0.1, latitude: 48 });
  home = joinFurnishedHome();
  said();
});

afterEach(() => {
  closeAll();
  home.end();
});

async function trigger(name: string) {
  simulation.trigger(name);
  await settle();
}

const rulesOf = (name: string, index = 0) =>
  simulation.device(name).units[index].settings.activeLimits?.map(({ type }) => type) ?? [];

test('what is saved is what happens, and is read back and written again unchanged', async () => {
  const first = await openMode('Motion sensor');
  first.choose(lit('Floor lamp', violet));
  first.setNumber(OFF_TIME, 20);
  first.setNumber(INTERVAL, 10);
  expect(first.below.rows.note('mode_of_existence')).toBe('');
  await first.finish();
  expect(first.below.rows.note('mode_of_existence')).toBe('Floor lamp');
  const link = simulation.device('Motion sensor').settings.place0;
  closeAll();

  const { rows, finish } = await openMode('Motion sensor');
  await trigger('Motion sensor');
  expect(said()).toBe('Human movement detected');
  expect(real('Floor lamp').light).toMatchObject({ on: true, level: 60 * 655, hue: 50000 });
  await settle(30_000);
  expect(real('Floor lamp').light.on).toBe(false);

  expect([rows.value('auto_off'), rows.value('trigger_interval')]).toEqual(['20s', '10s']);
  expect(rows.press('edit_sensor_new_tips13').devices).toMatchObject([{ name: 'Floor lamp', level: 60, hue: 50000 }]);
  await finish();
  expect(simulation.device('Motion sensor').settings.place0).toEqual(link);
});

test('a sensor that is given lamps on both of its screens drives those that were chosen last', async () => {
  const btAddr = mesh.addressOf('Kitchen sensor');
  const wokenAtMotion = async () => {
    const names = ['Worktop light', 'Dining lamp'] as const;
    for (const name of names) MeshUtil.onOff(mesh.addressOf(name), 0, false);
    await settle();
    await trigger('Kitchen sensor');
    return names.filter(name => real(name).light.on);
  };
  const storedTargets = () => sensorEntry(btAddr)?.controlIds.map(({ controlId }) => controlId);
  async function chooseByLink() {
    const { choose, finish } = await openMode('Kitchen sensor');
    choose(lit('Dining lamp'));
    await finish();
    await settle(10_000);
    closeAll();
  }
  await chooseByLink();
  expect(await wokenAtMotion()).toEqual(['Dining lamp']);

  const older = mount(EditSensor, { btAddr, name: 'Kitchen sensor', isLine: 1, callback() {} });
  await settle();
  older.targets.choose([lit('Worktop light')]);
  older.save();
  await settle(12_000);
  older.end();
  expect([await wokenAtMotion(), storedTargets()]).toEqual([['Worktop light'], [mesh.addressOf('Worktop light')]]);

  await chooseByLink();
  expect([await wokenAtMotion(), storedTargets()]).toEqual([['Dining lamp'], []]);
});

test('a room’s times are those of its lamps, not of a sensor that stands among them', async () => {
  const first = await openMode('Motion sensor');
  first.choose(lit(ROOMS.kitchen));
  first.setNumber(INTERVAL, 10);
  await first.finish();
  closeAll();
  real('Kitchen sensor').settings.motionStep = undefined;

  const { rows } = await openMode('Motion sensor');
  expect(rows.value('trigger_interval')).toBe('10s');
});

test('a change of mode starts afresh and clears the old targets', async () => {
  const { rows, choose, setNumber, finish } = await openMode('Presence sensor');
  setNumber(LUX_LIMIT, 50);
  expect(rows.value('illumination')).toBe('<50 Lux');
  appEvents.emit('change_mode', UNMANNED);
  expect(rows.labels()).toEqual(['unmanned_mode', 'edit_sensor_new_tips8', 'auto_off', 'effective_period']);
  expect([rows.note('edit_sensor_new_tips8'), rows.value('auto_off')]).toEqual(['', 'Never']);
  choose(lit('Bedroom lamp', { onOff: false }));
  setNumber(OFF_TIME, 60);
  await finish();
  closeAll();

  await trigger('Presence sensor');
  expect(real('Night light left')).toMatchObject({
    light: { on: false },
    settings: { motionStep: { step1Time: 0 } },
  });
  for (const name of ['Bedroom lamp', 'Presence sensor']) {
    expect(real(name).settings.motionStep).toMatchObject({ enable: 2, step1Time: 60 });
  }
  expect(real('Presence sensor').settings.activeLimits).toMatchObject([{ luxLimit: 0 }]);
  const again = await openMode('Presence sensor');
  expect([again.route, again.rows.note('edit_sensor_new_tips8')]).toEqual(['EditSensorNone', 'Bedroom lamp']);
});

test('only old lamps keep the rule, and one that the sensor drives no more loses it', async () => {
  simulation.device('Sofa left').profileVersion = 0;
  MeshUtil.getAllDevices();
  const first = await openMode('Motion sensor');
  first.choose(lit('Floor lamp'), lit(160));
  first.rows.setPeriod('effective_period', night);
  await first.finish();
  const rules = () => ['Motion sensor', 'Sofa left', 'Floor lamp'].map(name => rulesOf(name));
  expect(rules()).toEqual([[3], [3], []]);
  closeAll();

  const { rows, choose, finish } = await openMode('Motion sensor');
  expect(rows.period('effective_period')).toEqual(night);
  choose(lit('Floor lamp'));
  rows.setPeriod('effective_period', periodBetween(8, 0, 18, 30));
  await finish();
  expect(rules()).toEqual([[1], [], []]);
  expect(real('Motion sensor').settings.activeLimits).toMatchObject([{ startHour: 8, endHour: 18, endMinute: 30 }]);
});

test.each(['Presence sensor', 'Wardrobe sensor'])('%s: Done without a choice sends nothing', async name => {
  const { finish } = await openMode(name);
  const calls = recordCalls();
  await finish();
  expect([calls, navigation.goBack.mock.calls.length]).toEqual([[], 1]);
});

test('a lamp that stays silent is named, and Done can be pressed again', async () => {
  const { choose, setNumber, finish, below } = await openMode('Motion sensor');
  choose(lit('Floor lamp'), lit('Bedroom lamp'));
  setNumber(OFF_TIME, 20);
  simulation.silence('Floor lamp');
  await finish();
  await settle(10_000);
  expect([said(), navigation.goBack.mock.calls]).toEqual(['Floor lamp: Device is offline', []]);
  expect(below.rows.note('mode_of_existence')).toBe('Bedroom lamp , Floor lamp');

  simulation.silence('Floor lamp', false);
  await finish();
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
  expect(real('Floor lamp').settings.motionStep).toMatchObject({ step1Time: 20 });
});

test('of a group the lamp that is offline is named, and holds up nothing', async () => {
  simulation.unplug('Night light left');
  await settle();
  const { setNumber, finish } = await openMode('Presence sensor');
  setNumber(OFF_TIME, 90);
  await finish();
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Night light left: Device is offline', 1]);
  expect(real('Night light right').settings.motionStep).toMatchObject({ step1Time: 90 });
});

test('a lamp that has died can be replaced', async () => {
  simulation.silence('Wardrobe lamp');
  const { choose, finish } = await openMode('Wardrobe sensor');
  choose(lit('Ceiling lamp'));
  await finish();
  await settle(10_000);
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
  expect(real('Ceiling lamp').settings.motionStep).toMatchObject({ step1Time: 0, offDuration: 0 });
});

test('an old sensor that knows nothing of rules can be given another lamp for one that has died', async () => {
  home.end();
  home = joinFurnishedHome(NETWORKS.cottage);
  const first = await openMode('Old sensor');
  first.choose(lit('Table lamp'));
  await first.finish();
  closeAll();
  for (const name of ['Table lamp', 'Old sensor']) delete real(name).settings.activeLimits;

  const ask = MeshUtil.sensorMotionActiveLimitGet;
  jest.spyOn(MeshUtil, 'sensorMotionActiveLimitGet').mockImplementation((btAddr, unit) => {
    if (btAddr !== mesh.addressOf('Old sensor')) ask(btAddr, unit);
  });
  simulation.silence('Table lamp');
  const { choose, finish } = await openMode('Old sensor');
  choose(lit('Old lantern'));
  await settle(2000);
  said();
  await finish();
  await settle(10_000);
  jest.restoreAllMocks();
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 2]);
});

test('a second Done leaves alone what the first one would have', async () => {
  const { setNumber, finish } = await openMode('Presence sensor');
  setNumber(LUX_LIMIT, 50);
  simulation.silence('Presence sensor');
  await finish();
  simulation.silence('Presence sensor', false);
  await finish();
  expect(real('Presence sensor').settings.activeLimits).toMatchObject([{ luxLimit: 50 }]);
  // Another sensor may have given the lamps their light
  expect(real('Night light left').settings.motionStep).toBeUndefined();
});

test('an old sensor leaves its rule to the lamps', async () => {
  home.end();
  home = joinFurnishedHome(NETWORKS.cottage);
  const first = await openMode('Old sensor');
  first.choose(lit('Table lamp'));
  first.rows.setPeriod('effective_period', night);
  await first.finish();
  closeAll();
  real('Old sensor').settings.activeLimits = [];

  const { rows, choose, finish } = await openMode('Old sensor');
  expect(rows.period('effective_period')).toEqual(night);
  choose();
  await finish();
  expect(rulesOf('Table lamp')).toEqual([]);
  expect(simulation.device('Old sensor').settings.place0).toEqual([0, 255, 0]);
});

test('the targets of a control target bring their own light and time', async () => {
  const { rows } = await openMode('Wardrobe sensor');
  expect(rows.value('auto_off')).toBe('60s');
  expect(rows.press('edit_sensor_new_tips13').devices).toMatchObject([
    { name: 'Wardrobe lamp', onOff: true, level: 70 },
  ]);
});

test('a lamp that was driven in the older way is left alone once another takes its place', async () => {
  const { choose, finish } = await openMode('Wardrobe sensor');
  choose(lit('Ceiling lamp'));
  await finish();
  simulation.trigger('Wardrobe sensor');
  await settle();
  expect(['Wardrobe lamp', 'Ceiling lamp'].map(name => real(name).light.on)).toEqual([false, true]);
});

test('a sensor that starts a scene keeps the interval itself', async () => {
  const first = await openMode('Presence sensor');
  first.choose(linkedScene(SCENES.dinner));
  first.setNumber(INTERVAL, 40);
  await first.finish();
  closeAll();

  const { rows, setNumber, finish } = await openMode('Presence sensor');
  expect(rows.value('trigger_interval')).toBe('40s');
  setNumber(OFF_TIME, 20);
  await finish();
  expect(real('Presence sensor').settings.motionStep).toMatchObject({ step1Time: 20, offDuration: 40 });
});

test('a scene keeps its own off time, and gives way to the room with the same number', async () => {
  await trigger('Terrace sensor');
  const { rows, choose, finish } = await openMode('Terrace sensor');
  expect([rows.note('edit_sensor_new_tips13'), rows.value('auto_off')]).toEqual(['Dinner', '600s']);
  choose(lit(1));
  simulation.device('Terrace sensor').settings.linkedScene = [1, 1, 0];
  await finish();
  expect(simulation.device('Terrace sensor').settings.linkedScene).toEqual([0, 1, 0]);
});

test('the second sensor of a panel reads the rule where it wrote it', async () => {
  const first = await openMode('Switch sensor', { unitIndex: 1 });
  first.rows.setPeriod('effective_period', night);
  await first.finish();
  closeAll();
  expect(rulesOf('Switch sensor', 1)).toEqual([16 + 3]);
  expect((await openMode('Switch sensor', { unitIndex: 1 })).rows.period('effective_period')).toEqual(night);
});

test('Done waits for a silent sensor, whose late answer fills only what was not chosen', async () => {
  simulation.silence('Radar sensor');
  const { rows, screen, setNumber, finish } = await openMode('Radar sensor');
  MeshUtil.getSensorSetting(mesh.addressOf('Presence sensor'), 0);
  await settle();
  expect([rows.value('auto_off'), rows.period('effective_period')]).toEqual(['–', undefined]);
  setNumber(OFF_TIME, 90);
  simulation.silence('Radar sensor', false);
  await finish();
  expect(said()).toMatch(/has not answered/);
  expect(navigation.goBack).not.toHaveBeenCalled();

  await settle(2000);
  expect([screen.mode, rows.note('edit_sensor_new_tips8'), rows.value('auto_off')]).toEqual([2, 'Desk lamp', '90s']);
  await finish();
  expect(real('Desk lamp').settings.motionStep).toMatchObject({ enable: 2, step1Time: 90 });
});

test.each([
  ['a dark lamp', () => [lit('Floor lamp', { onOff: false })], /needs to be greater than 0/],
  ['too many lamps', () => Array.from({ length: 13 }, () => lit('Floor lamp')), /cannot hold/],
  ['a built-in scene', () => [linkedScene(256)], /cannot hold/],
])('%s: nothing is sent, and the screen stays', async (_, targets, why) => {
  const { choose, screen, below } = await openMode('Motion sensor');
  choose(...targets());
  const calls = recordCalls();
  screen.finish();
  expect(said()).toMatch(why);
  expect([calls, below.rows.note('mode_of_existence'), navigation.goBack.mock.calls]).toEqual([[], '', []]);
});

test('without a position nothing is sent', async () => {
  for (const prefix of ['', constant.UUID]) SyncStorage.putValue(`${prefix}longitude`, '0');
  position.mockReturnValue(new Promise(() => {}));
  const { screen } = await openMode('Motion sensor');
  const calls = recordCalls();
  screen.finish();
  expect([said(), calls]).toEqual(['Please turn on targeting', []]);
});
