import { RoomsOf } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { addGroup } from '../../../core/home/groups';
import { currentNet, editNet } from '../../../core/home/homes';
import { Loading } from '../../../core/screen/Loading';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { choosing, namesOf } from '../../common/targets/testing';
import { said } from '../../testing';
import { inFurnishedHome, navigation, open, wait } from '../testing';
import { RoomManagement } from './RoomManagement';
import { RoomSetting } from './RoomSetting';

inFurnishedHome();

const manage = (type: RoomsOf = RoomsOf.LIGHTS) => open(RoomManagement, { type, callback() {} });
const idsOf = (name: string) => currentNet()?.rooms.flatMap(room => (room.name === name ? [room.roomId] : [])) ?? [];
const room = (name: string) => ({ roomId: idsOf(name)[0], name });
const groupsOf = (name: string) => simulation.device(mesh.addressOf(name)).units[0].groups;

function members(name: string) {
  const screen = open(RoomSetting, { roomId: room(name).roomId, roomName: name });
  return { screen, ...choosing(screen.chooser) };
}

async function readNamesAgain() {
  ZiRuzUdi.storagePingCheck();
  await wait(5000);
}

describe('rooms', () => {
  test('a new one outlasts the next reading of names, and so does a new name', async () => {
    const screen = manage(RoomsOf.CURTAINS);
    screen.add('Attic');
    await readNamesAgain();
    const [id] = idsOf('Attic');
    expect([idsOf('Attic'), screen.state.rooms.at(-1)]).toEqual([
      [id, id + 32, id + 64],
      { roomId: id + 32, name: 'Attic' },
    ]);
    screen.rename({ roomId: id + 32, name: 'Attic' }, 'Loft');
    await readNamesAgain();
    expect([idsOf('Attic'), idsOf('Loft')]).toEqual([[], [id, id + 32, id + 64]]);
  });

  test('a deleted one stays away, also when the network misses the first message', async () => {
    const screen = manage();
    screen.add('Attic');
    await wait();
    simulation.loseEvery(1);
    screen.delete(room('Attic'));
    simulation.loseEvery(0);
    await wait();
    await readNamesAgain();
    expect(idsOf('Attic')).toEqual([]);
  });

  test('outside the network nothing changes', () => {
    const screen = manage();
    screen.add('Attic');
    const before = JSON.stringify(currentNet());
    constant.JOIN_MESH = 0;
    for (const act of [
      () => screen.add('Cellar'),
      () => screen.rename(room('Attic'), 'Loft'),
      () => screen.delete(room('Attic')),
    ]) {
      act();
      expect(said()).toBe('Please join the network first');
    }
    expect(JSON.stringify(currentNet())).toBe(before);
  });

  test('a new order counts with Done, for every tab', () => {
    const screen = manage();
    const reversed = namesOf(screen.state.rooms).reverse();
    screen.sort([...screen.state.rooms].reverse());
    expect(namesOf(manage().state.rooms)).not.toEqual(reversed);
    screen.saveOrder();
    expect(namesOf(manage(RoomsOf.SENSORS).state.rooms)).toEqual(reversed);
  });
});

