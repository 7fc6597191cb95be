import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import type { Routes } from '../../../core/screen/routes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { passMinute } from '../../../platform/mesh/simulated/acting/surroundings';
import { faults } from '../../../platform/mesh/simulated/faults';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS } from '../../../platform/mesh/simulated/starting/home';
import { NETWORKS } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { world } from '../../../platform/mesh/simulated/world';
import { recordCalls } from '../../../platform/mesh/testing';
import { handedOn, mount, navigation, rowsOf, settle } from '../../common/settings/testing';
import { choosing } from '../../common/targets/testing';
import { joinFurnishedHome, said } from '../../testing';
import { SyncDevices } from '../copy/SyncDevices';
import { SyncLightSetting } from '../copy/SyncLightSetting';
import { CurrentSelect } from '../driver/CurrentSelect';
import { LightLoadSetting } from '../driver/LightLoadSetting';
import { PinSetting } from '../driver/PinSetting';
import { PowerAction } from '../power/PowerAction';
import { DeviceSetting } from './DeviceSetting';
import { deviceRows } from './deviceRows';

jest.useFakeTimers();

const SOFA_LIGHTS = 160;
const DESK_SPOTS = 163;

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.clearAllMocks();
  constant.IS_THEME_IMAGE_LOCAL = true;
  home = joinFurnishedHome();
});
afterEach(() => {
  home.end();
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
});

function nodeOf(name: string) {
  const node = world.nodes.get(mesh.addressOf(name));
  if (!node) throw new Error(`${name} is gone`);
  return node;
}
const settingsOf = (name: string, unit = 0) => nodeOf(name).units[unit].settings;
const entriesOf = (btAddr: string) => currentNet()?.devices.filter(entry => entry.btAddr === btAddr) ?? [];

async function open(target: string | number, more: Partial<Routes['DeviceSetting']> = {}) {
  const isUpdateGroup = typeof target === 'number';
  const screen = mount(DeviceSetting, {
    updateControlId: isUpdateGroup ? target : mesh.addressOf(target),
    updateIndex: 0,
    updateName: String(target),
    isUpdateGroup,
    updateApperanceType: 'light',
    roomId: 1,
    tag: 'Page2',
    callback() {},
    ...more,
  });
  await settle();
  const save = async () => {
    screen.save();
    await settle(10_000);
  };
  const leave = async () => {
    screen.end();
    await settle();
  };
  return { screen, save, leave, ...rowsOf(() => deviceRows(screen)) };
}

type Page = Awaited<ReturnType<typeof open>>;

test.each([false, true])('looking and saving changes nothing in a device; it is silent: %s', async isSilent => {
  settingsOf('Worktop light').levelRange = { min: 0, max: 26200 };
  const before = JSON.stringify(nodeOf('Worktop light'));
  if (isSilent) faults.silentDevices.add(mesh.addressOf('Worktop light'));
  const page = await open('Worktop light');
  faults.silentDevices.clear();
  const shown = [page.percent('max_brightness'), page.value('switch_light_time'), page.value('current_model_select')];
  expect(shown).toEqual(isSilent ? [undefined, '–', '–'] : [40, '3s', '300mA']);

  await page.save();
  await page.leave();
  expect(JSON.stringify(nodeOf('Worktop light'))).toBe(before);
  expect(entriesOf(mesh.addressOf('Worktop light'))[0].transitionTime).toBe(isSilent ? undefined : 3000);
});

test('a current and a maximum read back as they were set, visit after visit', async () => {
  let page = await open('Worktop light');
  const currents = mount(CurrentSelect, page.press('current_model_select'));
  currents.pick(150);
  currents.finish();
  await settle();
  expect(page.percent('max_brightness')).toBe(100);
  page.slide('max_brightness', 50);
  for (let visit = 0; visit < 3; visit++) {
    await page.save();
    await page.leave();
    page = await open('Worktop light');
    expect([page.value('current_model_select'), page.percent('max_brightness')]).toEqual(['150mA', 50]);
  }
  // At 150 mA this driver gives 74 % of its light
  expect(settingsOf('Worktop light').levelRange?.max).toBe(37 * 655);
  await page.leave();
});

