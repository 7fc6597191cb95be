/*
 * Runs the screen for a lamp's day plan, sensors and output against a simulated mesh. The tests
 * change rows as a user would, press Save or leave, and compare what the simulated lamps then
 * hold. `edit` opens the screen, by default with periods that start by the clock and on request
 * with periods given as lengths. Times are counted in slots of ten minutes, 144 to a day, and
 * percentages are held by the lamp times 655.
 */
import { constant } from '../../../core/constant';
import type { Target } from '../../../core/screen/routeTypes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { faults } from '../../../platform/mesh/simulated/faults';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { mount, navigation, rowsOf, settle } from '../../../screens/common/settings/testing';
import { said } from '../../../screens/testing';
import { HIGH_BAYS, inWarehouse, lamp } from '../testing';
import { EditOrvineSensor } from './EditOrvineSensor';
import { EditOrvineSensorSetting } from './EditOrvineSensorSetting';

const open = inWarehouse();
const callback = jest.fn();

/**
 * `rows` looks the cards up again at each use, so it follows rows that appear when a sensor is
 * switched on. `choose` goes the user's way: it presses a row, opens the picker with what that row
 * handed on, picks and finishes.
 */
async function edit(target: Target = lamp('Aisle 1'), updateOnOff = true) {
  const screen = await open(EditOrvineSensor, { ...target, updateOnOff, callback });
  const rows = rowsOf(() => screen.cards());
  function choose(label: Parameters<typeof rows.press>[0], value: number) {
    const picker = mount(EditOrvineSensorSetting, rows.press(label));
    picker.pick(value);
    picker.finish();
  }
  return { screen, rows, choose };
}

const rangeOf = (name: string) => simulation.device(name).units[0].settings.levelRange;

// 75 % is held as 75 × 655 = 49125, and the 100 Lux on show as 10. In `funcion` 0x6c is 108, the
// slot of 18:00, and 0x0c is the slot 12, or 02:00, set for the third period. The low byte of
// `step1Para2` is the chosen level of 7.
test('a plan is written as the lamp takes it, and reads back', async () => {
  const { screen, rows, choose } = await edit();
  expect(rows.value('time2_start_time')).toBe('18:00');
  rows.turn('light_sensitive', true);
  expect(rows.value('lux_min')).toBe('100Lux');
  choose('detection_area', 75);
  choose('time3_normal_level', 7);
  choose('lux_trigger_timeout', 7200);
  screen.setTime('t3StartTime', 12);
  screen.save();
  await settle();

  const { settings } = simulation.device('Aisle 1').units[0];
  expect(settings.sensors).toEqual({ 1: { onoff: 1, sensitivity: 49125 }, 2: { onoff: 1, sensitivity: 10 } });
  expect(settings.motionStep).toEqual({
    ...{ enable: 36, step1Time: 60, funcion: 0x6c0c, step1Level: 0x641e, step1Para1: 0x5014, step1Para2: 0x3207 },
    ...{ step2Time: 300, step2Level: 0x668d, finalLevel: 100, offDuration: 7200 },
  });

  // A new screen reads the whole plan back to the same values. Saving it unchanged sends nothing,
  // yet the plan is still handed to the caller.
  const again = await edit();
  expect(again.screen.form.now).toEqual(screen.form.now);
  const calls = recordCalls();
  again.screen.save();
  await settle();
  expect(calls).toEqual([]);
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ enable: 36, maxBrightness: 100 }));
});

test('a lamp may tell an upper limit of its own', async () => {
  // Sets bits in the high byte of each daylight answer, so a limit of 10 arrives as 0x320a. Only
  // the low byte is the limit shown here, and Save has to accept such an answer as its
  // confirmation.
  faults.arriving = ({ name, payload }) => {
    const { sensorProperty, sensitivity } = payload as MeshEvents['onSensorSettingChanged'];
    const hasLimit = name === 'onSensorSettingChanged' && sensorProperty === constant.SENSOR_PROPERTY_LUMINANCE;
    return { name, payload: hasLimit ? { ...(payload as object), sensitivity: sensitivity | 0x3200 } : payload };
  };
  const { screen, rows } = await edit();
  rows.turn('light_sensitive', true);
  screen.save();
  await settle(10_000);
  expect([said(), navigation.goBack.mock.calls.length]).toEqual([undefined, 1]);
});

// Slot 72 is noon, which puts the third period between the first at 06:00 and the second at 18:00.
// Leaving the screen afterwards must send nothing either, as no output was tried.
test('periods out of order are refused, and nothing is sent, not on leaving either', async () => {
  const { screen } = await edit();
  const calls = recordCalls();
  screen.setTime('t3StartTime', 72);
  screen.save();
  screen.end();
  expect(said()).toBe('Please enter the correct time');
  expect(calls).toEqual([]);
  expect(navigation.goBack).not.toHaveBeenCalled();
});

