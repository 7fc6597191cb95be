/*
 * Drives the presence sensor's screens against a simulated mesh, and checks both what the rows
 * show and what the sensor or the stored home holds afterwards. Each test joins a furnished home,
 * opens a screen, presses rows as a user would and lets pending work settle before it looks. The
 * last group works on stored targets, partly in demo mode, where the screen shows the home's
 * records in place of answers.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { allDay } from '../../common/period/period';
import { controlTarget } from '../../common/sensing/sensorCodec';
import { navigation, settle } from '../../common/settings/testing';
import { joinFurnishedHome, said } from '../../testing';
import { real } from '../testing';
import { linkedScene, UNMANNED } from './link';
import { SensorSettingUtil } from './SensorSettingUtil';
import { closeAll, lit, openMode, openSensor, sensorEntry } from './testing';

// Time stands still until a test moves it on, so a wait such as `settle(2000)` costs no real time.
jest.useFakeTimers();

/**
 * Reassigned by the test that needs another network, so that `afterEach` ends whichever home is
 * joined last.
 */
let home: ReturnType<typeof joinFurnishedHome>;

// Mocked navigation is shared by all tests. Without clearing its calls, the checks that it has not
// been called would count those of earlier tests.
beforeEach(() => {
  jest.clearAllMocks();
  home = joinFurnishedHome();
});

// Screens are closed while their home still exists. The demo flag is a shared constant: left at 1,
// it would send the next test's screen down the demo path.
afterEach(() => {
  closeAll();
  home.end();
  constant.MESH_DEMO = 0;
});

/**
 * The promise of `save` isn't awaited directly; `settle` carries the writes through before the
 * test looks at the result.
 */
async function save({ screen }: Awaited<ReturnType<typeof openSensor>>) {
  screen.save();
  await settle();
}

// Each case gives the sensor, the label of its mode row, the targets noted there and the rows only
// its kind has. Labels are sorted on both sides, so the order of the rows isn't tested.
test.each([
  ['Motion sensor', 'mode_of_existence', '', ['sensor_sensitivity']],
  ['Wardrobe sensor', 'mode_of_existence', 'Wardrobe lamp', ['sensor_sensitivity']],
  ['Radar sensor', 'unmanned_mode', 'Desk lamp', ['current_illumination', 'sensing_parameter_configuration']],
  ['Presence sensor', 'mode_of_existence', 'Night lights', ['current_illumination', 'sensing_parameter_configuration']],
] as const)('%s shows its mode, its targets and the rows of its kind', async (name, mode, targets, own) => {
  const { rows } = await openSensor(name);
  expect(rows.note(mode)).toBe(targets);
  expect(rows.labels().sort()).toEqual([mode, 'name', 'room', 'more_setting', ...own].sort());
});

test('a link setting wins over a control target that was left behind', async () => {
  MeshUtil.sensorControlSet(mesh.addressOf('Presence sensor'), 0, ...controlTarget([lit('Floor lamp')]));
  const { rows } = await openSensor('Presence sensor');
  expect(rows.note('mode_of_existence')).toBe('Night lights');
  expect(rows.value('current_illumination')).toBe('320 Lux');
});

// Two answers are provoked that must not count: the same sensor's luminance sensitivity, and the
// settings of another sensor. The row has to stay at "High", which comes from the motion value of
// 100.
test('only the sensor’s own motion sensitivity counts, and only a chosen one is written', async () => {
  const sensors = { 1: { onoff: 1, sensitivity: 100 } };
  real('Motion sensor').settings.sensors = sensors;
  const opened = await openSensor('Motion sensor');
  const { rows, btAddr } = opened;
  MeshUtil.zeltoSensitivityGet(btAddr, 0, constant.SENSOR_PROPERTY_LUMINANCE);
  MeshUtil.getSensorSetting(mesh.addressOf('Radar sensor'), 0);
  await settle();
  expect([rows.value('sensor_sensitivity'), rows.note('mode_of_existence')]).toEqual(['High', '']);

  // Room 0 is the whole home and is refused, so group 67 stays while the new name is saved.
  // Sensitivity wasn't chosen and must still be 100.
  rows.type('name', 'Hall sensor');
  rows.press('room').callback(0);
  await save(opened);
  expect(real('Hall sensor')).toMatchObject({ groups: [64, 67], settings: { sensors } });

  // Level 0 is a real choice and goes out as 6550. Room 66 takes the place of 67, and group 64
  // stays.
  rows.press('sensor_sensitivity').callback(0);
  rows.press('room').callback(66);
  await save(opened);
  expect(real('Hall sensor')).toMatchObject({
    groups: [64, 66],
    settings: { sensors: { 1: { sensitivity: 6550 } } },
  });
});

// Offline, the edits are ignored and only the page with more settings still opens. It is pressed
// last because that navigates, which the check before it forbids.
test('an offline sensor can only be looked at, and a bad name is refused', async () => {
  simulation.silence('Motion sensor');
  const offline = await openSensor('Motion sensor', { isLine: 0 });
  offline.rows.type('name', 'Other');
  for (const row of ['work_mode', 'room', 'sensor_sensitivity'] as const) offline.rows.press(row);
  await save(offline);
  expect([said(), offline.screen.values.now.name]).toEqual(['Device is offline', 'Motion sensor']);
  expect(navigation.navigate).not.toHaveBeenCalled();
  expect(offline.rows.press('more_setting')).toMatchObject({ isLine: 0, isSensorOnOff: false, pid: 61 });

  const online = await openSensor('Radar sensor');
  online.rows.type('name', '');
  await save(online);
  expect(online.screen.state.nameFault).toBe('Please enter a name');
  expect(navigation.goBack).not.toHaveBeenCalled();
});

