/*
 * Feeds status reports and group changes to `FreshUIUtil` and checks what becomes of the shared
 * unit list, the current home and the events. Each test first fills the list through
 * `initALLDevicesData`, since reports are matched against the units in it.
 */
import { constant } from '../../core/constant';
import { appEvents, type ServerCopy } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { device, enterHome, entriesOf, unitInfo } from '../../mesh/testing';
import { initALLDevicesData } from '../../mesh/units/units';
import type { UnitStatus } from '../../platform/mesh/contract';
import { FreshUIUtil } from './FreshUIUtil';

const A = 'AA:BB:CC:00:00:01';
const B = 'AA:BB:CC:00:00:02';

const status = (state: Partial<UnitStatus> = {}): UnitStatus => ({
  unit: 0,
  onoff: 1,
  level: 0,
  temperature: 0,
  hue: 0,
  saturation: 0,
  deltaUv: 0,
  functionId: 3,
  ...state,
});

const units = () => constant.ALL_DEVICES_UNITS;
const changes = jest.fn();
appEvents.addListener('devices_change', changes);
// The listener stays for the whole run, so its count has to start from zero in each test.
beforeEach(() => changes.mockClear());

// One percent is 655 steps: 1310 gives 2. A level above zero shows at least 1, so 300 is not
// rounded down to 0, and `bright` keeps the number as reported.
test.each([
  [0, 0],
  [1, 1],
  [300, 1],
  [1310, 2],
  [65534, 100],
  [65535, 100],
])('level %i is %i %%', (level, percent) => {
  initALLDevicesData([device(A, 62)]);
  FreshUIUtil.freshUIByDevicesStatus({ [A]: [status({ level })] });
  expect(units()).toMatchObject([{ level: percent, bright: level, onOff: true }]);
});

test('a report renews the records of the units that changed, and no others', () => {
  initALLDevicesData([device(A, 94, { unitInfoList: [unitInfo({ functionId: 3 })] }), device(B, 62)]);
  const [first, second] = units();
  // The first report says what is already known, the second switches a lamp off, and the third is
  // for a device that isn't in the list and has no effect.
  FreshUIUtil.freshUIByDevicesStatus({ [A]: [status()], [B]: [status({ onoff: 0 })], 'C:': [status()] });
  // Compared by identity: an unchanged unit keeps its very object, and a changed one gets a new
  // one.
  expect(units()[0]).toBe(first);
  expect(units()[1]).not.toBe(second);
  expect(units()[1].onOff).toBe(false);
  expect(changes).toHaveBeenCalledTimes(1);
});

test('the second unit of an angle curtain is its angle', () => {
  initALLDevicesData([device(A, 121, { unitInfoList: [unitInfo(), unitInfo()] })]);
  FreshUIUtil.freshUIByDevicesStatus({ [A]: [status({ level: 6550 }), status({ unit: 1, level: 32750 })] });
  expect(units()).toMatchObject([{ level: 10, angle: 50 }]);
  // A report without the second unit moves the curtain from 10 to 20 and leaves the angle at 50.
  FreshUIUtil.freshUIByDevicesStatus({ [A]: [status({ level: 13100 })] });
  expect(units()).toMatchObject([{ level: 20, angle: 50 }]);
});

test('new groups reach the list, the home and the own server; the sensor of a convertible panel keeps its own', () => {
  // The first device makes one record and the second makes three, which share its address.
  initALLDevicesData([device(A, 62), device(B, 68)]);
  enterHome({ devices: entriesOf(units()).map((unit, i) => ({ ...unit, pid: units()[i].pid })) });
  constant.THEME_UID = '14';
  const copies: ServerCopy[] = [];
  appEvents.addListener('server_copy', copy => copies.push(copy));
  FreshUIUtil.freshUIByGroupChange({ [A]: [{ unit: 0, groups: [0, 5] }], [B]: [{ unit: 0, groups: [0, 6] }] });
  // Put back before the expectations, so that one that fails can't leave the other value to later
  // tests.
  constant.THEME_UID = '2';

  const groups = [
    ['light', [0, 5]],
    ['light', [0, 6]],
    ['sensor', [64]],
    ['switch', [0]],
  ];
  expect(units().map(({ apperanceType, group }) => [apperanceType, group])).toEqual(groups);
  expect(currentNet()?.devices.map(({ apperanceType, group }) => [apperanceType, group])).toEqual(groups);
  const copy = { change: 'unitGroups', unit: 0 };
  // The second device is announced twice with the same groups, although just one of its records
  // takes them.
  expect(copies).toEqual([
    { ...copy, btAddr: A, groups: [0, 5] },
    { ...copy, btAddr: B, groups: [0, 6] },
    { ...copy, btAddr: B, groups: [0, 6] },
  ]);
});