test('without a clock the periods are lengths, and the third takes the rest of the day', async () => {
  const { screen, rows } = await edit(lamp('Aisle 1'), false);
  const lengths = ({ value } = rows) => (['time1_work_time', 'time2_work_time', 'time3_work_time'] as const).map(value);
  expect(lengths()).toEqual(['6Hour', '12Hour', '6Hour']);
  // The third length follows from the other two, so pressing its row opens no wheels.
  rows.press('time3_work_time');
  expect(screen.state.turning).toBeUndefined();

  rows.press('time1_work_time');
  // 72 slots and the 72 of the second period fill the 144 of a day, leaving nothing for the third.
  // It is refused and the wheels stay open. 71 leaves a single slot, ten minutes.
  screen.setTime('t1StartTime', 72);
  expect([said(), screen.state.turning]).toEqual(['Please enter the correct time', 't1StartTime']);
  screen.setTime('t1StartTime', 71);
  screen.save();
  await settle();
  // The high byte is the length of the first period, the low byte the end of the second: 71 + 72 =
  // 143. An `enable` of 0 goes with periods that don't follow the clock.
  expect(callback).toHaveBeenCalledWith(expect.objectContaining({ enable: 0, func: (71 << 8) | 143 }));
  expect(lengths((await edit(lamp('Aisle 1'), false)).rows)).toEqual(['11Hour50Minute', '12Hour', '10Minute']);
});

test('what is proposed in place of a plan for the clock, or of no limit, goes out with an unedited Save', async () => {
  const [unit] = simulation.device('Aisle 1').units;
  // Both sensors are on but tell no sensitivity. The screen offers 50 % and 100 Lux in its place,
  // and since the lamp doesn't hold these, they have to go out although the user changed nothing:
  // 50 × 655 = 32750, and 10.
  unit.settings.sensors = { 1: { onoff: 1, sensitivity: 0 }, 2: { onoff: 1, sensitivity: 0 } };
  const { screen } = await edit(lamp('Aisle 1'), false);
  screen.save();
  await settle();
  const { settings } = simulation.device('Aisle 1').units[0];
  expect(settings.motionStep).toMatchObject({ enable: 0, funcion: (36 << 8) | 108 });
  expect(settings.sensors).toMatchObject({ 1: { sensitivity: 32750 }, 2: { sensitivity: 10 } });
});

test.each([
  ['gets both with the next Save', true],
  ['leaves theirs as they are when the user goes back', false],
])(
  'a silent lamp of a group is waited for once, holds up neither the plan nor the output of the others, and %s',
  async (_, isAgain) => {
    simulation.silence('High bay 2');
    const { screen, rows, choose } = await edit({ ...HIGH_BAYS });
    rows.slide('orvine_output_setting', 60);
    rows.turn('light_sensitive', true);
    choose('detection_area', 75);
    const save = async () => {
      navigation.goBack.mockClear();
      // The count of `goBack` starts at zero for each Save, so the result says whether this press
      // has left the screen.
      screen.save();
      await settle(10_000);
      return [said(), navigation.goBack.mock.calls.length];
    };
    // The lamp is named once, although both output and plan failed to reach it, and the screen
    // stays open so that Save can be pressed again.
    expect(await save()).toEqual(['High bay 2: Device is offline', 0]);
    // The others have it, and it can be copied from them
    expect(callback).toHaveBeenCalledWith(expect.objectContaining({ maxBrightness: 60 }));
    simulation.silence('High bay 2', false);
    if (isAgain) expect(await save()).toEqual([undefined, 1]);
    // Leaving undoes an output that was only tried. High bay 1 took its 60 % with Save and has to
    // keep it, even though the group as a whole wasn't finished.
    screen.end();
    await settle();
    const held = (name: string) => [rangeOf(name)?.max, simulation.device(name).units[0].settings.sensors?.[1]];
    const given = [60 * 655, { onoff: 1, sensitivity: 49125 }];
    expect(held('High bay 1')).toEqual(given);
    if (isAgain) expect(held('High bay 2')).toEqual(given);
  },
);

