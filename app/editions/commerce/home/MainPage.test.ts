/*
 * Runs the commerce edition's main page against a simulated mesh, from the user's action to what
 * the devices hold and what the page shows afterwards. Actions are started and then given time by
 * a wait, long where many messages must be confirmed. Many tests join the network again before
 * looking, so that a result kept merely in the page's memory would not pass. Outcomes are read
 * from the tiles, the groups of a unit, the open popup and the last toast.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { world } from '../../../platform/mesh/simulated/world';
import { TargetChooser } from '../../../screens/common/targets/TargetChooser';
import { namesOf } from '../../../screens/common/targets/testing';
import { said } from '../../../screens/testing';
import { CommerceMine } from '../CommerceMine';
import { mount, navigation, openHome, unitOf, wait } from '../testing';
import type { MainPage } from './MainPage';
import { stateText } from './tiles';

/**
 * Finds the entry by its visible label. A label that is not in the menu presses nothing, so a
 * wrong one shows up in the expectations that follow.
 */
const choose = (page: MainPage, entry: string) =>
  page
    .menu()
    .find(({ label }) => label === entry)
    ?.onPress();

async function nameGroup(page: MainPage, name: string) {
  const { popup } = page.state;
  // Fails at once when the drop before it did not lead to the naming popup, and narrows the type
  // so that the units can be read.
  if (popup?.kind !== 'newGroup') throw new Error('Nobody asks for a name');
  // Not awaited: the wait below gives the write its time, and the outcome is then read from the
  // page.
  page.arranging.makeGroup(name, popup.units);
  await wait(30_000);
}

/** What another phone would learn. */
async function rejoin() {
  // Joins with the credentials of the network already in use, so the same home is built again.
  const { netId = '', password = '', name = '' } = currentNet() ?? {};
  MeshUtil.joinMesh(netId, password, name);
  await wait(20_000);
}

describe('rooms', () => {
  test('each is one tab with every kind of device, and groups in place of their members', async () => {
    const { page, names, tile, show } = await openHome();
    expect(namesOf(page.state.rooms)).toEqual(['Living room', 'Bedroom', 'Kitchen', 'Office', 'All devices']);
    expect(names()).toEqual(expect.arrayContaining(['Living room panel', 'Remote', 'Climate sensor', 'Door sensor']));
    // It belongs to a group, whose tile stands for it.
    expect(names()).not.toContain('Sofa left');
    const states = ['Ceiling lamp', 'Floor lamp', 'Sofa lights', 'Bay window', 'Remote'].map(tile).map(stateText);
    // The remote has no state to show, so its text is empty.
    expect(states).toEqual(['80%', 'Off', '45%', '60%', '']);

    show('All devices');
    expect(names().filter(name => ['Awning', 'Curtain', 'Kitchen sensor'].includes(name))).toHaveLength(3);
  });

  test('a deleted one lets go of all that was in it, and stays away although it was renamed', async () => {
    const { page, names, show } = await openHome();
    page.renameRoom(page.room, 'Lounge');
    await wait();
    page.deleteRoom(page.room);
    await wait(30_000);
    // Room 1 is gone from both lists, while the lamp and the curtain keep one other id each.
    expect([unitOf('Floor lamp').groups, unitOf('Curtain').groups]).toEqual([[0], [32]]);
    page.makeRoom('Shop');
    await wait();
    await rejoin();
    expect(namesOf(page.state.rooms)).toEqual(['Bedroom', 'Kitchen', 'Office', 'Shop', 'All devices']);
    show('Shop');
    // The new room gets id 5 although 1 was freed, so nothing left over from the deleted room can
    // turn up in it. It starts empty.
    expect([page.state.roomId, names()]).toEqual([5, []]);
    show('All devices');
    // The devices of the deleted room are still in the home.
    expect(names()).toEqual(expect.arrayContaining(['Floor lamp', 'Curtain', 'Remote', 'Living room panel']));
  });

  test('a new name outlasts the next join, and "All devices" has no menu', async () => {
    const { page } = await openHome();
    // The event carries the position of a tab, counted from 0. Position 4 is "All devices", and
    // position 1 is the bedroom, whose room id is 2.
    appEvents.emit('edit_place', 4);
    expect(page.state.popup).toBeUndefined();
    appEvents.emit('edit_place', 1);
    expect(page.state.popup).toEqual({ kind: 'room', room: { roomId: 2, name: 'Bedroom' } });
    page.renameRoom({ roomId: 2, name: 'Bedroom' }, 'Store');
    await wait();
    await rejoin();
    expect(page.state.rooms[1]).toEqual({ roomId: 2, name: 'Store' });
  });

  // With 0 no message is lost, with 1 each of them is.
  test.each([
    [0, 'Successful operation'],
    [1, I18n.t('scene_fail_toast')],
  ])('a new one is a success only once the devices know it (every %i. message lost)', async (lossEvery, result) => {
    const { page } = await openHome();
    simulation.loseEvery(lossEvery);
    page.makeRoom('Shop');
    // Nothing may be claimed yet: the toast has to wait for the devices.
    expect(said()).toBeUndefined();
    await wait(30_000);
    expect(said()).toBe(result);
  });

  test('in finger mode the one on show is pinged at every join, with its curtains and sensors', async () => {
    await openHome();
    constant.IS_FINGER_MODE = true;
    await rejoin();
    // The flag is shared by all tests, so it is reset before the expectation, which may throw.
    constant.IS_FINGER_MODE = false;
    // The room on show is 1. The other two ids are the same room counted from 32 and from 64: 32 +
    // 1 and 64 + 1.
    expect(constant.PINGED_ROOMS).toEqual([1, 33, 65]);
  });

  test('the sample home takes their place, keeps them, and is switched without a mesh', async () => {
    const { page, tile } = await openHome();
    // The first entry of the last card on the user's own page opens the sample home.
    const demo = mount(CommerceMine, undefined).cards().at(-1)?.[0];
    if (demo) demo.open();
    expect(navigation.goBack).toHaveBeenCalled();
    page.deleteRoom(page.room);
    // The request to delete the room on show has left the list complete.
    expect(namesOf(page.state.rooms)).toEqual(['Living room', 'Master bedroom', 'Dining hall', 'All devices']);
    page.arranging.drop(tile('Light1'), tile('Light4'));
    await nameGroup(page, 'Pair');
    page.scenes.recall({ sceneId: constant.SCENE_ALL_OFF, name: '' });
    await wait();
    // The scene that turns all off has reached the new group too.
    expect(stateText(tile('Pair'))).toBe('Off');
  });
});

