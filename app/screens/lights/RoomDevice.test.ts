import { RemoteUtil } from '../../cloud/RemoteUtil';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet, editNet } from '../../core/home/homes';
import type { DeviceEntry } from '../../core/home/homeTypes';
import { mountScreen } from '../../core/screen/testing';
import { MeshUtil } from '../../mesh/MeshUtil';
import { entry } from '../../mesh/testing';
import { ZiRuzUdi } from '../../platform/mesh';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import { recordCalls } from '../../platform/mesh/testing';
import { NO_ROOM } from '../common/rooms/roomList';
import { joinFurnishedHome, said } from '../testing';
import { RoomDevice } from './RoomDevice';

const navigate = jest.fn();
let home: ReturnType<typeof joinFurnishedHome>;
let page: RoomDevice;

function open(roomId: number, apperanceType: 'light' | 'curtain' = 'light') {
  page?.end();
  page = mountScreen(RoomDevice, { roomId, name: 'Room', apperanceType }, { navigate });
  said();
}

const names = () => page.state.list.rows.map(({ name }) => name);
function row(name: string) {
  const found = page.state.list.rows.find(each => each.name === name);
  if (!found) throw new Error(`${name} is not listed`);
  return found;
}
/** Adds units that are out of reach. */
const store = (...units: Partial<DeviceEntry>[]) =>
  editNet(net => {
    for (const [at, unit] of units.entries()) net.devices.push(entry(`AA:00:00:00:00:0${at}`, unit));
  });

beforeEach(() => {
  jest.useFakeTimers();
  navigate.mockClear();
  home = joinFurnishedHome();
});
afterEach(() => {
  page.end();
  home.end();
  jest.useRealTimers();
});

describe('a room', () => {
  test('lists every unit by itself, with the groups that it is in', () => {
    const lamp = mesh.addressOf('Reading lamp');
    editNet(net => {
      net.groups = [160, 161].map(groupId => ({ groupId, name: `Group ${groupId}`, sort: 0 }));
    });
    MeshUtil.addDeviceGroups(lamp, 1, [0, 4, 161, 160]);
    jest.advanceTimersByTime(5000);
    open(4);
    expect(names()).toEqual([
      ...['Desk lamp', 'Reading lamp(Up light)', 'Reading lamp(Down light)', 'Ceiling fan', 'Pinboard light'],
      ...[
        'Drawing lamp(Up light)',
        'Drawing lamp(Down light)',
        'Sky light',
        'Spot left',
        'Spot right',
        'Bookcase light',
      ],
      ...['Office panel', 'Controller'],
    ]);
    expect(page.state.list.rows.map(({ groupName }) => groupName).filter(Boolean)).toEqual([' Group 160 Group 161']);
  });

  test('has nothing to set on lamps that are out of reach', () => {
    store({ name: 'Lost lamp', group: [0, 3] });
    open(3);
    expect(row('Lost lamp')).toMatchObject({ isLine: 0, isLevel: false });
    page.switchLight(row('Lost lamp'));
    expect(said()).toBe('Device is offline');
  });

  test('is shown as it was stored when the mesh is lost', () => {
    open(2);
    ZiRuzUdi.exitNet();
    jest.advanceTimersByTime(1000);
    expect(page.state.list.rows.filter(({ isLine }) => isLine)).toMatchObject([{ name: 'Bedside remote' }]);
    page.openMenu(row('Sun lamp'));
    expect([said(), page.adding.state.dialog]).toEqual(['Please join the network first', undefined]);
  });

  test('is controlled as a whole', () => {
    open(2);
    page.dimAll(40, true);
    expect([row('Sun lamp'), row('Wall sconce')]).toMatchObject([{ onOff: true, level: 40 }, { onOff: false }]);
    expect(page.state.list.state).toMatchObject({ onOff: true, level: 40 });
    page.switchAll(false);
    expect(page.state.list.state).toMatchObject({ onOff: false, level: 0 });
    jest.advanceTimersByTime(1000);
    expect(simulation.device(mesh.addressOf('Sun lamp')).units[0].light.on).toBe(false);
  });

  test('keeps its list while another screen covers it', () => {
    open(2);
    page.blurred();
    page.switchLight(row('Sun lamp'));
    expect(row('Sun lamp').onOff).toBe(false);
    page.focused();
    expect(row('Sun lamp').onOff).toBe(true);
  });

  test('leaves the status of the others alone when it is left', () => {
    open(2);
    page.dimLight(row('Sun lamp'), 40, false);
    expect(constant.SLIDER_IS_MOVE).toBe(true);
    page.end();
    expect(constant.SLIDER_IS_MOVE).toBe(false);
  });

  test('is sorted, but for its panels', () => {
    open(2);
    page.adding.openRowMenu(row('Sun lamp'));
    page.adding.row
      .actions(row('Sun lamp'))
      .find(({ label }) => label === 'Sort')
      ?.onPress();
    const sorted = [...(page.state.sorting ?? [])].reverse();
    expect(sorted.map(({ name }) => name)).not.toContain('Bedroom panel');
    page.sort(sorted);
    page.finishSorting();
    expect([names()[0], said()]).toEqual([sorted[0].name, 'Successful operation']);
    const stored = currentNet()?.devices.filter(({ group }) => group.includes(2) && group.includes(0));
    expect(stored?.find(({ name }) => name === sorted[0].name)?.sort).toBe(0);
  });
});

