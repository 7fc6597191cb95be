import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import type { NamedTarget } from '../../../core/screen/routeTypes';
import type { Navigation } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, ROOMS } from '../../../platform/mesh/simulated/starting/home';
import { mount, navigation, rowsOf, settle } from '../../common/settings/testing';
import { choosing, namesOf } from '../../common/targets/testing';
import { joinFurnishedHome, said } from '../../testing';
import { addressOf, enterTime, real } from '../testing';
import { EditW7Sensor } from './EditW7Sensor';
import { EditZeltoGroup } from './EditZeltoGroup';
import { EditZeltoSensor } from './EditZeltoSensor';
import { EditZeltoSensorSetting } from './EditZeltoSensorSetting';

jest.useFakeTimers();

const opened: { end(): void }[] = [];
beforeEach(() => {
  jest.clearAllMocks();
  opened.push(joinFurnishedHome());
});
afterEach(() => {
  for (const screen of opened.splice(0)) screen.end();
});

const lamp = (name: string) => ({ controlId: addressOf(name), unitIndex: 0, isGroup: false, name });
const nightLights = { controlId: GROUPS.nightLights, unitIndex: 0, isGroup: true, name: 'Night lights' };
const members = ['Night light left', 'Night light right'];

async function open(Form: typeof EditZeltoSensor | typeof EditW7Sensor, target: NamedTarget) {
  const screen = new Form(target, navigation as unknown as Navigation);
  screen.mounted();
  opened.push(screen);
  await settle();
  const rows = rowsOf(() => screen.cards());
  return {
    screen,
    rows,
    pick(label: Parameters<typeof rows.press>[0], name: string) {
      const list = mount(EditZeltoSensorSetting, rows.press(label));
      list.pick(list.state.table.options.find(option => option.name === name)?.value ?? Number.NaN);
      list.finish();
    },
    async save() {
      screen.save();
      screen.end();
      await settle(2000);
    },
  };
}

describe('the motion and daylight sensor of lamps', () => {
  test('is written to a whole group, also after the screen has closed, and read back', async () => {
    const { rows, pick, save } = await open(EditZeltoSensor, nightLights);
    pick('hold_time', '3min');
    pick('stand_by_period', '∞');
    pick('detection_area', '100%');
    pick('daylight_sensor', 'Disable');
    rows.turn('daylight_priority', false);
    await save();
    for (const name of members) {
      expect(real(name).settings).toMatchObject({
        motionStep: { step1Time: 180, funcion: 4, step1Level: 0, step2Time: 15300, step2Level: 32750 },
        sensors: { 1: { sensitivity: 65535 }, 2: { onoff: 0, sensitivity: 0 } },
      });
    }
    const again = await open(EditZeltoSensor, nightLights);
    const labels = ['hold_time', 'stand_by_dim_level', 'stand_by_period', 'detection_area', 'daylight_sensor'] as const;
    expect(labels.map(again.rows.value)).toEqual(['3min', '50%', '∞', '100%', 'Disable']);
  });

  test('is read from a member that is in no other group', async () => {
    MeshUtil.addDeviceGroup(GROUPS.sofaLights, addressOf(members[0]), 0);
    MeshUtil.sensorSetTimeAndLevel(addressOf(members[1]), 0, 90, 4, 0, 0, 0, 0);
    await settle();
    MeshUtil.getAllDevices();
    await settle();
    const { rows } = await open(EditZeltoSensor, nightLights);
    MeshUtil.getSensorTimeAndLevelSetting(addressOf(members[0]), 0);
    await settle();
    expect(rows.value('hold_time')).toBe('1.5min');
  });

  test('is switched off by a sensitivity of 0, and on again at 50 %', async () => {
    for (const [isOn, sensitivity] of [
      [false, 0],
      [true, 32750],
    ] as const) {
      const { rows, save } = await open(EditZeltoSensor, lamp('Pantry lamp'));
      expect(rows.labels().includes('detection_area')).toBe(!isOn);
      rows.turn('motion_on_off', isOn);
      await save();
      expect(real('Pantry lamp').settings.sensors?.[1].sensitivity).toBe(sensitivity);
    }
  });

  test('is sent in several messages, which end when another network is joined', async () => {
    const { screen, rows, pick } = await open(EditZeltoSensor, lamp('Pantry lamp'));
    rows.turn('motion_on_off', false);
    rows.turn('daylight_priority', false);
    pick('hold_time', '3min');
    screen.save();
    await settle(600);
    appEvents.emit('join_mesh', 'other');
    await settle(2000);
    const { sensors, motionStep } = real('Pantry lamp').settings;
    expect([sensors?.[1].sensitivity, sensors?.[2].onoff, motionStep]).toEqual([0, 0, undefined]);
  });

  test('stays on show when a lamp falls silent, and is taken the next time', async () => {
    const { screen, pick } = await open(EditZeltoSensor, lamp('Pantry lamp'));
    pick('hold_time', '3min');
    simulation.silence('Pantry lamp');
    navigation.goBack.mockClear();
    screen.save();
    await settle(10_000);
    expect([said(), navigation.goBack.mock.calls]).toEqual(['Operation failed', []]);
    simulation.silence('Pantry lamp', false);
    screen.save();
    await settle();
    expect([real('Pantry lamp').settings.motionStep?.step1Time, navigation.goBack.mock.calls]).toEqual([180, [[]]]);
  });
});

