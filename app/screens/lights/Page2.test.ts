import { HomeChange, Tab } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { RoomEntry } from '../../core/home/homeTypes';
import { toast } from '../../core/screen/ToastUtil';
import { mountScreen } from '../../core/screen/testing';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { device, enterDemo, enterHome, entriesOf, entry, unitInfo } from '../../mesh/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { Page2 } from './Page2';

const DIMMER = 62;
const address = (number: number) => `AA:00:00:00:00:0${number}`;
const room = (roomId: number, name: string, sort = roomId): RoomEntry => ({ roomId, name, groups: [], sort });
const hall = room(1, 'Hall');
const bath = room(2, 'Bath');

/** A home with one dimmer in each of these rooms; those that are on are at 40 %. */
function furnish(lamps: { roomId: number; on?: boolean; rssi?: number; productId?: number }[], rooms = [hall, bath]) {
  constant.ALL_DEVICES = lamps.map(({ roomId, on = false, rssi = -50, productId = DIMMER }, at) =>
    device(address(at + 1), productId, {
      rssi,
      unitInfoList: [unitInfo({ groupList: [0, roomId], onoff: on, level: 26200 })],
    }),
  );
  constant.ALL_DEVICES_NUM = lamps.length;
  enterHome();
  enterHome({ rooms, devices: entriesOf(MeshUtil.initALLDevicesData(constant.ALL_DEVICES)) });
}

let page: Page2;
let calls: ReturnType<typeof recordCalls>;
const navigate = jest.fn();

function open() {
  page = mountScreen(Page2, undefined, { navigate });
  page.focused();
}
const rows = () => page.state.lists[page.state.roomId]?.rows ?? [];
const shown = () => rows().map(({ onOff, level }) => (onOff ? level : 'off'));
const said = () => {
  const { text } = toast.value ?? {};
  toast.set(undefined);
  return text;
};

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  navigate.mockClear();
  toast.set(undefined);
  // In the default theme the page may begin with another room.
  Object.assign(constant, { THEME_UID: '4', JOIN_MESH: 1, MESH_DEMO: 0, PING_STATUS: constant.PING_FINISH });
  constant.IS_CHECK_SUPPORT_STORAGE = true;
});
afterEach(() => {
  page.end();
  jest.runAllTimers();
  jest.useRealTimers();
});

describe('a light that is switched', () => {
  const report = (address: string, onoff: number) => {
    const status = { unit: 0, onoff, level: 26200, temperature: 0, hue: 0, saturation: 0, deltaUv: 0, functionId: 3 };
    FreshUIUtil.freshUIByDevicesStatus({ [address]: [status] });
  };

  beforeEach(() => {
    furnish([{ roomId: 1 }, { roomId: 1, on: true }]);
    open();
    calls.length = 0;
  });

  test('shows it at once, and a report that was on its way does not undo it', () => {
    page.switchLight(rows()[0]);
    expect(calls.map(call => call.slice(0, 4))).toEqual([['onoffSetWithGroups', [1, 0, 0, 0, 0, 0xaa], 0, true]]);
    expect(rows()[0].onOff).toBe(true);
    report(address(1), 0);
    expect(shown()).toEqual([0, 40]);
    report(address(1), 1);
    expect(shown()).toEqual([40, 40]);
  });

  test('is asked later what became of it', () => {
    page.switchLight(rows()[0]);
    jest.advanceTimersByTime(1000);
    expect(calls.at(-1)).toEqual(['allDevicesStatus']);
    report(address(1), 0);
    expect(rows()[0].onOff).toBe(false);
  });

  test('shows the level that it was left at', () => {
    page.dimLight(rows()[0], 20, false);
    expect(shown()).toEqual(['off', 40]);
    page.dimLight(rows()[0], 30, true);
    page.dimLight(rows()[1], 0, true);
    expect(shown()).toEqual([30, 'off']);
  });

  test('says why it stays as it is', () => {
    page.switchLight({ ...rows()[0], isLine: 0 });
    expect(said()).toBe('Device is offline');
    constant.JOIN_MESH = 0;
    page.switchLight(rows()[0]);
    expect(said()).toBe('Please join the network first');
    expect(calls).toEqual([]);
  });

  test('takes all lamps of its room along when it is the whole room', () => {
    furnish([{ roomId: 1 }, { roomId: 1, on: true }, { roomId: 2, on: true }]);
    page.switchAll(false);
    expect(shown()).toEqual(['off', 'off']);
    page.dimAll(35, true);
    expect(shown()).toEqual([35, 35]);
    expect(page.state.lists[1].state).toMatchObject({ onOff: true, level: 35 });
    expect(constant.ALL_DEVICES_UNITS[2].level).toBe(40);
  });
});