test('the maximum of a driver can be set only when its current is known', async () => {
  const btAddr = mesh.addressOf('Worktop light');
  faults.silentDevices.add(btAddr);
  const page = await open('Worktop light');
  const maximum = () =>
    deviceRows(page.screen)
      .flatMap(({ rows }) => rows)
      .find(({ label }) => label === 'max_brightness');
  expect(maximum()?.isDisabled).toBe(true);

  faults.silentDevices.clear();
  MeshUtil.initDevicesData();
  await settle();
  expect(maximum()).toMatchObject({ isDisabled: false, percent: 100 });
  await page.leave();
});

test.each<[string | number, number, string, number]>([
  ['Bedroom lamp', 0, 'Bedroom', 2],
  [DESK_SPOTS, 0, 'Office', 4],
])('from the whole home, %s is in its own room', async (target, index, room, roomId) => {
  const page = await open(target, { roomId: 0, updateIndex: index });
  expect([page.value('room'), page.press('room').roomId]).toEqual([room, roomId]);
  await page.leave();
});

test('a preview opens the range, and leaving puts it back', async () => {
  settingsOf('Bedroom lamp').levelRange = { min: 655, max: 26200 };
  const page = await open('Bedroom lamp');
  page.slide('max_brightness', 80);
  await settle();
  expect(settingsOf('Bedroom lamp').levelRange).toEqual({ min: 0, max: 65535 });
  // Another phone asks meanwhile
  MeshUtil.lightnessRangeGet(mesh.addressOf('Bedroom lamp'), 0);
  await settle();
  await page.leave();
  expect(settingsOf('Bedroom lamp').levelRange).toEqual({ min: 655, max: 26200 });
});

test('a lamp gets a new name and a room that is typed', async () => {
  const btAddr = mesh.addressOf('Bedroom lamp');
  const page = await open('Bedroom lamp', { roomId: 2 });
  page.type('name', 'Top lamp');
  page.type('new_room', 'Attic?');
  said();
  await page.save();
  const refused = [page.screen.state.roomFault, said(), nodeOf('Bedroom lamp').units[0].groups];
  expect(refused).toEqual(['Cannot contain special characters', undefined, [0, 2]]);

  page.type('new_room', 'Attic');
  await page.save();
  expect(currentNet()?.rooms.find(({ name }) => name === 'Attic')?.roomId).toBe(5);
  expect(entriesOf(btAddr)).toMatchObject([{ name: 'Top lamp', group: [0, 5] }]);
  expect([nodeOf('Top lamp').units[0].groups, navigation.goBack.mock.calls.length]).toEqual([[0, 5], 1]);
  await page.leave();
});

test.each([
  ['a new room', (page: Page) => page.type('new_room', 'Attic'), 5],
  ['another room', (page: Page) => page.press('room').callback(34), 2],
])('a curtain in no room that is given %s stays among the curtains', async (_, move, room) => {
  const page = await open('Curtain', { roomId: -1, tag: 'RoomDevice' });
  expect(page.press('room').apperanceType).toBe('curtain');
  move(page);
  await page.save();
  expect(nodeOf('Curtain').units[0].groups).toEqual([32, 32 + room]);
  await page.leave();
});

test('a desk lamp is named in its first unit, and moved and faded in all', async () => {
  const btAddr = mesh.addressOf('Reading lamp');
  const page = await open('Reading lamp', { updateIndex: constant.UNIT_MASK_ALL, roomId: 4 });
  page.type('name', 'Study');
  page.press('room').callback(2);
  page.press('switch_light_time').callback(800);
  await page.save();
  const { stored, units } = nodeOf('Reading lamp');
  expect(stored.unitNames?.[0]).toBe('Study(Up light)');
  expect(units.map(({ groups, settings }) => [groups, settings.fadeTime])).toEqual(Array(2).fill([[0, 2], 800]));
  expect(entriesOf(btAddr).map(({ transitionTime }) => transitionTime)).toEqual([800, 800]);
  await page.leave();
});

