import { currentNet, readHomes } from '../core/home/homes';
import { I18n } from '../core/I18n';
import { leaveDemo } from '../mesh/demo/demoHome';
import { enterHome } from '../mesh/testing';
import { DemoHomeUtil } from './DemoHomeUtil';

test('the commerce sample has four rooms, each of them one group', () => {
  DemoHomeUtil.saveDemo();
  const { rooms = [], devices = [], scene = [] } = currentNet() ?? {};
  const count = (roomId: number) => devices.filter(({ group }) => group.includes(roomId)).length;
  expect(rooms.map(({ roomId, name }) => [name, count(roomId)])).toEqual([
    ['All devices', 18],
    ['Living room', 16],
    ['Master bedroom', 1],
    ['Dining hall', 1],
  ]);
  expect(scene.map(({ sceneId }) => sceneId)).toEqual([256, 257]);
});

test('a sample takes the place of the one before in any language, and of no real home', async () => {
  enterHome({ netId: '1111', name: 'Virtual experience' });
  await I18n.setLanguage(3);
  DemoHomeUtil.saveDemo();
  await I18n.setLanguage(2);
  DemoHomeUtil.saveEducateDemo();
  expect(readHomes().map(({ netData: [net] }) => net.devices.length)).toEqual([0, 13]);
  leaveDemo();
  expect(readHomes().map(({ netData: [net] }) => net.netId)).toEqual(['1111']);
});
