import { HomeChange, Tab } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { batteryEntry } from '../../core/home/batteryEntry';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet, editNet } from '../../core/home/homes';
import type { GroupEntry } from '../../core/home/homeTypes';
import { defaultRooms } from '../../core/home/rooms';
import type { Navigation } from '../../core/screen/Screen';
import { MeshUtil } from '../../mesh/MeshUtil';
import { device, enterHome, entriesOf, entry, unitInfo } from '../../mesh/testing';
import { addressBytes } from '../../platform/mesh/simulated/bytes';
import { products } from '../../platform/mesh/simulated/products';
import { recordCalls } from '../../platform/mesh/testing';
import type { RoomTab } from '../lights/RoomTab';
import { said } from '../testing';
import { Page3 } from './Page3';
import { Page4 } from './Page4';

jest.useFakeTimers();

const address = (number: number) => `AA:00:00:00:00:0${number}`;
const group = (groupId: number, name: string, sort = 0) => ({ groupId, name, sort }) as GroupEntry;

type Resident = [product: keyof typeof products, name: string, groups: number[], percent?: number];

/** A hall (33, 65) and a bath (34, 66). Devices are numbered from 1. */
function furnish(residents: Resident[], groups: GroupEntry[] = []) {
  constant.ALL_DEVICES = residents.map(([product, , groupList, percent = 0], at) => {
    const { productId, companyId } = products[product];
    const unitInfoList = [unitInfo({ groupList, onoff: percent > 0, level: 655 * percent })];
    return device(address(at + 1), productId, { companyId, unitInfoList });
  });
  constant.ALL_DEVICES_NUM = residents.length;
  enterHome();
  const entries = entriesOf(MeshUtil.initALLDevicesData(constant.ALL_DEVICES));
  const devices = entries.map((stored, at) => ({ ...stored, name: residents[at][1] }));
  enterHome({ rooms: defaultRooms(['Hall', 'Bath']), devices, groups });
}

const store = (...entries: ReturnType<typeof entry>[]) => editNet(({ devices }) => devices.push(...entries));

let page: RoomTab;
let calls: ReturnType<typeof recordCalls>;
const navigate = jest.fn();

function open(Page: typeof Page3 | typeof Page4) {
  page = new Page(undefined, { navigate } as unknown as Navigation);
  page.mounted();
  page.focused();
}
const list = () => page.state.lists[page.state.roomId];
const names = () => list().rows.map(({ name }) => name);
const row = (name: string) => list().rows.find(each => each.name === name) as ControlRow;

beforeEach(() => {
  calls = recordCalls();
  navigate.mockClear();
  said();
  Object.assign(constant, { THEME_UID: '2', JOIN_MESH: 1, MESH_DEMO: 0, PING_STATUS: constant.PING_FINISH });
  constant.IS_CHECK_SUPPORT_STORAGE = true;
});
afterEach(() => page.end());

