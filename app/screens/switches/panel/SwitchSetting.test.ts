import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, NETWORKS, ROOMS } from '../../../platform/mesh/simulated/startingWorld';
import { periodBetween, periodText } from '../../common/period/period';
import { said } from '../../testing';
import { SwitchButtonSetting } from '../keys/SwitchButtonSetting';
import {
  boundKeys,
  deviceCalled,
  entriesOf,
  giveUp,
  handedOn,
  join,
  leave,
  lightOf,
  mount,
  navigation,
  settle,
} from '../testing';
import { SwitchSetting } from './SwitchSetting';

async function open(name: string, more = {}) {
  const isBattery = /remote/i.test(name);
  const version = isBattery ? '' : '61699 1.8';
  const screen = mount(SwitchSetting, {
    ...deviceCalled(name),
    name,
    appId: 61699,
    isLine: 1,
    version,
    callback() {},
    ...more,
  });
  await settle();
  return screen;
}

async function openAwake(name: string) {
  const screen = await open(name);
  simulation.press(name);
  await settle();
  return screen;
}

async function save(screen: SwitchSetting) {
  screen.save();
  leave(screen);
  await settle(2000);
}

function chooseRoom(screen: SwitchSetting, roomId: number) {
  screen.chooseRoom();
  handedOn().callback(roomId);
}

const HOURS = 14;

beforeEach(() => join());