// Index 1 belongs to a lamp as well. The expected list has one entry, so the test also fails if
// the lamp is renamed along with the sensor.
test('the sensor of a panel is renamed, not the lamp with the same index', async () => {
  const opened = await openSensor('Switch sensor', { unitIndex: 1 });
  opened.rows.type('name', 'Shower sensor');
  await save(opened);
  const renamed = currentNet()?.devices.filter(({ name }) => name === 'Shower sensor');
  expect(renamed).toMatchObject([{ index: 1, apperanceType: 'sensor' }]);
});

// Another sensor's answer arrives first and must leave the prompt up and the screen offline. Only
// the trigger of the sensor itself unlocks the rows, which is why the room is chosen after it.
test('a battery sensor is woken by its own trigger alone, and sleeps again afterwards', async () => {
  const opened = await openSensor('Terrace sensor', { isLine: 0 });
  const { screen, rows, btAddr } = opened;
  MeshUtil.getSensorSetting(mesh.addressOf('Motion sensor'), 0);
  await settle();
  expect([screen.waking.isPrompting, screen.state.isLine]).toEqual([true, 0]);

  simulation.trigger('Terrace sensor');
  await settle(2000);
  expect([screen.waking.isPrompting, rows.note('mode_of_existence')]).toEqual([false, 'Dinner']);
  rows.press('room').callback(66);
  await save(opened);
  // Closed here and not left to `afterEach`, since the sensor is let go to sleep when its screen
  // closes, and that is checked next.
  closeAll();
  await settle();
  expect(sensorEntry(btAddr)?.group).toContain(66);
  expect(simulation.isAwake('Terrace sensor')).toBe(false);
});

test('a battery sensor with the first firmware asks for an update', async () => {
  home.end();
  home = joinFurnishedHome(NETWORKS.cottage);
  await openSensor('Gate sensor');
  simulation.trigger('Gate sensor');
  await settle(2000);
  expect(said()).toBe('For a better experience, please update the firmware.');
});

describe('stored targets', () => {
  // A function, because the address can be looked up only once `beforeEach` has joined the home;
  // the body of `describe` runs earlier.
  const sensor = () => ({ btAddr: mesh.addressOf('Motion sensor'), unitIndex: 0 });
  const conditions = { offTime: 20, interval: 5, luxLimit: 50, period: { ...allDay, kind: 3 } };

  // The second save replaces the records of the first, so only the scene is left. Sensitivity
  // comes from the mode and not from the caller: 0 for presence, 2 for unmanned.
  test('each mode stores its own presets, and reads back with the right unit', () => {
    const downLight = { ...lit('Reading lamp', { level: 100 }), index: 1 };
    SensorSettingUtil.saveExist(sensor(), [downLight, lit(160)], conditions);
    const { data, ...read } = SensorSettingUtil.initDemoData(sensor());
    expect(data.map(({ name }) => name)).toEqual(['Reading lamp(Down light)', 'Sofa lights']);
    expect(read).toMatchObject({ ...conditions, sensitivity: 0, roomId: 67, pid: 61 });
    expect(sensorEntry(sensor().btAddr)?.controlIds[0]).toMatchObject({ func: 4, step1Level: -1 });

    SensorSettingUtil.saveNone(sensor(), [linkedScene(77)], 60, allDay);
    expect(SensorSettingUtil.initDemoData(sensor())).toMatchObject({
      ...{ offTime: 60, interval: 0, luxLimit: 0, sensitivity: 2 },
      data: [{ name: '77', apperanceType: 'scene' }],
    });
  });

  // The records are stored before the screen opens, as it reads them when mounted. Sensitivity is
  // kept per target, so level 2 has to reach both records as 65535.
  test('the demo home shows them, and Save stores name, room and sensitivity', async () => {
    const targets = [lit('Floor lamp'), lit('Bedroom lamp')];
    SensorSettingUtil.saveData(sensor(), { name: 'Hall' }, targets, { ...conditions, sensitivity: 1 });
    constant.MESH_DEMO = 1;
    const opened = await openSensor('Motion sensor');
    const { rows, btAddr } = opened;
    expect([rows.note('mode_of_existence'), rows.value('sensor_sensitivity')]).toEqual([
      'Bedroom lamp , Floor lamp',
      'Medium',
    ]);
    rows.type('name', 'Porch');
    rows.press('room').callback(65);
    rows.press('sensor_sensitivity').callback(2);
    await save(opened);
    const high = { sensitivity: 65535 };
    expect(sensorEntry(btAddr)).toMatchObject({ name: 'Porch', group: [64, 65], controlIds: [high, high] });
  });

  // The page below learns of the new mode by event, and its row changes label from presence to
  // unmanned without being opened again.
  test('in the demo home a new mode and its lamps show on the page below', async () => {
    constant.MESH_DEMO = 1;
    const { below, choose, finish } = await openMode('Motion sensor');
    appEvents.emit('change_mode', UNMANNED);
    choose(lit('Floor lamp'));
    await finish();
    expect(below.rows.note('unmanned_mode')).toBe('Floor lamp');
  });
});