describe('without a room', () => {
  const group = (...ids: number[]) => ({ name: ids.join(), group: ids });

  test('are lamps that are only in the whole home, or in a room that is gone', () => {
    store(group(0), group(), group(0, 3), group(0, 17), { ...group(), apperanceType: 'curtain' });
    open(NO_ROOM);
    expect(names()).toEqual(['0', '', '0,17']);
  });

  test('are sorted, also those that were never given a place', () => {
    for (const name of ['Sun lamp', 'Mirror lamp']) MeshUtil.addDeviceGroups(mesh.addressOf(name), 0, []);
    jest.advanceTimersByTime(5000);
    open(NO_ROOM);
    const sorted = [...names()].reverse();
    page.sort([...page.state.list.rows].reverse());
    page.finishSorting();
    expect([names(), sorted.length]).toEqual([sorted, 2]);
  });

  test('are curtains that are only among all curtains', () => {
    const curtain = { apperanceType: 'curtain' } as const;
    store({ ...curtain, ...group(32) }, { ...curtain, ...group(32, 33) }, group(0));
    open(NO_ROOM, 'curtain');
    expect(names()).toEqual(['32', 'Awning']);
  });

  test('are groups of such lamps, a lamp being in the first of its groups only', () => {
    const [both, one] = ['Sun lamp', 'Mirror lamp'].map(mesh.addressOf);
    editNet(net => {
      net.groups = [170, 171, 172].map(groupId => ({ groupId, name: `Group ${groupId}`, sort: 0 }));
    });
    MeshUtil.addDeviceGroups(both, 0, [0, 170, 171]);
    MeshUtil.addDeviceGroups(one, 0, [0, 172]);
    jest.advanceTimersByTime(5000);
    open(NO_ROOM);
    const [first, second] = page.state.list.rows.filter(({ isGroup }) => isGroup);
    expect([first, second]).toMatchObject([{ memberCount: 1, isCtl: true }, { name: 'Group 172' }]);
    expect(names()).toEqual([first.name, second.name]);
  });
});

describe('curtains', () => {
  const office = 36;

  test.each([true, false])('are moved, opened, stopped and closed, one or all; over Bluetooth: %s', onBle => {
    open(office, 'curtain');
    RemoteUtil.setDataTransmitByBLE(onBle);
    const calls = recordCalls();
    const blind = row('Blind');
    const address = [31, 0, 0, 0, 0x10, 0xc2];
    const sent = (act: () => void) => {
      calls.length = 0;
      act();
      return calls.map(call => call.slice(0, 4));
    };
    expect(sent(() => page.moveCurtain(blind, 30))).toEqual([['levelSet', address, 0, 30 * 655]]);
    expect(sent(() => page.drawCurtain(blind, true))).toEqual([['levelSet', address, 0, -1]]);
    expect(sent(() => page.stopCurtain(blind))).toEqual([['vendorSend', address, 0, constant.VENDOR_CURTAIN_STOP]]);
    expect(sent(() => page.drawCurtain(blind, false))).toEqual([['levelSet', address, 0, 0]]);
    expect(sent(() => page.moveCurtain(page.wholeRoom, 30))).toEqual([['levelSetGroup', office, 30 * 655, 800]]);
    expect(sent(() => page.drawCurtain(page.wholeRoom, true))).toEqual([['levelSetGroup', office, -1, 800]]);
    expect(sent(() => page.stopCurtain(page.wholeRoom))).toEqual([
      ['vendorSendGroup', office, constant.VENDOR_CURTAIN_STOP, [0]],
    ]);
    expect(constant.SLIDER_IS_MOVE).toBe(false);
    RemoteUtil.setDataTransmitByBLE(true);
  });

  test('show where they are', () => {
    open(office, 'curtain');
    page.drawCurtain(row('Blind'), true);
    jest.advanceTimersByTime(5000);
    expect(row('Blind').level).toBe(100);
  });
});

test.each<[string, Partial<ControlRow>, string]>([
  ['a unit of a desk lamp', { pid: 159 }, 'ColorControl'],
  ['a lamp that follows the sun, also out of reach', { pid: 209, isLine: 0 }, 'ChaseSetting'],
])('the colours of %s', (_, lamp, route) => {
  open(4);
  page.openColours({ ...row('Reading lamp(Up light)'), ...lamp } as ControlRow);
  expect(navigate).toHaveBeenCalledWith(route, expect.objectContaining({ router: 'RoomDevice' }));
});

test('the demo home lists what it has stored', () => {
  constant.MESH_DEMO = 1;
  open(3);
  expect(names()).toContain('Dining lamp');
  constant.MESH_DEMO = 0;
});