test('a stored name that nobody could type does not block Save', async () => {
  const page = await open('Reading lamp', { updateName: 'Reading lamp(Down light)', updateIndex: 1 });
  await page.save();
  expect(navigation.goBack).toHaveBeenCalled();
  await page.leave();
});

test('a chosen model outlasts reports, and hides the wiring of the old one', async () => {
  const page = await open('Spotlights');
  expect(page.value('wiring_mode')).toBe('Default');
  page.press('model_select').callback(81);
  ZiRuzUdi.allDevices();
  MeshUtil.getPwm5Pid(mesh.addressOf('Spotlights'));
  await settle();
  expect(page.labels()).not.toContain('wiring_mode');
  await page.save();
  expect(nodeOf('Spotlights').productId).toBe(81);
  await page.leave();
});

test('the switch is that of the unit that is edited', async () => {
  const btAddr = mesh.addressOf('Living room panel');
  MeshUtil.onOff(btAddr, 0, true);
  MeshUtil.onOff(btAddr, 1, false);
  const page = await open('Living room panel');
  await settle(5000);
  expect(page.isOn('on_off')).toBe(true);
  expect(page.labels()).toEqual([
    'on_off',
    'name',
    'room',
    'new_room',
    'power_on_default_action',
    'groups',
    'more_setting',
  ]);
  await page.leave();
});

test('a group’s fade time reaches the lamp that missed it, and a silent one is named', async () => {
  const fades = () => ['Sofa left', 'Sofa right'].map(name => settingsOf(name).fadeTime);
  const page = await open(SOFA_LIGHTS);
  page.press('switch_light_time').callback(800);
  faults.lostMessages = 1;
  await page.save();
  expect([said(), fades()]).toEqual(['Successful modified', [800, 800]]);

  page.press('switch_light_time').callback(3000);
  faults.silentDevices.add(mesh.addressOf('Sofa right'));
  await page.save();
  faults.silentDevices.clear();
  expect([said(), fades()]).toEqual(['Sofa right: Device is offline', [3000, 800]]);
  page.screen.copyOffer.close();
  await page.save();
  expect([said(), fades()]).toEqual(['Successful modified', [3000, 3000]]);
  await page.leave();
});

test('a lamp that missed a Save which has to be repeated gets all of it then', async () => {
  const page = await open(DESK_SPOTS, { roomId: 4 });
  page.press('switch_light_time').callback(800);
  page.press('room').callback(2);
  simulation.silence('Spot left');
  await page.save();
  await settle(10_000);
  expect(navigation.goBack).not.toHaveBeenCalled();
  simulation.silence('Spot left', false);
  await page.save();
  expect(['Spot left', 'Spot right'].map(name => settingsOf(name).fadeTime)).toEqual([800, 800]);
  expect(nodeOf('Spot left').units[0].groups).toContain(2);
  await page.leave();
});

test('a fade time that no lamp takes keeps a group’s settings open only when the user has chosen it', async () => {
  editNet(({ groups }) => {
    for (const group of groups) group.transitionTime = undefined;
  });
  for (const name of ['Sofa left', 'Sofa right']) simulation.silence(name);
  const page = await open(SOFA_LIGHTS);
  page.press('switch_light_time').callback(800);
  await page.save();
  expect([said(), page.screen.copyOffer.isOpen]).toEqual(['Sofa left, Sofa right: Device is offline', false]);
  await page.leave();

  const again = await open(SOFA_LIGHTS);
  again.type('name', 'Couch');
  await again.save();
  expect([said(), again.screen.copyOffer.isOpen]).toEqual(['Sofa left, Sofa right: Device is offline', true]);
  faults.silentDevices.clear();
  await again.leave();
});

test('a lamp without a valid fade time gets its name all the same', async () => {
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  faults.arriving = ({ name, payload }) => {
    const isFade = name === 'onLightDefaultTransitionTimeChanged';
    return { name, payload: isFade ? { ...(payload as object), status: 1 } : payload };
  };
  const page = await open('Pantry lamp');
  page.type('name', 'Larder lamp');
  await page.save();
  await settle(10_000);
  expect([page.screen.copyOffer.isOpen, nodeOf('Larder lamp').stored.name]).toEqual([true, 'Larder lamp']);
  await page.leave();
});

