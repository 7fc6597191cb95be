import { HttpUtils } from '../../../cloud/HttpUtils';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import * as location from '../../../platform/location';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { allDay, PeriodKind } from '../../common/period/period';
import { handedOn, mount, navigation, settle } from '../../common/settings/testing';
import { joinFurnishedHome, said } from '../../testing';
import { replyOf } from '../testing';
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
  handedOn().callback({ level: 80, temperature: 13100 });
  screen.editTime(0);
  handedOn().callback({ time: 20 });
  screen.editFinalLevel(0);
  handedOn().callback({ level: 5 });
  screen.editInterval();
  handedOn().callback({ time: 90 });

  for (const kind of [PeriodKind.NIGHT, PeriodKind.DAY]) {
    screen.lamp.choose({ period: { ...allDay, kind } });
    await screen.save();
    screen.end();
    await settle(2000);
    screen = await open();
    expect(screen.shown).toMatchObject({ isMotionSensor: true, interval: 90, period: { kind } });
    expect(screen.shown.lights[0]).toEqual({ isTicked: true, level: 80, temperature: 20, time: 20, finalLevel: 5 });
  }
});

test('Save clears the light that is not ticked, and has the lamp measure the other after the screen has closed', async () => {
  const screen = await open();
  screen.lamp.choose({ isLightSensor: true, period: { ...allDay, kind: PeriodKind.NIGHT, startHour: 7 } });
  screen.lights[1].choose({ level: 41, temperature: 20, finalLevel: 10 });
  const calls = recordCalls();
  await screen.save();
  screen.end();

  const lamp = calls[0][1];
  const sent = calls.map(([name, , ...values]) => [name, ...values.slice(0, -1)]);
  expect(sent.slice(0, 7)).toEqual([
    ['sensorMotionStepSettingSet', 0, 0, 0, 4, 0, 0, 0, 10, 0, 0, 0],
    ['sensorMotionActiveLimitDel', 0, lamp, 0],
    ['sensorMotionStepSettingSet', 1, 1, 30, 4, 41 * 655, 20 * 655, 0, 10, 20 * 655, 10 * 655, 0],
    ['sensorMotionActiveLimitAdd', 1, 19, 0, lamp, 0, 0, 0, 0],
    // Without a position
    ['dynamicDayNightSet', 1, 360, 1080, 360, 1080, 360, 1080],
    ['sensorSettingOnoffSet', 0, 2, 1],
    ['sensorSettingOnoffSet', 0, 1, 1],
  ]);
  expect(sent.slice(7).map(([name, unit]) => [String(name).slice(0, 5), unit])).toEqual([
    ['level', 1],
    ['onoff', 0],
  ]);
  await settle();
  expect(calls).toContainEqual(['vendorSend', lamp, 0, 5, [94]]);
});

test.each([
  { level: 21, isOnline: true, fault: 'vovirod_tips1' },
  { level: 22, isOnline: false, fault: 'check_net' },
  { level: 22, isOnline: true, fault: undefined },
] as const)('$level % that falls to 10 %, online: $isOnline', async ({ level, isOnline, fault }) => {
  const screen = await open();
  jest.mocked(HttpUtils.getNetInfo).mockResolvedValue(isOnline);
  screen.lights[1].choose({ level, finalLevel: 10 });
  const calls = recordCalls();
  said();
  await Promise.all([screen.save(), screen.save()]);
  expect(said()).toBe(fault && I18n.t(fault));
  expect(calls.length === 0).toBe(!!fault);
  expect(navigation.goBack).toHaveBeenCalledTimes(fault ? 0 : 1);
});

test('only a value of this lamp is shown as its limit', async () => {
  const screen = await open();
  appEvents.emit('vovirod_fyrdal_lux', replyOf('Drawing lamp', [95, 254, 0, 0, 7, 0]));
  appEvents.emit('vovirod_fyrdal_lux', replyOf('Reading lamp', [95, 253, 0, 0, 7, 0]));
  expect(screen.state.luxLimit).toBe(300);
});
