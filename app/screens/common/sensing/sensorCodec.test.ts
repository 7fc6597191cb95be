import type { SensorControlEntry } from '../../../core/home/homeTypes';
import { recordCalls } from '../../../platform/mesh/testing';
import { allDay } from '../period/period';
import { timesOnly } from './lampSensorWrites';
import {
  conditionsOf,
  controlEntry,
  controlTarget,
  lightOfStep,
  readControlTarget,
  readRules,
  sensitivityLevel,
  stepLightOf,
} from './sensorCodec';
import { unitOrGroup } from './unitOrGroup';

const btAddr = '11:22:33:44:55:66';
const mac = [0x66, 0x55, 0x44, 0x33, 0x22, 0x11];
const from = { srcType: 2, addr: mac };

const unit = (index: number) => ({ controlId: btAddr, index, isGroup: false });
const groups = (...ids: number[]) => ids.map(controlId => ({ controlId, index: 0, isGroup: true }));

test.each([
  ['nobody', [], [0, 0, 0, 0, 0, 0, 0], 1],
  ['a unit', [unit(1)], [...mac, 2], 1],
  ['the eighth unit', [unit(7)], [...mac, 128], 1],
  ['two groups', groups(161, 170), [2, 161, 170, 0, 0, 0, 0], 2],
  ['the whole home', groups(0), [1, 0, 0, 0, 0, 0, 0], 2],
  ['more rooms than seven bytes hold', groups(1, 2, 3, 4, 5, 6, 7), [7, 1, 2, 3, 4, 5, 6, 7], 2],
])('the control target for %s, there and back', (_, targets, bytes, controlType) => {
  expect(controlTarget(targets)).toEqual([bytes, controlType]);
  const signed = [...Int8Array.from(bytes)];
  expect(readControlTarget({ ...from, status: 0x02fe, controlType, controlTarget: signed })).toEqual(targets);
  expect(readControlTarget({ ...from, status: 0, controlType, controlTarget: signed })).toEqual(
    targets.length > 0 ? undefined : [],
  );
});

test.each([
  [{ isHsl: true, level: 50, hue: 60000, saturation: 40000 }, [5, 32750, 60000, 40000]],
  [{ isHsl: true, level: 100, hue: -1, temperature: 7000 }, [4, -1, 7000, 0]],
  [{ isCtl: true, level: 1, hue: 300, temperature: 65535 }, [4, 655, 65535, 0]],
  [{ isLevel: true, level: 40 }, [3, 26200, 0, 0]],
  [{ level: 0 }, [2, 0, 0, 0]],
])('the light of %j goes by what the lamp can do', (row, [func, step1Level, step1Para1, step1Para2]) => {
  expect(stepLightOf(row)).toEqual({ func, step1Level, step1Para1, step1Para2 });
});

test('values keep their 16 bits, with a sign or without', () => {
  const light = lightOfStep({ func: 14, step1Level: -1, step1Para1: -5536, step1Para2: 65535 });
  expect(light).toEqual({ level: 100, hue: 60000, saturation: 65535, temperature: -1 });
  expect([6550, 32750, -1, 1000].map(sensitivityLevel)).toEqual([0, 1, 2, 2]);
});

test("only the rules for the sensor's own address and unit are read", () => {
  const window = { startHour: 7, startMinute: 5, endHour: 18, endMinute: 30 };
  const limits = [
    { ...window, mac: [1, 2, 3, 4, 5, 6], type: 0x12, luxLimit: 1 },
    { ...window, mac, type: 0x01, luxLimit: 2 },
    { ...window, mac, type: 0x13, luxLimit: 300 },
  ];
  const sensor = { btAddr, unitIndex: 1 };
  expect(readRules({ ...from, status: 254, limits }, sensor)).toEqual([
    { period: { ...window, kind: 3 }, luxLimit: 300 },
  ]);
  expect(readRules({ ...from, status: 0, limits }, sensor)).toBeUndefined();
});

test('a stored record has times only for a custom period, and may hold texts', () => {
  const period = { kind: 3, startHour: 7, startMinute: 5, endHour: 18, endMinute: 30 };
  const entry = controlEntry(unit(0), stepLightOf({}), { offTime: 20, interval: 5, luxLimit: 0, period });
  expect(entry).toMatchObject({ timeType: 3, startHour: 0, endMin: 0, sensitivity: 6550 });

  const older = { ...entry, step1Time: 'No', offDuration: '30', timeType: '0' } as unknown as SensorControlEntry;
  expect(conditionsOf(older)).toEqual({ offTime: 0, interval: 30, sensitivity: 0, luxLimit: 0, period: allDay });
});

test('times alone ask for no acknowledgement, of a lamp and of a group', () => {
  const calls = recordCalls();
  for (const lamps of [unit(0), ...groups(161)]) unitOrGroup(lamps).setSteps(timesOnly(1, 60, 5));
  expect(calls.map(call => [call[0], call.at(-1)])).toEqual([
    ['sensorMotionStepSettingSet', 0],
    ['sensorMotionStepSettingSetGroup', 0],
  ]);
});