describe('a wall panel', () => {
  test('takes a name, a room, a load and hours, and tells them on the next visit', async () => {
    const screen = await open('Kitchen panel');
    expect(screen.outputs('relays').map(({ name }) => name)).toEqual([
      'Extractor fan',
      'Cupboard lights',
      'Plinth light',
      'Terrace light',
    ]);
    screen.typeName('Hob panel');
    chooseRoom(screen, ROOMS.office);
    screen.markLoad('relays', 0, true);
    screen.chooseHours(periodBetween(8, 30, 20, 0));
    await save(screen);

    const { units, stored } = simulation.device('Hob panel');
    expect([units[0].groups, units[1].groups, stored.swGroups]).toEqual([[], [0, 3], [0, 4]]);
    const again = await open('Hob panel');
    const { hours, bgLevel } = again.values.now;
    expect([again.roomName, again.outputs('relays')[0].isLoad, hours && periodText(hours), bgLevel]).toEqual([
      'Office',
      true,
      '08:30--20:00',
      50,
    ]);

    again.markLoad('relays', 0, false);
    await save(again);
    expect([units[0].groups, entriesOf('Hob panel')[0].isLoad]).toEqual([[0, 4], false]);
  });

  test('that is silent loses nothing by a Save, whatever other panels answer', async () => {
    const panel = simulation.device('Kitchen panel');
    panel.settings[HOURS] = [8, 30, 20, 0];
    simulation.silence('Kitchen panel');
    const screen = await open('Kitchen panel');
    MeshUtil.getSwitchBgLedTime(deviceCalled('Office panel').btAddr);
    MeshUtil.getButtonSetting(deviceCalled('Office panel').btAddr);
    await settle();
    expect([screen.values.now.hours, screen.values.now.bgLevel]).toEqual([undefined, undefined]);
    simulation.silence('Kitchen panel', false);
    await save(screen);
    expect(panel.settings[HOURS]).toEqual([8, 30, 20, 0]);
  });

  test('gets its level at once, but no hours that were not saved', async () => {
    const screen = await open('Kitchen panel');
    screen.setLevel(10);
    screen.chooseHours(periodBetween(8, 30, 20, 0));
    leave(screen);
    const { settings } = simulation.device('Kitchen panel');
    expect([settings.backlight, settings[HOURS]]).toEqual([
      [150, 25, 255, 255],
      [0, 0, 0, 0],
    ]);
  });

  test('gets its level also when messages are lost, and shows its own when it takes none', async () => {
    const screen = await open('Kitchen panel');
    simulation.lose(2);
    screen.setLevel(10);
    await settle(4000);
    expect(simulation.device('Kitchen panel').settings.backlight).toEqual([150, 25, 255, 255]);
    simulation.silence('Kitchen panel');
    screen.setLevel(90);
    await giveUp();
    expect([screen.values.now.bgLevel, said()]).toEqual([10, 'Operation failed']);
  });

  test('keeps a relay listed that did not confirm, and says so', async () => {
    const screen = await open('Kitchen panel');
    screen.markLoad('relays', 1, true);
    simulation.silence('Kitchen panel');
    await save(screen);
    await giveUp();
    expect([entriesOf('Kitchen panel')[1].isLoad, said()]).toEqual([false, 'Operation failed']);
  });

  test.each([
    ['Office panel', 167, undefined],
    ['Switch sensor', 26, 'Key mode'],
  ])('%s becomes another model, and keeps its relays', async (name, model, label) => {
    const relays = () =>
      entriesOf(name).flatMap(({ apperanceType, name: relay, group, isLoad }) =>
        apperanceType === 'light' ? [{ relay, group, isLoad }] : [],
      );
    const first = await open(name);
    first.markLoad('relays', 1, true);
    await save(first);
    const before = relays();
    const screen = await open(name);
    screen.chooseModel();
    handedOn().callback(model);
    expect(screen.modelName).toBe(label);
    await save(screen);
    expect([simulation.device(name).productId, (await open(name)).pid]).toEqual([model, model]);
    expect(relays()).toEqual(before);
    expect(before.map(({ isLoad }) => isLoad)).toEqual([false, true]);
  });

  test('keeps its sensors and its new name when it doesn’t take another model', async () => {
    const sensors = () => entriesOf('Switch sensor').filter(({ apperanceType }) => apperanceType === 'sensor');
    const before = sensors().map(({ isLoad }) => isLoad);
    const screen = await open('Switch sensor');
    const { btAddr } = screen.params;
    screen.typeName('Porch panel');
    screen.chooseModel();
    handedOn().callback(26);
    jest.spyOn(MeshUtil, 'setPwm5Pid').mockImplementation(() => {});
    screen.save();
    await giveUp();
    jest.restoreAllMocks();
    const kept = currentNet()?.devices.filter(entry => entry.btAddr === btAddr && entry.apperanceType === 'sensor');
    expect([screen.values.now.name, kept?.map(({ isLoad }) => isLoad)]).toEqual(['Porch panel', before]);
    screen.save();
    await settle(2000);
    expect([simulation.device(btAddr).stored.name, simulation.device(btAddr).productId]).toEqual(['Porch panel', 26]);
  });

  test('with one relay has one row, and keeps its room', async () => {
    join(NETWORKS.showroom);
    const screen = await open('One key');
    expect([screen.outputs('relays'), screen.roomName]).toEqual([
      [{ index: 0, name: 'Sign', isLoad: false }],
      'Panels',
    ]);
    expect([(await open('Ten keys')).outputs('relays'), (await open('Partner panel')).hasHours]).toEqual([[], false]);
  });

  test('refuses a bad name, and everything while it is offline', async () => {
    const screen = await open('Old panel');
    screen.typeName('a/b');
    screen.save();
    expect(screen.state.nameFault).toBe('Cannot contain special characters');
    const offline = await open('Kitchen panel', { isLine: 0 });
    offline.markLoad('relays', 0, true);
    offline.openKey(1);
    offline.save();
    expect([said(), offline.outputs('relays')[0].isLoad]).toEqual(['Device is offline', false]);
    expect([navigation.navigate.mock.calls, navigation.goBack.mock.calls]).toEqual([[], []]);
  });

  test('of the demo home keeps its back-light in the home', async () => {
    jest.replaceProperty(constant, 'MESH_DEMO', 1);
    const screen = await open('Kitchen panel');
    screen.setLevel(30);
    screen.chooseHours(periodBetween(8, 30, 20, 0));
    await save(screen);
    expect((await open('Kitchen panel')).values.now).toMatchObject({
      bgLevel: 30,
      hours: { startHour: 8, endHour: 20 },
    });
    expect(simulation.device('Kitchen panel').settings).toEqual({});
    jest.restoreAllMocks();
  });
});

