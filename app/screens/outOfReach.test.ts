import { HttpUtils } from '../cloud/HttpUtils';
import { constant } from '../core/constant';
import { currentNet } from '../core/home/homes';
import type { SceneEntry } from '../core/home/homeTypes';
import { Life } from '../core/Life';
import { removeTiles } from '../editions/commerce/home/removal';
import { groupRow } from '../mesh/units/rows';
import { ZiRuzUdi } from '../platform/mesh';
import { GROUPS, ROOMS } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { rowsOf } from './common/settings/testing';
import { choosing } from './common/targets/testing';
import { Page2 } from './lights/Page2';
import { RoomSetting } from './networks/rooms/RoomSetting';
import { samples } from './samples';
import { EditScene } from './scenes/EditScene';
import { EditGroup } from './scenes/groups/EditGroup';
import { Scene } from './scenes/Scene';
import { inFurnishedHome, sceneCalled, settle } from './scenes/testing';
import { SyncDevices } from './settings/copy/SyncDevices';
import { DeviceSetting } from './settings/device/DeviceSetting';
import { deviceRows } from './settings/device/deviceRows';
import { said } from './testing';

const { open, navigation } = inFurnishedHome();
const dinner = () => sceneCalled('Dinner') as SceneEntry;

function groupSettings() {
  const group = { updateControlId: GROUPS.sofaLights, updateName: 'Sofa lights', isUpdateGroup: true, roomId: 1 };
  return open(DeviceSetting, { ...samples.DeviceSetting, ...group });
}

/** What only devices can keep: each opens its screen and gives what the user does there once the network is gone. */
const changes: Record<string, () => () => unknown> = {
  'a scene is started': () => {
    const { grid } = open(Scene, undefined);
    return () => grid.recall(dinner());
  },
  'a scene is deleted': () => {
    const { grid } = open(Scene, undefined);
    return () => grid.delete(dinner());
  },
  'a scene is renamed': () => {
    const screen = open(EditScene, { scene: dinner() });
    screen.setName('Supper');
    return screen.confirm;
  },
  'a group is dissolved in its settings': () => groupSettings().ungroup,
  'a group is dissolved in its room': () => {
    const { row } = open(Page2, undefined).adding;
    return () => row.delete(groupRow(GROUPS.sofaLights, 'Sofa lights', false));
  },
  'a group is renamed': () => {
    const screen = groupSettings();
    rowsOf(() => deviceRows(screen)).type('name', 'Couch');
    return screen.save;
  },
  'a fade time is copied': () => {
    const source = { controlId: mesh.addressOf('Bedroom lamp'), index: 0 };
    const screen = open(SyncDevices, { ...source, transitionTime: 2000 });
    choosing(screen.chooser).press('Dining lamp', 'Living room');
    return screen.confirm;
  },
};

test.each(Object.entries(changes))('out of reach nothing changes when %s', async (_, prepare) => {
  const act = prepare();
  await settle();
  ZiRuzUdi.exitNet();
  await settle();
  const before = structuredClone(currentNet());
  said();
  await act();
  expect([said(), currentNet(), navigation.goBack.mock.calls]).toEqual(['Please join the network first', before, []]);
});

/** Each opens its screen and gives what the user does there. */
const dissolving: Record<string, () => () => unknown> = {
  'its settings': () => groupSettings().ungroup,
  'the settings of its room': () => {
    const screen = open(RoomSetting, { roomId: ROOMS.livingRoom, roomName: 'Living room' });
    choosing(screen.chooser).press('Sofa lights');
    return screen.confirm;
  },
  'the list of its lamps': () => {
    const group = { groupId: GROUPS.sofaLights, name: 'Sofa lights', roomId: ROOMS.livingRoom, callback() {} };
    const screen = open(EditGroup, group);
    choosing(screen.chooser).press('Sofa left');
    return screen.done;
  },
  'a page of tiles': () => () => removeTiles(new Life(), [groupRow(GROUPS.sofaLights, 'Sofa lights', false)]),
};

test.each(Object.entries(dissolving))(
  'without internet a shared home keeps a group that ends in %s',
  async (_, prepare) => {
    const act = prepare();
    await settle();
    constant.NET_AUTHORITY = constant.NET_AUTHORITH_SHARE;
    jest.spyOn(HttpUtils, 'getNetInfo').mockResolvedValueOnce(false);
    const before = structuredClone(currentNet());
    await act();
    expect([said(), currentNet(), navigation.goBack.mock.calls]).toEqual(['No permission', before, []]);
  },
);

test('out of reach a scene still gets another icon', async () => {
  const screen = open(EditScene, { scene: dinner() });
  ZiRuzUdi.exitNet();
  await settle();
  screen.setState({ icon: 3 });
  await screen.confirm();
  expect([dinner().icon, navigation.goBack.mock.calls]).toEqual([3, [[]]]);
});