describe('the curtain tab', () => {
  test('has the rooms of curtains in their order, and follows their ids into another home', () => {
    furnish([]);
    open(Page3);
    expect(page.state.rooms.map(({ roomId }) => roomId)).toEqual([33, 34, 32]);
    const rooms = ['Hall', 'Bath'].map((name, sort) => ({ roomId: 40 - sort, name, groups: [], sort }));
    enterHome({ rooms });
    appEvents.emit('create', HomeChange.SWITCHED);
    expect(page.state.rooms.map(({ roomId }) => roomId)).toEqual([40, 39, 32]);
    expect(page.wholeRoom.controlId).toBe(40);
  });

  test('lists a group in place of its members, but not of one that is offline, and nothing but curtains', () => {
    const residents: Resident[] = [
      ['curtain', 'Left', [32, 33, 170], 20],
      ['curtain', 'Right', [32, 33, 170, 171], 60],
      ['curtain', 'Door', [32, 33], 80],
      ['dimmer', 'Stray lamp', [0, 33], 100],
    ];
    furnish(residents, [group(170, 'Bay', 2), group(171, 'Second')]);
    store(entry(address(3), { name: 'Door 2', index: 1, apperanceType: 'curtain', group: [32, 33, 170], sort: 1 }));
    open(Page3);
    expect(list().rows.map(({ name, level, isLine }) => [name, level, isLine])).toEqual([
      ['Door', 80, 1],
      ['Door 2', 0, 0],
      ['Bay', 60, 1],
    ]);
    expect(list().state.level).toBe(80);
  });

  test('lists the rooms that have curtains under "All devices", after those without a room', () => {
    furnish([
      ['curtain', 'Shower', [32, 34]],
      ['curtain', 'Awning', [32, 170]],
    ]);
    open(Page3);
    page.openPage(2);
    expect(list().rooms.map(({ name }) => name)).toEqual(['Unallocated room device', 'Bath']);
    (page as Page3).openRoom(list().rooms[1]);
    expect(navigate).toHaveBeenCalledWith('RoomDevice', { roomId: 34, name: 'Bath', apperanceType: 'curtain' });
  });

  test('closes a group by its level, and a room by switching it off', () => {
    furnish([['curtain', 'Left', [32, 33, 170], 20]], [group(170, 'Bay')]);
    open(Page3);
    calls.length = 0;
    page.moveCurtain(row('Bay'), 0);
    page.moveCurtain(page.wholeRoom, 0);
    expect(calls.map(call => call.slice(0, 3))).toEqual([
      ['levelSetGroupWithGroups', 170, 0],
      ['onoffSetGroupWithGroups', 33, false],
    ]);
  });

  test('tells curtains that share a room with lamps one by one, and lists those that are in neither', () => {
    const residents: Resident[] = [
      ['curtain', 'Left', [0, 1]],
      ['dimmer', 'Lamp', [0, 1]],
      ['curtain', 'Old', [64, 71]],
    ];
    furnish(residents);
    constant.LIGHT_GROUP_NUM = 64;
    editNet(net => {
      net.rooms = defaultRooms(['Hall'], constant.SELF_THEME_UID);
    });
    open(Page3);
    calls.length = 0;
    page.drawCurtain(page.wholeRoom, true);
    expect(calls.map(([name, address]) => [name, address])).toEqual([['levelSet', addressBytes(address(1))]]);
    page.openPage(1);
    expect(list().rooms.map(({ name }) => name)).toEqual(['Unallocated room device', 'Hall']);
    constant.LIGHT_GROUP_NUM = 32;
  });

  test('keeps the order that the user has made, and says so', () => {
    furnish([
      ['curtain', 'Left', [32, 33]],
      ['curtain', 'Right', [32, 33]],
    ]);
    open(Page3);
    page.adding.host.sort?.();
    page.sort([row('Right'), row('Left')]);
    page.finishSorting();
    expect([names(), said()]).toEqual([['Right', 'Left'], 'Successful operation']);
  });

  test('rests behind another tab', () => {
    furnish([['curtain', 'Left', [32, 33], 20]]);
    open(Page3);
    appEvents.emit('custom_tab_bar', Tab.SENSORS);
    furnish([['curtain', 'Left', [32, 33], 90]]);
    appEvents.emit('devices_change', 0);
    expect(row('Left').level).toBe(20);
    appEvents.emit('custom_tab_bar', Tab.CURTAINS);
    expect(row('Left').level).toBe(90);
  });

  test('moves the curtains of the demo home without a mesh', () => {
    MeshUtil.saveDemo();
    open(Page3);
    calls.length = 0;
    page.drawCurtain(page.wholeRoom, true);
    expect(new Set(list().rows.map(({ apperanceType, level }) => `${apperanceType} ${level}`))).toEqual(
      new Set(['curtain 100']),
    );
    expect(calls).toEqual([]);
  });
});

describe('the sensor tab', () => {
  const { productId: pid, companyId: cid } = products.batterySensor;
  const hear = (btAddr: string, product = { pid, cid }) =>
    appEvents.emit('find_data', { apperance: 0, btAddr, ...product });

  test('lists every sensor under "All devices", and opens one that is offline too', () => {
    furnish([
      ['motionSensor', 'In the bath', [64, 66]],
      ['motionSensor', 'Among the lamps', [0, 1]],
      ['dimmer', 'Load', [64, 66]],
    ]);
    store(entry(address(7), { name: 'Unplugged', apperanceType: 'sensor', group: [64, 66], sort: -1 }));
    open(Page4);
    page.openPage(1);
    expect(names()).toEqual(['In the bath', 'Unplugged']);
    page.openSensor(row('Unplugged'));
    expect(navigate).toHaveBeenCalledWith('EditSensorNew', expect.objectContaining({ btAddr: address(7), isLine: 0 }));
    page.openPage(2);
    expect(list().rows.map(({ controlId }) => controlId)).toEqual([address(1), address(2), address(7)]);
  });

  test('opens a climate sensor on the screen that shows its readings', () => {
    furnish([['climateSensor', 'Thermometer', [64, 66]]]);
    open(Page4);
    page.openPage(1);
    page.openSensor(row('Thermometer'));
    expect(navigate).toHaveBeenCalledWith('EditSensor', expect.objectContaining({ btAddr: address(1), isLine: 1 }));
  });

  test('takes a battery sensor that it hears into the room on show, once, and no remote', () => {
    furnish([]);
    store(batteryEntry(address(1), pid, cid));
    open(Page4);
    page.openPage(1);
    hear(address(2));
    hear(address(2));
    hear(address(3), { pid: products.sixKeyRemote.productId, cid: products.sixKeyRemote.companyId });
    expect(currentNet()?.devices.map(({ group }) => group)).toEqual([[64], [64, 66]]);
    expect(names()).toEqual([address(2)]);

    page.adding.menu(false)[1].onPress();
    expect(page.adding.dialogOf('batteries')?.found).toMatchObject([{ btAddr: address(2) }]);
  });

  test('offers the search for battery devices, but no help, in the themes of QX', () => {
    furnish([]);
    constant.THEME_UID = '3';
    open(Page4);
    expect(page.adding.menu(false).map(({ label }) => label)).toEqual([
      'Add new device',
      'Discovery of battery devices in the network',
    ]);
  });
});
