import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { device } from '../../../mesh/testing';
import { unitRecords } from '../../../mesh/units/unitRecords';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { openPage } from '../testing';
import { refreshStatus } from './statusRefresh';

let calls: ReturnType<typeof recordCalls>;

const units = (count: number) =>
  Array.from({ length: count }, (_, i) => unitRecords(device(`AA:00:00:00:00:${10 + i}`, 62))).flat();
const reads = () => calls.filter(([name]) => name === 'allDevicesStatus').length;

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  Object.assign(constant, { JOIN_MESH: 1, MESH_DEMO: 0, SLIDER_IS_MOVE: false, ALL_DEVICES_UNITS: units(20) });
  openPage(refreshStatus);
});

test('a burst of reports costs one question at its start and one at the end of the pause', () => {
  for (let i = 0; i < 10; i++) {
    meshEvents.emit(i % 2 ? 'onLevelStatus' : 'onOnoffStatus', {});
    jest.advanceTimersByTime(30);
  }
  expect(reads()).toBe(1);
  jest.advanceTimersByTime(700);
  expect(reads()).toBe(2);
  jest.advanceTimersByTime(10_000);
  expect(reads()).toBe(2);
});

test('one report costs one question', () => {
  meshEvents.emit('onCTLStatus', {});
  jest.advanceTimersByTime(10_000);
  expect(reads()).toBe(1);
});

test.each([
  [50, 1000],
  [99, 2000],
  [120, 4000],
])('with %i units the pause takes %i ms', (count, ms) => {
  constant.ALL_DEVICES_UNITS = units(count);
  meshEvents.emit('onOnoffStatus', {});
  meshEvents.emit('onOnoffStatus', {});
  jest.advanceTimersByTime(ms - 1);
  expect(reads()).toBe(1);
  jest.advanceTimersByTime(1);
  expect(reads()).toBe(2);
});

test.each([{ SLIDER_IS_MOVE: true }, { JOIN_MESH: 0 }, { MESH_DEMO: 1 }])('nothing is asked with %j', state => {
  Object.assign(constant, state);
  meshEvents.emit('onOnoffStatus', {});
  expect(reads()).toBe(0);
});

test('the answer reaches the screens as one event, whatever the number of units', () => {
  const heard: number[] = [];
  const subscription = appEvents.addListener('devices_change', () => heard.push(0));
  const status = { unit: 0, onoff: 1, level: 0, temperature: 0, hue: 0, saturation: 0, deltaUv: 0, functionId: 2 };
  const report = Object.fromEntries(constant.ALL_DEVICES_UNITS.map(({ controlId }) => [controlId, [status]]));
  meshEvents.emit('allDevicesStatus', report);
  expect([heard.length, constant.ALL_DEVICES_UNITS.every(({ onOff }) => onOff)]).toEqual([1, true]);
  subscription.remove();
});