describe('the rooms', () => {
  test('come on show by their tabs, with the number of their rows', () => {
    constant.IS_FINGER_MODE = true;
    furnish([{ roomId: 2 }, { roomId: 2 }]);
    open();
    expect(page.state).toMatchObject({ roomId: 1, homeName: 'Home', isJoined: true });
    expect(rows()).toEqual([]);
    page.openPage(1);
    expect([rows().length, said(), calls.at(-1)]).toEqual([2, 'Devices: 2', ['pingGroup', 2]]);
    page.openPage(0);
    page.openPage(1);
    page.openPage(2);
    expect([page.state.lists[0].rooms, said()]).toMatchObject([[{ roomId: 2, name: 'Bath' }], undefined]);
    constant.IS_FINGER_MODE = false;
  });

  test('come on show without a word when the app itself changes the tab', () => {
    furnish([{ roomId: 2 }]);
    open();
    page.adding.host.showRoom?.(2);
    expect([rows().length, said()]).toEqual([1, undefined]);
    page.openFirstPage();
    expect([page.state.roomId, said()]).toEqual([1, undefined]);
  });

  test('belong to the home that is current, also when they have the same names', () => {
    furnish([{ roomId: 2 }]);
    open();
    page.openPage(1);
    furnish([{ roomId: 7 }], [hall, room(7, 'Bath')]);
    appEvents.emit('create', HomeChange.SWITCHED);
    expect(page.state).toMatchObject({ roomId: 1, rooms: [{ roomId: 1 }, { roomId: 7 }, { roomId: 0 }] });
    page.openPage(1);
    expect(rows()).toHaveLength(1);

    enterHome({ rooms: [] });
    appEvents.emit('create', HomeChange.ROOMS);
    expect(page.state.rooms).toEqual([{ roomId: 0, name: 'All devices' }]);
  });

  test('begin with that of the nearest lamp, once, unless the user was quicker', () => {
    constant.THEME_UID = constant.DEFAULT_THEME_UID;
    const lamps = [
      { roomId: 1, rssi: -70 },
      { roomId: 2, rssi: -40 },
      { roomId: 1, rssi: 0 },
    ];
    furnish(lamps);
    const units = constant.ALL_DEVICES_UNITS;
    const report = () => {
      constant.ALL_DEVICES_UNITS = units;
      appEvents.emit('devices_change', 1);
      return page.state.roomId;
    };
    constant.ALL_DEVICES_UNITS = [];
    open();
    expect([page.state.roomId, report()]).toEqual([1, 2]);
    page.openPage(0);
    expect(report()).toBe(1);
    page.end();

    constant.ALL_DEVICES_UNITS = [];
    open();
    page.openPage(0);
    expect(report()).toBe(1);
    page.end();

    // With the devices known, it doesn't wait until something changes: that may be a lamp which the user has pressed.
    open();
    expect(page.state.roomId).toBe(2);
  });

  test('keep their lamps in view, out of reach, when the mesh is left', () => {
    furnish([{ roomId: 1, on: true }]);
    open();
    constant.ALL_DEVICES_UNITS = [];
    constant.JOIN_MESH = 0;
    appEvents.emit('mesh_status', 0);
    expect([page.state.isJoined, rows()]).toMatchObject([false, [{ isLine: 0, onOff: false }]]);
  });
});

test('the lists rest while nobody sees them', () => {
  furnish([{ roomId: 1 }]);
  open();
  const change = (on: boolean) => {
    constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.map(unit => ({ ...unit, onOff: on }));
    appEvents.emit('devices_change', 1);
    return rows()[0].onOff;
  };
  appEvents.emit('custom_tab_bar', Tab.HOME);
  expect(change(true)).toBe(false);
  appEvents.emit('custom_tab_bar', Tab.LIGHTS);
  expect(rows()[0].onOff).toBe(true);
  page.blurred();
  expect(change(false)).toBe(true);
  page.focused();
  expect(rows()[0].onOff).toBe(false);
});

describe('sorting', () => {
  const stored = () => currentNet()?.devices.map(({ sort }) => sort);

  beforeEach(() => {
    // Two lamps, a desk lamp of two units, and a panel, which keeps its place.
    furnish([{ roomId: 1 }, { roomId: 1 }, { roomId: 1, productId: 159 }, { roomId: 1, productId: 82 }]);
    const { devices = [] } = currentNet() ?? {};
    const second = entry(address(3), { index: 1, group: [0, 1], pid: 159 });
    enterHome({ rooms: [hall, bath], devices: [...devices.slice(0, 3), second, ...devices.slice(3)] });
    open();
    page.startSorting();
  });

  test('is stored when it is done', () => {
    const { sorting = [] } = page.state;
    expect(sorting).toHaveLength(3);
    page.sort([...sorting].reverse());
    appEvents.emit('devices_change', 1);
    page.openPage(0);
    page.finishSorting();
    expect(stored()).toEqual([2, 1, 0, 0, 0]);
    expect(page.state.sorting).toBeUndefined();
  });

  test.each([
    ['another room comes on show', () => page.openPage(1)],
    ['the user goes back', () => page.backPressed()],
  ])('is forgotten when %s', (_, leave) => {
    page.sort([...(page.state.sorting ?? [])].reverse());
    leave();
    expect([page.state.sorting, stored(), page.backPressed()]).toEqual([undefined, [0, 0, 0, 0, 0], false]);
  });
});

test('the demo home is switched where it is stored, and nothing is sent', () => {
  const lamp = { name: 'Lamp', group: [0, 1], isLevel: true, onOff: false, level: 0 };
  enterDemo({ rooms: [hall], devices: [entry(address(1), lamp), entry(address(2), { ...lamp, group: [0] })] });
  open();
  calls.length = 0;
  expect(shown()).toEqual(['off']);
  page.switchLight(rows()[0] as ControlRow);
  expect(shown()).toEqual([30]);
  jest.advanceTimersByTime(5000);
  expect(calls).toEqual([]);
});

test('an update of the devices is suggested, but not while some are being added', () => {
  furnish([]);
  open();
  appEvents.emit('firmware_ota', 1);
  expect(said()).toBe('For a better experience, please update the firmware.');
  constant.ADD_ALL_ROOM_ID = 1;
  appEvents.emit('firmware_ota', 1);
  expect(said()).toBeUndefined();
  constant.ADD_ALL_ROOM_ID = -1;
});