test('panels and sensors open, and scenes are made, also where no device keeps names', async () => {
  const { page, tile } = await openHome();
  // Replaces the devices by copies that cannot store names, so that opening and adding must work
  // without any that can.
  constant.ALL_DEVICES = constant.ALL_DEVICES.map(device => ({ ...device, supportStorage: false }));
  page.openTile(tile('Living room panel'));
  page.openTile(tile('Climate sensor'));
  page.addScene();
  await wait();
  // The routes come in the order of the three calls.
  expect(navigation.navigate.mock.calls.map(([route]) => route)).toEqual(['SwitchSetting', 'EditSensor', 'EditScene']);
});

describe('dropping a tile', () => {
  // The last two columns are the groups each unit ends up in. 164 is the new group, and each unit
  // keeps its own room beside it: 1 for the floor lamp and 2 for the bedroom lamp. The awning had
  // no room, so it gets none although the curtain is in 1.
  test.each([
    ['Living room', 'Floor lamp', 'Shelf lamp', [0, 1, 164], [0, 1, 164]],
    ['All devices', 'Floor lamp', 'Bedroom lamp', [0, 1, 164], [0, 2, 164]],
    ['All devices', 'Curtain', 'Awning', [0, 1, 164], [0, 164]],
  ])('in %s, %s on %s makes a group', async (room, a, b, ...groups) => {
    const { page, names, tile, show } = await openHome();
    show(room);
    page.arranging.drop(tile(a), tile(b));
    await nameGroup(page, 'Pair');
    expect([unitOf(a).groups, unitOf(b).groups, said()]).toEqual([...groups, 'Successful operation']);
    await rejoin();
    // The new group's tile has replaced both of its members.
    expect(names().filter(name => [a, b, 'Pair'].includes(name))).toEqual(['Pair']);
  });

  test('a lamp joins a group, whichever is dropped; nothing else goes together', async () => {
    const { page, names, tile, show } = await openHome();
    // Here the group is the dropped tile and the lamp the target, the reverse of the usual
    // gesture.
    page.arranging.drop(tile('Sofa lights'), tile('Floor lamp'));
    await wait();
    expect(unitOf('Floor lamp').groups).toEqual([0, 1, 160]);

    show('All devices');
    const before = names();
    expect(before).not.toContain('Floor lamp');
    // Two groups, then a lamp with a curtain, then two sensors. None may change the tiles or open
    // a popup.
    page.arranging.drop(tile('Sofa lights'), tile('Night lights'));
    page.arranging.drop(tile('Shelf lamp'), tile('Curtain'));
    page.arranging.drop(tile('Climate sensor'), tile('Door sensor'));
    await wait();
    expect([names(), page.state.popup]).toEqual([before, undefined]);
  });

  test('a lamp that never confirms is named, and keeps its tile', async () => {
    const { page, names, tile } = await openHome();
    page.arranging.drop(tile('Floor lamp'), tile('Shelf lamp'));
    // Silenced after the drop, which itself writes nothing, and before the name starts the write.
    simulation.silence('Shelf lamp');
    await nameGroup(page, 'Pair');
    expect(page.state.popup).toMatchObject({ kind: 'failed', rows: [{ name: 'Shelf lamp' }] });
    // No success is told, and the lamp's tile is not hidden behind the group.
    expect([said(), names().includes('Shelf lamp')]).toEqual([undefined, true]);
  });
});