describe('members', () => {
  test('a group that is taken out is dissolved in each of its lamps, also when the first message is lost', async () => {
    const { screen, press } = members('Bedroom');
    press('Night lights');
    simulation.lose();
    screen.confirm();
    await wait(5000);
    expect([groupsOf('Night light left'), groupsOf('Night light right')]).toEqual([[0], [0]]);
  });

  test('one lamp moves, a silent one is listed and tried again; the room goes only when it is empty', async () => {
    const rooms = manage();
    rooms.add('Attic');
    const attic = room('Attic');
    const { screen, press, isTicked } = members('Attic');
    simulation.silence(mesh.addressOf('Sun lamp'));
    press('Sun lamp', 'Sky light');
    screen.confirm();
    await wait(12_000);
    expect([namesOf(screen.state.failed), groupsOf('Sky light')]).toEqual([['Sun lamp'], [0, attic.roomId]]);
    expect([Loading.tip.value, navigation.goBack.mock.calls]).toEqual([undefined, []]);
    screen.closeFailures();
    expect([isTicked('Sun lamp'), isTicked('Sky light')]).toEqual([true, true]);

    rooms.delete(attic);
    expect([rooms.state.dialog?.kind, idsOf('Attic').length]).toEqual(['notEmpty', 3]);
    press('Sun lamp', 'Sky light');
    screen.confirm();
    await wait();
    expect([groupsOf('Sky light'), navigation.goBack.mock.calls.length]).toEqual([[0], 1]);
    rooms.delete(attic);
    expect([said(), idsOf('Attic')]).toEqual(['Successful deleted', []]);
  });

  test.each(['Curtain', 'Kitchen sensor'])('%s can be taken out of the lamps of a room', async name => {
    const rooms = manage();
    rooms.add('Attic');
    const attic = room('Attic');
    MeshUtil.addDeviceGroups(mesh.addressOf(name), 0, [0, attic.roomId]);
    MeshUtil.getAllDevices();
    await wait();
    const { screen, press } = members('Attic');
    press('Attic');
    screen.confirm();
    await wait();
    rooms.delete(attic);
    expect([said(), idsOf('Attic')]).toEqual(['Successful deleted', []]);
  });

  test('stay as they are while the phone is out of range', async () => {
    const { screen, press } = members('Kitchen');
    press('Sun lamp');
    simulation.walkAway();
    await wait();
    screen.confirm();
    expect([said(), Loading.tip.value]).toEqual(['Please join the network first', undefined]);
  });

  test("the customer's own server is told only of the moves that took place", async () => {
    constant.THEME_UID = '14';
    const moved: string[] = [];
    const copies = appEvents.addListener('server_copy', copy => 'btAddr' in copy && moved.push(copy.btAddr));
    simulation.silence(mesh.addressOf('Sun lamp'));
    const { screen, press } = members('Kitchen');
    press('Sun lamp', 'Sky light');
    screen.confirm();
    await wait(20_000);
    copies.remove();
    const timesTold = (name: string) => moved.filter(btAddr => btAddr === mesh.addressOf(name)).length;
    expect([timesTold('Sky light'), timesTold('Sun lamp')]).toEqual([1, 0]);
  });

  describe('a group of lamps in two rooms', () => {
    let groupId: number;
    beforeEach(async () => {
      groupId = editNet(net => addGroup(net, 'Pair'))?.groupId ?? 0;
      MeshUtil.updateGroupName(groupId, 'Pair', true);
      for (const name of ['Sun lamp', 'Sky light']) MeshUtil.addDeviceGroup(groupId, mesh.addressOf(name), 0);
      MeshUtil.getAllDevices();
      await wait();
    });

    test('brings both along', async () => {
      const { screen, press } = members('Kitchen');
      press('Pair');
      screen.confirm();
      await wait();
      const wanted = [0, room('Kitchen').roomId, groupId];
      expect([groupsOf('Sun lamp'), groupsOf('Sky light')]).toEqual([wanted, wanted]);
      expect(currentNet()?.rooms.find(({ name }) => name === 'Kitchen')?.groups).toContain(String(groupId));
    });

    test.each([
      ['into the kitchen', 'silent', 'Sun lamp', simulation.silence],
      ['into the kitchen', 'without power', 'Sky light', simulation.unplug],
      ['out of the office', 'silent', 'Sky light', simulation.silence],
    ])('goes %s by another "Confirm" when a lamp is %s at first', async (way, _, lamp, spoil) => {
      const isComing = way.startsWith('into');
      const { screen, press, isTicked } = members(isComing ? 'Kitchen' : 'Office');
      press('Pair');
      spoil(mesh.addressOf(lamp));
      await wait();
      screen.confirm();
      await wait(12_000);
      expect(namesOf(screen.state.failed)).toEqual([lamp]);
      screen.closeFailures();
      await wait();
      expect(isTicked(isComing ? 'Pair' : lamp)).toBe(isComing);

      spoil(mesh.addressOf(lamp), false);
      await wait();
      screen.confirm();
      await wait();
      const wanted = isComing ? [0, room('Kitchen').roomId, groupId] : [0];
      expect([groupsOf(lamp), navigation.goBack.mock.calls.length]).toEqual([wanted, 1]);
    });

    test('is dissolved when it is taken out, and the lamp of the other room stays there', async () => {
      const { screen, press } = members('Office');
      press('Pair');
      screen.confirm();
      await wait();
      expect([groupsOf('Sun lamp'), groupsOf('Sky light')]).toEqual([[0, room('Bedroom').roomId], [0]]);
      expect([screen.state.failed, navigation.goBack.mock.calls.length]).toEqual([[], 1]);
    });
  });

  test('the demo home only changes its records', async () => {
    constant.MESH_DEMO = 1;
    const before = [...groupsOf('Sun lamp')];
    const { screen, press } = members('Office');
    press('Sun lamp', 'Sky light');
    await screen.confirm();
    const stored = (name: string) => currentNet()?.devices.find(unit => unit.name === name)?.group;
    expect([stored('Sun lamp'), stored('Sky light')]).toEqual([[0, room('Office').roomId], [0]]);
    expect(groupsOf('Sun lamp')).toEqual(before);
  });
});