describe('a remote', () => {
  test('gets all its keys for its room though messages get lost, and sleeps after the last', async () => {
    const screen = await open('Remote');
    screen.openKey(1);
    expect([screen.waking.isPrompting, navigation.navigate.mock.calls]).toEqual([true, []]);
    simulation.press('Remote');
    await settle();
    chooseRoom(screen, ROOMS.bedroom);
    simulation.loseEvery(4);
    await save(screen);
    await settle(20_000);
    simulation.loseEvery(0);
    expect([boundKeys('Remote').length, entriesOf('Remote')[0].group.includes(ROOMS.bedroom)]).toEqual([10, true]);
    MeshUtil.onOffGroup(ROOMS.bedroom, false);
    simulation.press('Remote', 5);
    expect(lightOf('Bedroom lamp').on).toBe(true);
  });

  test('of eleven keys gets its room keys at every Save, and then sleeps', async () => {
    simulation.device('Large remote').settings.place4 = [4, 131];
    await save(await openAwake('Large remote'));
    expect([boundKeys('Large remote'), simulation.isAwake('Large remote')]).toEqual([[4, 0, 1, 2, 3, 5, 6], false]);
  });

  test('keeps its keys when one was bound in this very visit', async () => {
    const screen = await openAwake('Remote');
    MeshUtil.buttonSetting(screen.params.btAddr, [], 0, constant.BTN_FUNC_SCENE, 1, true, true);
    await settle();
    await save(screen);
    expect(boundKeys('Remote')).toEqual([0]);
  });

  test('keeps its keys when it has not said that it has none', async () => {
    const screen = await open('Remote', { version: '61725 1.8' });
    screen.save();
    simulation.press('Remote');
    await giveUp();
    expect(boundKeys('Remote')).toEqual([]);
  });

  test('gets the keys that a broken sequence left out, but none that was bound by hand meanwhile', async () => {
    const { sendButtonSetting } = LowPowerUtil;
    jest.spyOn(LowPowerUtil, 'sendButtonSetting').mockImplementation((btAddr, key, ...room) => {
      simulation.silence('Remote', key > 2);
      return sendButtonSetting(btAddr, key, ...room);
    });
    await save(await openAwake('Remote'));
    await giveUp();
    jest.restoreAllMocks();
    expect(boundKeys('Remote')).toEqual([0, 1, 2]);

    simulation.silence('Remote', false);
    const screen = await openAwake('Remote');
    screen.openKey(6);
    const key = mount(SwitchButtonSetting, handedOn());
    await settle();
    key.edit({ targets: [{ controlId: GROUPS.sofaLights, index: 0, isGroup: true, apperanceType: 'light' }] });
    key.confirm();
    await settle();
    leave(key);
    const { place5 } = simulation.device('Remote').settings;
    await save(screen);
    expect([boundKeys('Remote').length, simulation.device('Remote').settings.place5]).toEqual([10, place5]);
  });

  test('that stops answering is named as the cause, unless another visit ends the work', async () => {
    const screen = await openAwake('Remote');
    simulation.silence('Remote');
    await save(screen);
    await giveUp();
    expect(said()).toBe('The panel did not answer. Not all keys have been set.');

    const large = await openAwake('Large remote');
    simulation.silence('Large remote');
    await save(large);
    await open('Old panel');
    simulation.silence('Large remote', false);
    await giveUp();
    expect([boundKeys('Large remote'), said()]).toEqual([[], undefined]);
  });
});
