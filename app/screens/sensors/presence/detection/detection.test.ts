import { SensorUtil } from '../../../../devices/SensorUtil';
import { simulation } from '../../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../../platform/mesh/simulated/testing';
import { mount, navigation, rowsOf, settle } from '../../../common/settings/testing';
import { joinFurnishedHome, said } from '../../../testing';
import { ChooseSetting } from './ChooseSetting';
import { EditSeptumSensor } from './EditSeptumSensor';
import { SeptumSensorSetting } from './SeptumSensorSetting';

jest.useFakeTimers();

let home: ReturnType<typeof joinFurnishedHome>;
let screen: EditSeptumSensor | undefined;

beforeEach(() => {
  jest.clearAllMocks();
  home = joinFurnishedHome();
});

afterEach(() => {
  screen?.end();
  home.end();
});

async function open(name: string) {
  const { address: btAddr, productId: pid } = simulation.device(name);
  const opened = mount(EditSeptumSensor, { btAddr, pid, cid: 32771 });
  screen = opened;
  await settle();
  async function finish(ms?: number) {
    opened.finish();
    await settle(ms);
  }
  return { rows: rowsOf(() => opened.cards), finish };
}

test('one radar parameter changes, and the others go back as they came', async () => {
  const radar = mesh.addressOf('Radar sensor');
  const held = { sensitivity: 5, detectionRange: 600, shieldingDistance: 235, filterTime: 1 };
  SensorUtil.setSeptumSensor(radar, { ...held, departureDelay: 30, admissionSensitivity: 5, entryIndentation: 60 });
  const { rows, finish } = await open('Radar sensor');
  expect(rows.labels().map(rows.value)).toEqual(['5', '6.0m', '5', '30s', '0.1s', '0.6m', '2.35m']);
  expect(navigation.goBack).not.toHaveBeenCalled();
  expect(mount(SeptumSensorSetting, rows.press('entry_distance_indentation_setting')).state.ticked).toEqual([60]);

  const list = mount(SeptumSensorSetting, rows.press('detection_range'));
  list.pick(list.state.table.options.find(({ name }) => name === '4.1m')?.value ?? 0);
  list.end();
  SensorUtil.getSeptumSensor(radar);
  await settle();
  await finish();
  expect(simulation.device(radar).settings[113]).toEqual([5, 154, 1, 235, 0, 1, 0, 30, 0, 5, 60, 0]);
  expect([said(), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
});

test('a silent 2.4 GHz sensor shows no values, and is written to only once it has answered', async () => {
  simulation.silence('Presence sensor');
  const { rows, finish } = await open('Presence sensor');
  expect([rows.value('detection_range_zelto'), rows.isOn('presence_detection')]).toEqual(['–', undefined]);
  rows.turn('micromotion_detection', false);
  simulation.silence('Presence sensor', false);
  await finish();
  expect(said()).toMatch(/has not answered/);
  expect([rows.value('detection_range_zelto'), rows.value('sense_high_low')]).toEqual(['80%', 'High']);

  simulation.refuse('Presence sensor');
  await finish(10_000);
  expect([said(), navigation.goBack.mock.calls]).toEqual(['Operation failed', []]);
  simulation.refuse('Presence sensor', false);
  await finish();
  expect(simulation.device('Presence sensor').settings[116]).toEqual([80, 30, 0, 1, 0, 1]);
});

test.each([
  ['distance', 43, '160cm', '1000cm'],
  ['delay', 250, '5s', '1250s'],
] as const)('the %s list hands back a code, and none without a tick', (type, count, first, last) => {
  const callback = jest.fn();
  const list = mount(ChooseSetting, { type, value: 0, callback });
  const names = list.state.table.options.map(({ name }) => name);
  expect([names.length, names[0], names.at(-1)]).toEqual([count, first, last]);
  list.finish();
  list.pick(250);
  list.finish();
  expect(callback.mock.calls).toEqual([[250]]);
});
