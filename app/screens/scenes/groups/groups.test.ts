import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, ROOMS } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { choosing, namesOf } from '../../common/targets/testing';
import { said } from '../../testing';
import { inFurnishedHome, settle, unitCalled } from '../testing';
import { ChooseDevice } from './ChooseDevice';
import { EditGroup } from './EditGroup';

const { navigation, open } = inFurnishedHome();
const { livingRoom, bedroom } = ROOMS;
const { sofaLights } = GROUPS;
const NEW = 164;

const groupsOf = (name: string) => unitCalled(name).groups;
const nameOf = (id: number) => currentNet()?.groups.find(({ groupId }) => groupId === id)?.name;
const callback = () => {};

function gather(opening: string, ...others: string[]) {
  const device = { btAddr: mesh.addressOf(opening), unitIndex: 0 };
  const screen = open(ChooseDevice, { ...device, roomId: livingRoom, name: 'Living room', key: 'settings', callback });
  choosing(screen.chooser).press(...others);
  screen.confirm();
  return screen;
}

async function makePair() {
  gather('Floor lamp', 'Shelf lamp').create('Pair');
  await settle();
}

async function edit(groupId: number, ...names: string[]) {
  const screen = open(EditGroup, { groupId, name: 'Group', roomId: livingRoom, callback });
  MeshUtil.getAllDevices();
  await settle();
  choosing(screen.chooser).press(...names);
  screen.done();
  await settle();
  return screen;
}

async function put(name: string, groups: number[]) {
  MeshUtil.addDeviceGroups(mesh.addressOf(name), 0, groups);
  await settle();
}

describe('making a group', () => {
  test('two lamps join it and it keeps its name, with a fifth of the packets lost', async () => {
    simulation.lose();
    simulation.loseEvery(5);
    await makePair();
    expect([['Floor lamp', 'Shelf lamp'].map(groupsOf), nameOf(NEW)]).toEqual([
      Array(2).fill([0, livingRoom, NEW]),
      'Pair',
    ]);
    expect(navigation.goBackFrom.mock.calls).toEqual([['settings']]);
  });

  test('an id that a lamp still holds is not given out', async () => {
    await put('Bedroom lamp', [0, bedroom, NEW]);
    await makePair();
    expect([nameOf(NEW), nameOf(NEW + 1)]).toEqual([undefined, 'Pair']);
  });

  test('with no id left the user is told', () => {
    editNet(net =>
      net.groups.push(...Array.from({ length: 96 }, (_, at) => ({ groupId: 160 + at, name: '', sort: 0 }))),
    );
    const screen = gather('Floor lamp');
    screen.create('Pair');
    expect([said(), screen.state.isNaming]).toEqual(['Beyond', true]);
  });

  test('a silent lamp is named and holds up nobody; another "Confirm" brings it into the same group', async () => {
    simulation.silence(mesh.addressOf('Floor lamp'));
    const screen = gather('Floor lamp', 'Shelf lamp');
    screen.create('Pair');
    await settle();
    expect([namesOf(screen.state.failed), groupsOf('Shelf lamp').at(-1)]).toEqual([['Floor lamp'], NEW]);
    simulation.silence(mesh.addressOf('Floor lamp'), false);
    screen.confirm();
    await settle();
    expect(groupsOf('Floor lamp').at(-1)).toBe(NEW);
  });

  test('a group that nobody joined is taken back', async () => {
    simulation.refuse(mesh.addressOf('Floor lamp'));
    gather('Floor lamp').create('Pair');
    await settle();
    expect(nameOf(NEW)).toBeUndefined();
  });

  test('nobody joins a group whose name is never heard, and it can be made again', async () => {
    const screen = gather('Floor lamp', 'Shelf lamp');
    simulation.loseEvery(1);
    screen.create('Pair');
    await settle();
    simulation.loseEvery(0);
    expect([nameOf(NEW), groupsOf('Floor lamp'), navigation.goBackFrom.mock.calls]).toEqual([
      undefined,
      [0, livingRoom],
      [],
    ]);
    screen.confirm();
    screen.create('Pair');
    await settle();
    expect([nameOf(NEW + 1), groupsOf('Floor lamp').at(-1)]).toEqual(['Pair', NEW + 1]);
  });

  test('a cancelled name renames nothing, and a lamp from elsewhere leaves only its room', async () => {
    await put('Bedroom lamp', [0, bedroom, 200]);
    const screen = gather('Bedroom lamp');
    screen.stopNaming('Cancelled');
    choosing(screen.chooser).press('Sofa lights');
    screen.confirm();
    await settle();
    expect([groupsOf('Bedroom lamp'), nameOf(sofaLights)]).toEqual([[0, 200, sofaLights, livingRoom], 'Sofa lights']);
  });

  test('only one group can be ticked', async () => {
    await makePair();
    const { chooser } = gather('Spotlights', 'Pair', 'Sofa lights');
    expect(namesOf(chooser.chosen)).toEqual(['Sofa lights', 'Spotlights']);
  });
});

describe('editing a group', () => {
  test('one lamp leaves, one joins, and another group is merged', async () => {
    await makePair();
    await edit(sofaLights, 'Sofa left', 'Spotlights', 'Pair');
    const lamps = ['Sofa left', 'Sofa right', 'Spotlights', 'Floor lamp', 'Shelf lamp'];
    expect(lamps.map(name => groupsOf(name).slice(2))).toEqual([[], ...Array(4).fill([sofaLights])]);
    expect(nameOf(NEW)).toBeUndefined();
  });

  test.each([
    ['is silent', simulation.silence],
    ['has no power', simulation.unplug],
  ])('a merged group stays while one of its lamps %s', async (_, spoil) => {
    await makePair();
    spoil(mesh.addressOf('Floor lamp'));
    await settle();
    const screen = await edit(sofaLights, 'Pair');
    expect([namesOf(screen.state.failed), nameOf(NEW)]).toEqual([['Floor lamp'], 'Pair']);
    expect(groupsOf('Shelf lamp')).toContain(sofaLights);
  });

  test('with one lamp left it is gone', async () => {
    await edit(sofaLights, 'Sofa left');
    expect([groupsOf('Sofa right'), nameOf(sofaLights)]).toEqual([[0, livingRoom], undefined]);
  });

  test('members in other rooms count', async () => {
    await put('Bedroom lamp', [0, bedroom, sofaLights]);
    await edit(sofaLights, 'Sofa left');
    await edit(sofaLights);
    expect([groupsOf('Sofa right').at(-1), nameOf(sofaLights)]).toEqual([sofaLights, 'Sofa lights']);
  });

  test('outside the network nothing changes', async () => {
    const screen = open(EditGroup, { groupId: sofaLights, name: 'Group', roomId: livingRoom, callback });
    choosing(screen.chooser).press('Sofa left');
    constant.JOIN_MESH = 0;
    await screen.done();
    expect([said(), nameOf(sofaLights)]).toEqual(['Please join the network first', 'Sofa lights']);
  });
});

test('in the demo home a group is made and dissolved in the home alone', async () => {
  const demo = jest.replaceProperty(constant, 'MESH_DEMO', 1);
  const members = () => namesOf(currentNet()?.devices.filter(({ group }) => group.includes(NEW)) ?? []);
  await makePair();
  const made = members();
  await edit(NEW, 'Floor lamp');
  demo.restore();
  expect([made, members(), nameOf(NEW)]).toEqual([['Floor lamp', 'Shelf lamp'], [], undefined]);
  expect(groupsOf('Shelf lamp')).toEqual([0, livingRoom]);
});