test.each([SOFA_LIGHTS, 'Bedroom lamp'])('who saves %s and enters another home is told nothing there', async target => {
  const page = await open(target);
  page.press('switch_light_time').callback(800);
  for (const name of ['Sofa right', 'Bedroom lamp']) simulation.silence(name);
  page.screen.save();
  await settle(1000);
  page.screen.end();
  home.end();
  home = joinFurnishedHome(NETWORKS.showroom);
  said();
  await settle(10_000);
  expect(said()).toBeUndefined();
});

test('"No fade" is saved also on a lamp that tells 0 for it', async () => {
  faults.arriving = ({ name, payload }) => {
    const { time } = payload as { time?: number };
    const isNone = name === 'onLightDefaultTransitionTimeChanged' && time === 1;
    return { name, payload: isNone ? { ...(payload as object), time: 0 } : payload };
  };
  const page = await open('Bedroom lamp');
  page.press('switch_light_time').callback(1);
  await page.save();
  expect(page.screen.copyOffer.isOpen).toBe(true);
  await page.leave();
});

test('a fade time is copied to a room, with one command that no other room hears', async () => {
  const page = await open('Bedroom lamp');
  page.press('switch_light_time').callback(2000);
  await page.save();
  page.screen.copyOffer.accept();
  await page.leave();

  const copy = mount(SyncDevices, handedOn('replace'));
  const list = choosing(copy.chooser);
  expect(list.listed().Bedroom).not.toContain('Bedroom lamp');
  list.press('All devices', 'Living room', 'Bedroom', 'Office');
  copy.confirm();
  await settle();
  const lamps = ['Bedroom lamp', 'Dining lamp', 'Ceiling lamp'];
  expect(lamps.map(name => settingsOf(name).fadeTime)).toEqual([2000, 2000, undefined]);
  expect(lamps.map(name => entriesOf(mesh.addressOf(name))[0].transitionTime)).toEqual([2000, 2000, undefined]);
  copy.end();
});

test('a copied fade time is noted for a group also when another lamp misses it', async () => {
  const copy = mount(SyncDevices, { controlId: mesh.addressOf('Bedroom lamp'), index: 0, transitionTime: 2000 });
  const list = choosing(copy.chooser);
  list.press('Desk spots', 'Ceiling lamp', 'Dining lamp');
  simulation.silence('Ceiling lamp');
  copy.confirm();
  await settle(15_000);
  expect(said()).toContain('Ceiling lamp');
  expect(currentNet()?.groups.find(({ groupId }) => groupId === GROUPS.deskSpots)?.transitionTime).toBe(2000);
  const lamps = ['Spot left', 'Dining lamp', 'Ceiling lamp'];
  expect(lamps.map(name => entriesOf(mesh.addressOf(name))[0].transitionTime)).toEqual([2000, 2000, undefined]);
  simulation.silence('Ceiling lamp', false);
  copy.end();
});

test('a colour after a power cut keeps its saturation, and is offered to colour lamps only', async () => {
  const page = await open('Floor lamp');
  const action = mount(PowerAction, page.press('power_on_default_action'));
  action.pick(4);
  action.finish();
  expect([said(), action.copyOffer.isOpen]).toEqual([expect.stringContaining('greater than 0'), false]);

  handedOn().callback({ level: 40, hue: 0, saturation: 65535, temperature: -1, deltaUv: 0 });
  action.finish();
  await page.leave();
  expect(settingsOf('Floor lamp').powerUp).toEqual([5, 0, 88, 102, 0, 0, 255, 255]);
  const again = await open('Floor lamp');
  expect(again.value('power_on_default_action')).toBe('Customize(0% Level40%)');
  await again.leave();

  action.copyOffer.accept();
  const copy = mount(SyncLightSetting, handedOn('replace'));
  const offered = Object.values(choosing(copy.chooser).listed()).flat();
  expect(['Party light', 'Bedroom lamp', 'Floor lamp'].map(name => offered.includes(name))).toEqual([
    true,
    false,
    false,
  ]);
  copy.end();
});