describe.each([
  ['motion and daylight', EditZeltoSensor],
  ['the two steps', EditW7Sensor],
] as const)('%s of the lamps of a group', (_, Form) => {
  const isW7 = Form === EditW7Sensor;
  const held = () => members.map(name => real(name).settings.motionStep?.step1Time);
  const choose = ({ screen }: Awaited<ReturnType<typeof open>>, seconds: number) =>
    screen instanceof EditW7Sensor
      ? screen.form.choose({ step1Time: seconds })
      : screen.form.choose({ holdTime: seconds });

  test('get what one of them missed; a silent one is named and gets it with the next Save, an absent one holds up nothing', async () => {
    const page = await open(Form, nightLights);
    async function save() {
      navigation.goBack.mockClear();
      said();
      page.screen.save();
      await settle(12_000);
      return [said(), navigation.goBack.mock.calls.length];
    }
    choose(page, 90);
    simulation.lose();
    expect([await save(), held()]).toEqual([
      [undefined, 1],
      [90, 90],
    ]);

    choose(page, 120);
    simulation.silence(members[1]);
    expect([await save(), held()]).toEqual([
      ['Night light right: Device is offline', 0],
      [120, 90],
    ]);
    simulation.silence(members[1], false);
    expect([await save(), held()]).toEqual([
      [undefined, 1],
      [120, 120],
    ]);

    choose(page, 180);
    simulation.unplug(members[1]);
    await settle();
    expect([await save(), held()]).toEqual([
      ['Night light right: Device is offline', 1],
      [180, 120],
    ]);
  });

  test('are read from another when the first is silent', async () => {
    simulation.silence(members[0]);
    real(members[1]).settings.motionStep = undefined;
    MeshUtil.sensorSetTimeAndLevel(addressOf(members[1]), 0, 90, 4, 0, 0, 0, 0);
    const { rows } = await open(Form, nightLights);
    await settle(12_000);
    expect(rows.isOn(isW7 ? 'on_off' : 'motion_on_off')).toBeDefined();
    expect(rows.value(isW7 ? 'step1_time' : 'hold_time')).toBe(isW7 ? '1Min30s' : '1.5min');
  });
});

describe('the two steps of lamps', () => {
  test('keep their colour temperature, and what was chosen outlasts a later answer', async () => {
    const { rows, save } = await open(EditW7Sensor, nightLights);
    enterTime(rows.press('step1_time'), 3661);
    enterTime(rows.press('step2_time'), 120);
    rows.slide('step2_level', 20);
    const colours = rows.press('step1_level');
    MeshUtil.getSensorGroupTimeAndLevelSetting(GROUPS.nightLights);
    await settle();
    colours.callback({ level: 80 });
    expect([rows.value('step1_time'), rows.value('step2_time')]).toEqual(['1Hour1Min1s', '2Min']);
    await save();
    for (const name of members) {
      const steps = { step1Time: 3661, step1Level: 52400, step1Para1: 32768, step2Time: 120, step2Level: 13100 };
      expect(real(name).settings.motionStep).toMatchObject(steps);
    }
  });

  test('stay as they are when sensing is switched off', async () => {
    const { rows, save } = await open(EditW7Sensor, lamp('Pantry lamp'));
    enterTime(rows.press('step1_time'), 90);
    rows.turn('on_off', false);
    expect(rows.labels()).toEqual(['on_off']);
    await save();
    expect(real('Pantry lamp').settings).toEqual({ sensors: { 1: { onoff: 0, sensitivity: 32750 } } });
  });
});

test.each([EditZeltoSensor, EditW7Sensor])('%p writes nothing that a silent lamp has not told', async Form => {
  simulation.silence('Pantry lamp');
  const { save } = await open(Form, lamp('Pantry lamp'));
  await open(Form, lamp('Cooker lamp'));
  simulation.silence('Pantry lamp', false);
  await save();
  expect(real('Pantry lamp').settings).toEqual({});
});

test('a time for a silent lamp waits for the other values of its message', async () => {
  simulation.silence('Pantry lamp');
  const { screen, pick } = await open(EditZeltoSensor, lamp('Pantry lamp'));
  pick('hold_time', '3min');
  navigation.goBack.mockClear();
  screen.save();
  expect(said()).toBe('Please choose: Stand-by dim level');
  expect(navigation.goBack).not.toHaveBeenCalled();
});

describe('a new group', () => {
  async function create(roomId: number, ...names: string[]) {
    const screen = mount(EditZeltoGroup, { roomId });
    opened.push(screen);
    choosing(screen.chooser).press(...names);
    screen.create('Corner');
    await settle(15_000);
    const groupId = currentNet()?.groups.find(({ name }) => name === 'Corner')?.groupId;
    return { screen, joined: names.filter(name => real(name).groups.includes(groupId ?? -1)) };
  }

  test('takes units of its room, also those that are in a group already', async () => {
    const { screen, joined } = await create(ROOMS.bedroom, 'Bedroom lamp', members[0]);
    expect(joined).toEqual(['Bedroom lamp', members[0]]);
    expect(namesOf(screen.chooser.rows)).not.toContain('Pantry lamp');
    expect(navigation.goBack).toHaveBeenCalledTimes(1);
  });

  test('is not held up by a silent lamp, which is named', async () => {
    simulation.silence('Pantry lamp');
    const { screen, joined } = await create(ROOMS.kitchen, 'Pantry lamp', 'Cooker lamp');
    expect([joined, namesOf(screen.state.failed)]).toEqual([['Cooker lamp'], ['Pantry lamp']]);
    screen.closeFailed();
    expect(navigation.goBack).toHaveBeenCalledTimes(1);
  });
});
