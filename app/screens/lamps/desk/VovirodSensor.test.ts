/*
 * Exercises the sensor screen of a desk lamp from opening to Save, against a simulated mesh with
 * fake timers. A test opens the screen, usually lets the lamp's answers come in, and plays the
 * screens it navigates to by calling the callback that was handed on. Results are then read from
 * the screen's values, the simulated lamp, the mesh calls or the toast. Reopening the screen shows
 * what the lamp really kept.
 */
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { VovirodUtil } from '../../../devices/lamps/VovirodUtil';
import { findUnit } from '../../../mesh/units/lookups';
import * as location from '../../../platform/location';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { allDay, PeriodKind } from '../../common/period/period';
import { handedOn, mount, navigation, settle } from '../../common/settings/testing';
import { joinFurnishedHome, said } from '../../testing';
import { replyOf } from '../testing';
import { ofUnit } from './deskSensing';
import { VovirodSensor } from './VovirodSensor';

async function open() {
  const btAddr = mesh.addressOf('Reading lamp');
  const screen = mount(VovirodSensor, { btAddr, name: 'Desk', unitIndex: 0, callback() {} });
  await settle();
  return screen;
}

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  jest.spyOn(HttpUtils, 'getNetInfo').mockResolvedValue(true);
  // This promise stays pending, so no position arrives from the phone while a test runs.
  jest.spyOn(location, 'currentPosition').mockReturnValue(new Promise(() => {}));
  home = joinFurnishedHome();
});
afterEach(() => {
  home.end();
  jest.useRealTimers();
});

test('what was saved is read again, also after the period has changed', async () => {
  let screen = await open();
  screen.editLight(0);
  // 13100 is 20 times 655, so it is expected back as 20 percent.
  handedOn().callback({ level: 80, temperature: 13100, isTouched: true });
  screen.editTime(0);
  handedOn().callback({ time: 20 });
  screen.editFinalLevel(0);
  handedOn().callback({ level: 5 });
  screen.editInterval();
  handedOn().callback({ time: 90 });

  // The second round changes only the period, so the other values have to survive being read from
  // the lamp and saved once more.
  for (const kind of [PeriodKind.NIGHT, PeriodKind.DAY]) {
    screen.values.choose({ period: { ...allDay, kind } });
    screen.save();
    await settle(2000);
    screen.end();
    screen = await open();
    expect(screen.shown).toMatchObject({ isMotionSensor: true, interval: 90, period: { kind } });
    expect(screen.shown.lights[0]).toEqual({ isTicked: true, level: 80, temperature: 20, time: 20, finalLevel: 5 });
  }
});

test('opening a light ticks it; a look at one that is ticked is no choice, but its own level may be one', async () => {
  const screen = await open();
  const [up, down] = [0, 1].map(unit => findUnit(mesh.addressOf('Reading lamp'), unit));
  // Light 0 counts as ticked and light 1 as not, as if the lamp had told so; read leaves asChosen
  // empty.
  for (const [unit, isTicked] of [true, false].entries()) screen.values.read(ofUnit(unit, { isTicked }));
  screen.editLight(0);
  const seen = { level: up?.level, temperature: up?.temperature };
  handedOn().callback({ ...seen, isTouched: false });
  expect(screen.values.asChosen).toEqual({});
  handedOn().callback({ ...seen, isTouched: true });
  expect(screen.values.asChosen).toMatchObject({ level0: up?.level });
  // This light was not ticked, so opening it is already a choice, and its level is taken over even
  // untouched.
  screen.editLight(1);
  handedOn().callback({ level: down?.level, temperature: down?.temperature, isTouched: false });
  expect(screen.values.asChosen).toMatchObject({ isTicked1: true, level1: down?.level });
});

test('the lamp measures its limit in the light that motion gives, after the screen has closed', async () => {
  const screen = await open();
  screen.values.choose({ isLightSensor: true });
  screen.chooseLight(0, { isTicked: false });
  screen.chooseLight(1, { isTicked: true, level: 41, finalLevel: 10 });
  screen.save();
  await settle(100);
  expect(navigation.goBack).toHaveBeenCalled();
  screen.end();
  const { units } = simulation.device('Reading lamp');
  expect(units.map(({ light }) => [light.on, light.level])).toEqual([
    [false, expect.any(Number)],
    [true, 41 * 655],
  ]);
  // The screen is closed by now, so the new limit must come from work that goes on without it; 420
  // differs from the 300 seen on a plain opening.
  await settle(1000);
  expect((await open()).state.luxLimit).toBe(420);
});

test.each([true, false])(
  'with light sensing on: %s, a Save of nothing else measures the limit anew too',
  async isOn => {
    const screen = await open();
    // Uses read, not choose, so that Save has no changed value to write.
    screen.values.read({ isLightSensor: isOn });
    const measure = jest.spyOn(VovirodUtil, 'setFyrdalLux');
    screen.save();
    await settle(2000);
    expect(measure).toHaveBeenCalledTimes(Number(isOn));
  },
);

test('Save before the lamp has answered writes nothing, and asks again', async () => {
  // None of the questions asked on opening gets an answer. The lamp speaks again before Save, so
  // the questions that Save repeats can be answered.
  simulation.silence('Reading lamp');
  const screen = await open();
  simulation.silence('Reading lamp', false);
  const before = JSON.stringify(simulation.device('Reading lamp'));
  screen.values.choose({ isMotionSensor: true });
  await screen.save();
  expect([said(), JSON.stringify(simulation.device('Reading lamp'))]).toEqual([
    'The lamp has not answered yet. Please try again in a moment.',
    before,
  ]);
  await settle();
  screen.save();
  await settle();
  expect(navigation.goBack).toHaveBeenCalled();
});

// With a final level of 10, a level of 21 is refused and 22 is accepted.
test.each([
  { level: 21, isOnline: true, fault: 'vovirod_tips1' },
  { level: 22, isOnline: false, fault: 'check_net' },
  { level: 22, isOnline: true, fault: undefined },
] as const)('$level % that falls to 10 %, online: $isOnline', async ({ level, isOnline, fault }) => {
  const screen = await open();
  jest.mocked(HttpUtils.getNetInfo).mockResolvedValue(isOnline);
  screen.chooseLight(1, { level, finalLevel: 10 });
  const calls = recordCalls();
  said();
  screen.save();
  // The second press comes while the first still waits for the network check, and must not lead to
  // a second write.
  screen.save();
  await settle(0);
  expect(said()).toBe(fault && I18n.t(fault));
  const sets = calls.filter(([name]) => name.endsWith('Set'));
  // Without an acknowledgement: the lamp is asked afterwards.
  expect(sets.map(([name, ...values]) => [name, values.at(-1)])).toEqual(
    fault ? [] : [['sensorMotionStepSettingSet', constant.ACK_TYPE_NONE]],
  );
});

test('only a value of this lamp is shown as its limit', async () => {
  const screen = await open();
  // Another lamp's reply is dropped by its address; the next one is from this lamp, but
  // readFyrdalLux finds no limit in it, so the old one stays.
  appEvents.emit('vovirod_fyrdal_lux', replyOf('Drawing lamp', [95, 254, 0, 0, 7, 0]));
  appEvents.emit('vovirod_fyrdal_lux', replyOf('Reading lamp', [95, 253, 0, 0, 7, 0]));
  expect(screen.state.luxLimit).toBe(300);
});