test('the other units of a device keep their rated power', async () => {
  for (const [updateIndex, watts] of ['18', '7'].entries()) {
    const page = await open('Reading lamp', { updateIndex });
    const power = mount(PowerAction, page.press('power_txt'));
    power.type('70000');
    power.finish();
    expect(power.state.fault).toBeDefined();
    power.type(watts);
    power.finish();
    await page.leave();
  }
  expect(nodeOf('Reading lamp').settings.energy.slice(0, 8)).toEqual([2, 3, 0, 1, 18, 0, 7, 0]);
});

test('no load of a panel or sensor is offered a rated power: it couldn’t keep one', () => {
  const source = { controlId: mesh.addressOf('Reading lamp'), index: 0 };
  const copy = mount(SyncLightSetting, { ...source, router: 'PowerAction', type: 'power', power: 18 });
  const offered = Object.values(choosing(copy.chooser).listed()).flat();
  const names = ['Wardrobe lamp', 'Shower light', 'Extractor fan'];
  expect(names.filter(name => offered.includes(name))).toEqual(['Wardrobe lamp']);
  copy.end();
});

test('a wiring is read again once it is set, and goes to drivers of the same product', async () => {
  const page = await open('Spotlights');
  const pins = mount(PinSetting, page.press('wiring_mode'));
  pins.pick(1);
  pins.finish();
  await settle();
  expect(page.value('wiring_mode')).toBe('Cold and warm exchange');
  await page.leave();

  pins.copyOffer.accept();
  const copy = mount(SyncLightSetting, handedOn('replace'));
  expect(choosing(copy.chooser).listed()).toEqual({ Office: ['Spot left', 'Spot right'] });
  choosing(copy.chooser).press('Spot right');
  copy.confirm();
  await settle();
  expect(['Spot left', 'Spot right'].map(name => nodeOf(name).settings.wiring)).toEqual([undefined, [2, 1]]);
  copy.end();
});

test('a lamp that is given the current of another has its full range first', () => {
  const source = { controlId: mesh.addressOf('Spot left'), index: 0, pid: 63, cid: 32771 };
  const copy = mount(SyncLightSetting, { ...source, router: 'CurrentSelect', settingPara: 150 });
  choosing(copy.chooser).press('Spot right');
  const calls = recordCalls();
  copy.confirm();
  expect(calls[0][0]).toBe('lightLevelRangeSet');
  copy.end();
});

test('a group takes its members along into another room, and can be dissolved', async () => {
  const page = await open(SOFA_LIGHTS);
  page.type('name', 'Couch');
  page.press('room').callback(2);
  await page.save();
  expect(nodeOf('Sofa left').units[0].groups).toEqual([0, 2, SOFA_LIGHTS]);
  expect(currentNet()?.groups.find(({ groupId }) => groupId === SOFA_LIGHTS)?.name).toBe('Couch');

  page.press('ungroup_accessories');
  await page.leave();
  expect(nodeOf('Sofa left').units[0].groups).toEqual([0, 2]);
  expect(currentNet()?.groups.map(({ groupId }) => groupId)).not.toContain(SOFA_LIGHTS);
});

test.each([
  ['stays silent', simulation.silence],
  ['has no power', simulation.unplug],
])('a member that %s is named, and the screen stays', async (_, spoil) => {
  const page = await open(DESK_SPOTS, { roomId: 4 });
  spoil(mesh.addressOf('Spot left'));
  await settle();
  page.press('room').callback(2);
  await page.save();
  expect(page.screen.state.failed?.map(({ name }) => name)).toEqual(['Spot left']);
  expect(navigation.goBack).not.toHaveBeenCalled();
  await page.leave();
});

