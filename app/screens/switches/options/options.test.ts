import { rgbToHsl } from '../../../core/ble/colours';
import { SwitchUtil } from '../../../devices/SwitchUtil';
import { faults } from '../../../platform/mesh/simulated/faults';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { allDay, type DayPeriod, PeriodKind, periodBetween, periodText } from '../../common/period/period';
import { said } from '../../testing';
import { deviceCalled, giveUp, join, mount, navigation, settle } from '../testing';
import { DazzlingLight } from './DazzlingLight';
import { DeviceOperationalStatus } from './DeviceOperationalStatus';
import { LCSwitchColor, ofHue } from './LCSwitchColor';
import { LockSetting } from './LockSetting';
import { SwitchBgColor } from './SwitchBgColor';

/** Where a simulated panel keeps them. */
const [LOCK_TIME, KEY_COLOURS, TWO_COLOURS] = [70, 91, 127];

beforeEach(() => join());

describe('the child lock', () => {
  async function open() {
    const screen = mount(LockSetting, deviceCalled('Kitchen panel'));
    await settle();
    return screen;
  }

  test.each<[boolean, DayPeriod | undefined, number[], string]>([
    [true, undefined, [0, 0, 24, 0], 'All day'],
    [true, { ...allDay, kind: PeriodKind.CUSTOM }, [0, 0, 24, 0], 'All day'],
    [true, periodBetween(22, 0, 6, 0), [22, 0, 6, 0], '22:00--06:00'],
    [false, periodBetween(22, 0, 6, 0), [0, 0, 0, 0], 'All day'],
  ])('is saved and read back (on: %s, %j)', async (isLocked, period, bytes, text) => {
    const screen = await open();
    screen.values.choose({ isLocked });
    if (period) screen.choosePeriod(period);
    screen.save();
    await settle();
    expect([simulation.device('Kitchen panel').settings[LOCK_TIME], said()]).toEqual([bytes, 'Successful operation']);
    const again = await open();
    expect([again.values.now.isLocked, periodText(again.period)]).toEqual([isLocked, text]);
  });

  test('is saved in a panel that answers with its hours', async () => {
    const screen = await open();
    faults.arriving = ({ name, payload }) => {
      const { data } = payload as { data?: number[] };
      const hours = simulation.device('Kitchen panel').settings[LOCK_TIME];
      return {
        name,
        payload: data?.[0] === LOCK_TIME ? { ...(payload as object), data: [70, 254, ...hours] } : payload,
      };
    };
    screen.values.choose({ isLocked: true });
    screen.save();
    await giveUp();
    expect(said()).toBe('Successful operation');
  });

  test('is no success while the panel is silent', async () => {
    const screen = await open();
    screen.values.choose({ isLocked: true });
    simulation.silence('Kitchen panel');
    screen.save();
    await giveUp();
    expect([said(), navigation.goBack.mock.calls]).toEqual(['Operation failed', []]);
  });
});

test('one of two colours is changed only when the other is known, and that stays as it is', async () => {
  const screen = mount(LCSwitchColor, deviceCalled('Office panel'));
  const { settings } = simulation.device('Office panel');
  screen.setHue('backLight', 240);
  expect(settings[TWO_COLOURS]).toBeUndefined();
  await settle();
  screen.setHue('backLight', 90);
  await settle();
  expect([settings[TWO_COLOURS], said()]).toEqual([[255, 255, 255, 128, 255, 0], 'Successful operation']);
});

test.each([
  [1, [255, 4, 0], 0],
  [30, [255, 128, 0], 30],
  [90, [128, 255, 0], 89],
  [180, [0, 255, 255], 180],
  [270, [127, 0, 255], 269],
  [330, [255, 0, 128], 329],
  [360, [255, 0, 0], 0],
])('a hue of %i° is sent as %j', (hue, rgb, readBack) => {
  expect([ofHue(hue).rgb, rgbToHsl(...ofHue(hue).rgb)]).toEqual([rgb, readBack]);
});

test('a channel of the background colour goes to all eight keys', async () => {
  const callback = jest.fn();
  const screen = mount(DazzlingLight, { ...deviceCalled('Colour panel'), colour: [0, 10, 0], callback });
  screen.setChannel(0, 200);
  screen.finish();
  await settle();
  expect(simulation.device('Colour panel').settings[KEY_COLOURS]).toEqual([0, ...Array(8).fill([200, 10, 0]).flat()]);
  expect(callback).toHaveBeenCalledWith([200, 10, 0]);
});

test('orange or white needs a choice, and the answer of this very panel', async () => {
  const callback = jest.fn();
  const screen = mount(SwitchBgColor, { ...deviceCalled('Kitchen panel'), callback });
  screen.finish();
  expect(said()).toBe('Please choose');
  screen.pick(true);
  simulation.silence('Kitchen panel');
  screen.finish();
  SwitchUtil.setSwitchColor(deviceCalled('Living room panel').btAddr, true);
  await giveUp();
  expect([said(), callback.mock.calls]).toEqual(['Operation failed', []]);
  simulation.silence('Kitchen panel', false);
  screen.finish();
  await settle();
  expect([said(), callback.mock.calls]).toEqual(['Successful operation', [[true]]]);
});

test.each([
  ['Remote', [1, 0, 0, 0, 0, 0]],
  ['Door sensor', []],
])('%s shows its counters only when it has answered', async (name, presses) => {
  const asleep = mount(DeviceOperationalStatus, deviceCalled(name));
  await settle();
  expect(asleep.state).toEqual({ presses: [] });
  simulation.press(name);
  const awake = mount(DeviceOperationalStatus, deviceCalled(name));
  await settle();
  expect(awake.state).toEqual({ awake: 60, total: 86_460, presses });
});