test('a preview is undone by going back and stays with Save, above the lamp’s own minimum', async () => {
  MeshUtil.lightnessRangeSet(mesh.addressOf('Aisle 1'), 0, 10, 60, 0, 0, 0, 0);
  await settle();
  const old = rangeOf('Aisle 1');
  const tried = await edit();
  tried.rows.slide('orvine_output_setting', 90);
  await settle();
  expect(simulation.device('Aisle 1').units[0].light.level).toBe(90 * 655);
  // The lamp now answers with the range of the preview. If that were taken for its own, going back
  // would restore 90 % instead of 60.
  MeshUtil.lightnessRangeGet(mesh.addressOf('Aisle 1'), 0);
  await settle();
  tried.screen.end();
  await settle();
  expect(rangeOf('Aisle 1')).toEqual(old);

  const saved = await edit();
  saved.rows.slide('orvine_output_setting', 90);
  saved.screen.save();
  // Ending after Save mustn't restore the old range. The minimum of 10 % is kept as well, since
  // only the upper end was moved.
  saved.screen.end();
  await settle();
  expect(rangeOf('Aisle 1')).toEqual({ min: 10 * 655, max: 90 * 655 });
});

test('without an answer there is no range to try a level in, and Back leaves the lamp’s own', async () => {
  MeshUtil.lightnessRangeSet(mesh.addressOf('Aisle 1'), 0, 10, 60, 0, 0, 0, 0);
  await settle();
  const old = rangeOf('Aisle 1');
  simulation.silence('Aisle 1');
  const { screen, rows } = await edit();
  // The lamp hears again before the slide, so a level sent by mistake would reach it and show in
  // the comparison.
  simulation.silence('Aisle 1', false);
  rows.slide('orvine_output_setting', 90);
  screen.end();
  await settle();
  expect(rangeOf('Aisle 1')).toEqual(old);
});

// Switching a sensor on needs every time and level, and none is known, so Save names the first and
// shows the rows that are missing. With the sensor off again no plan is needed: only the switch
// goes out, and it arrives by a later try once the lamp hears again.
test('a silent lamp gets no range, and no plan until all of it has been chosen', async () => {
  simulation.silence('Aisle 1');
  const { screen, rows } = await edit();
  rows.turn('light_sensitive', true);
  screen.save();
  expect([said(), navigation.goBack.mock.calls]).toEqual(['Please choose: Mode 1 start time', []]);
  expect(rows.labels()).toContain('trigger_timeout');

  rows.turn('light_sensitive', false);
  const { settings } = simulation.device('Aisle 1').units[0];
  const plan = settings.motionStep;
  screen.save();
  await settle(100);
  simulation.silence('Aisle 1', false);
  await settle(3000);
  expect([settings.sensors?.[2], settings.motionStep]).toEqual([{ onoff: 0, sensitivity: 0 }, plan]);
  expect(callback.mock.lastCall[0]).toMatchObject({ maxBrightness: undefined, motionFlag: undefined });
});

// There is nothing known and nothing chosen. An empty plan handed to the caller could be copied to
// other lamps, so the callback has to stay unused.
test('Save before the lamp has answered leaves its sensors as they are, and offers nothing to copy', async () => {
  simulation.silence('Aisle 1');
  const { screen } = await edit();
  const calls = recordCalls();
  await screen.save();
  expect([calls, callback.mock.calls]).toEqual([[], []]);
  expect(navigation.goBack).toHaveBeenCalled();
});

test('neither a repeated answer nor another lamp’s undoes what is shown', async () => {
  const { rows, choose } = await edit();
  choose('trigger_timeout', 5);
  const other = await edit(lamp('Aisle 2'));
  other.choose('control_timeout', 30);
  other.screen.save();
  // Both lamps tell their plan once more while both screens listen. The first must keep its
  // unsaved 5 s against its own lamp's answer, and its 5 min against the value just saved to Aisle
  // 2.
  for (const name of ['Aisle 1', 'Aisle 2']) MeshUtil.getSensorTimeAndLevelSetting(mesh.addressOf(name), 0);
  await settle();
  expect([rows.value('trigger_timeout'), rows.value('control_timeout')]).toEqual(['5s', '5min']);
});

// Each lamp is then read on a screen of its own. Aisle 1 isn't in the group and still has 100, so
// the write didn't spread beyond the members.
test('a group is read from one member and written to all', async () => {
  const { screen, choose } = await edit(HIGH_BAYS);
  choose('time1_trigger_level', 42);
  screen.save();
  const levels = [];
  for (const name of ['High bay 1', 'High bay 2', 'Aisle 1']) levels.push((await edit(lamp(name))).screen.form.now);
  expect(levels.map(({ t1TriggerLevel }) => t1TriggerLevel)).toEqual([42, 42, 100]);
});

test('in the demo home Save only leaves', async () => {
  constant.MESH_DEMO = 1;
  (await edit()).screen.save();
  expect(navigation.goBack).toHaveBeenCalled();
  expect(callback).not.toHaveBeenCalled();
});