test('in the orvine theme the switch is the timer mode of this lamp, written at Save', async () => {
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  constant.IS_THEME_IMAGE_LOCAL = false;
  nodeOf('Pantry lamp').settings.timerMode = [1];
  const page = await open('Pantry lamp');
  const other = await open('Cooker lamp');
  expect([page.isOn('robot_timer'), other.isOn('robot_timer')]).toEqual([false, true]);
  expect(page.value('sensor_trigger_times')).toBe('0');
  await other.leave();

  page.turn('robot_timer', true);
  await settle();
  expect(nodeOf('Pantry lamp').settings.timerMode).toEqual([1]);
  await page.save();
  expect(nodeOf('Pantry lamp').settings.timerMode).toEqual([0]);
  await page.leave();
});

test('members of a group keep their own timer modes until the switch is turned', async () => {
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  constant.IS_THEME_IMAGE_LOCAL = false;
  const modes = () => ['Night light left', 'Night light right'].map(name => nodeOf(name).settings.timerMode);
  nodeOf('Night light left').settings.timerMode = [1];
  nodeOf('Night light right').settings.timerMode = [0];
  const page = await open(161);
  await page.save();
  expect(modes()).toEqual([[1], [0]]);
  page.turn('robot_timer', true);
  await page.save();
  expect(modes()).toEqual([[0], [0]]);
  await page.leave();
});

test('a plan is opened only once the lamp has the timer mode that says how to read it', async () => {
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  constant.IS_THEME_IMAGE_LOCAL = false;
  const btAddr = mesh.addressOf('Pantry lamp');
  faults.silentDevices.add(btAddr);
  const page = await open('Pantry lamp');
  faults.silentDevices.clear();
  navigation.navigate.mockClear();
  page.press('sensor_setting');
  expect([said(), navigation.navigate.mock.calls]).toEqual([expect.stringMatching('not answered yet'), []]);
  await settle();
  expect(page.press('sensor_setting')).toMatchObject({ controlId: btAddr, updateOnOff: true });

  page.turn('robot_timer', false);
  faults.silentDevices.add(btAddr);
  navigation.navigate.mockClear();
  page.press('sensor_setting');
  await settle(10_000);
  expect([said(), navigation.navigate.mock.calls]).toEqual(['Operation failed', []]);
  faults.silentDevices.clear();
  page.press('sensor_setting');
  await settle();
  expect([handedOn().updateOnOff, nodeOf('Pantry lamp').settings.timerMode]).toEqual([false, [1]]);
  await page.leave();
});

describe('rare products', () => {
  beforeEach(() => {
    home.end();
    home = joinFurnishedHome(NETWORKS.showroom);
  });

  test('each channel of a plant light has its slider', async () => {
    const page = await open('Plant light', { updateIndex: constant.UNIT_MASK_ALL });
    page.slide('channel3', 30);
    await settle(5000);
    expect([page.percent('channel3'), page.percent('channel4'), page.isOn('on_off')]).toEqual([30, 0, true]);
    await page.leave();
  });

  test('an energy store shows its report in place of the rows of a lamp', async () => {
    const page = await open('Energy store');
    passMinute();
    await settle();
    expect((['soc', 'remaining_power', 'power_status'] as const).map(page.value)).toEqual(['76.4%', '3.82kWh', 'ON']);
    expect(page.labels()).not.toContain('on_off');
    await page.leave();
  });

  test('an output that is a load is listed nowhere, and comes back into the room of its device', async () => {
    const btAddr = mesh.addressOf('Shelves');
    const listed = (roomId: number) =>
      MeshUtil.switchRoom(constant.ALL_DEVICES_UNITS, roomId)?.some(row => row.controlId === btAddr && row.index === 2);
    for (const isLoad of [true, false]) {
      const page = await open('Shelves', { roomId: -1 });
      const loads = mount(LightLoadSetting, page.press('load_configuration'));
      loads.mark(2, isLoad);
      loads.save();
      await page.leave();
      MeshUtil.getAllDevices();
      await settle();
      expect([nodeOf('Shelves').units[2].groups, listed(0), listed(2)]).toEqual([
        isLoad ? [] : [0, 2],
        !isLoad,
        !isLoad,
      ]);
    }
  });
});

test('opened from the commerce sheet it tells the room, which is not changed here', async () => {
  const page = await open('Floor lamp', { tag: 'ColorControl' });
  expect([page.value('room'), page.press('room')]).toEqual(['Living room', undefined]);
});