describe('edit mode', () => {
  test('reports leave the order alone; only "Done" stores it', async () => {
    const { page, names, show } = await openHome();
    const { start, sort, done } = page.arranging;
    const before = names();
    const reverse = () => sort([...page.state.tiles].reverse());
    start();
    reverse();
    // Showing a room brings back the stored order, so the sorting above is lost.
    show('Living room');
    expect(names()).toEqual(before);

    start();
    reverse();
    // The join happens in the middle of editing and must not undo the sorting. The second one,
    // after "Done", proves that the order was stored.
    await rejoin();
    done();
    await rejoin();
    expect(names()).toEqual([...before].reverse());
  });

  test('a device is ticked and deleted with all its units; a group leaves its members', async () => {
    const { page, names, tile } = await openHome();
    const { start, tick, isTicked, done, deleteTicked } = page.arranging;
    // Kept now, because the tile can no longer be looked up once the device is deleted.
    const panel = String(tile('Wall lights').controlId);
    start();
    tick(tile('Wall lights'));
    tick(tile('Sofa lights'));
    // Never ticked itself: it shares its control id with the wall lights, and ticks are kept by
    // that id.
    expect(isTicked(tile('Living room panel'))).toBe(true);
    done();
    expect(page.state.popup).toEqual({ kind: 'deleteTiles' });
    deleteTicked();
    await wait(30_000);
    expect(simulation.device(panel).network).toBeFalsy();
    // Both units of the panel are gone. The sofa group is gone as well, and its two members have
    // tiles of their own again.
    expect(names().filter(name => /Wall|Living|Sofa/.test(name))).toEqual(['Sofa left', 'Sofa right']);
  });
});

describe('adding', () => {
  // Gives what the search has found so far, or an empty list if its dialog is not open.
  const search = async (page: MainPage) => {
    choose(page, 'Add new device');
    await wait();
    return page.adding.dialogOf('search')?.found ?? [];
  };

  test.each([
    ['lamp', constant.APPEARANCE_GENERIC_LIGHT_SOURCE],
    ['sensor', constant.APPEARANCE_GENERIC_SENSOR],
  ])('a %s is found inside the network and goes into the room on show', async (_, kind) => {
    const { page, show, tile } = await openHome();
    show('Kitchen');
    // Picked by kind and not by name, as the new device is named later in the test.
    const device = (await search(page)).find(({ apperance }) => apperance === kind);
    expect(constant.JOIN_MESH).toBe(1);
    page.adding.search.choose(device?.btAddr ?? '');
    page.adding.search.confirm();
    await wait(15_000);
    page.adding.change('naming', { name: 'Till' });
    page.adding.naming.save(false);
    await wait();
    expect(said()).toBe('Successful operation');
    await rejoin();
    // Sorted in a copy, since sorting works in place and would alter the tile's own list. 3 is the
    // kitchen, the room on show when the search began.
    expect([...tile('Till').group].sort()).toEqual([0, 3]);
  });

  test('a curtain is listed, but refused', async () => {
    const { page } = await openHome();
    const curtain = (await search(page)).find(({ apperance }) => apperance === constant.APPEARANCE_MOTORIZED_CURTAINS);
    page.adding.search.choose(curtain?.btAddr ?? '');
    // The refusal comes when the curtain is chosen, so nothing is left chosen to confirm.
    expect([said(), page.adding.dialogOf('search')?.chosen]).toEqual([
      expect.stringMatching(/not supported/),
      undefined,
    ]);
  });

  test('adding all comes to an end with a curtain among the lamps, which scenes can still choose', async () => {
    const { page, tile, show } = await openHome();
    show('All devices');
    page.arranging.drop(tile('Curtain'), tile('Awning'));
    await nameGroup(page, 'Pair');
    // Groups are not folded here, so the curtain is offered on its own although it has just joined
    // one.
    const chooser = new TargetChooser({ kinds: [constant.CURTAIN_TYPE], folds: () => false });
    chooser.refresh();
    expect(namesOf(chooser.rows)).toEqual(expect.arrayContaining(['Curtain', 'Blind']));

    // Counts the devices in the network whose first unit is in room 4, the office.
    const count = () =>
      [...world.nodes.values()].filter(({ network, units }) => network && units[0]?.groups.includes(4)).length;
    const before = count();
    show('Office');
    choose(page, 'Batch add devices');
    await wait(120_000);
    // -1 shows that the run has ended. The curtain kept room 1 and its group, so adding to the
    // office did not move it.
    expect([constant.ADD_ALL_ROOM_ID, unitOf('Curtain').groups]).toEqual([-1, [0, 1, 164]]);
    expect(count()).toBeGreaterThan(before);
  });

  test('a known battery device that answers the search moves into the room on show', async () => {
    const { page, names, show } = await openHome();
    show('Office');
    choose(page, 'Discovery of battery devices in the network');
    // The press makes the sleeping remote answer while the search is running.
    simulation.press('Remote', 1);
    await wait();
    page.adding.close();
    await rejoin();
    expect(names()).toContain('Remote');
  });
});
