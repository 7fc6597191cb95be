import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { newHome } from '../../../core/home/newHome';
import { enterHome, entry } from '../../../mesh/testing';
import { groupRow } from '../../../mesh/units/rows';
import { homeRows } from '../../hearing/homeRows';
import { quickTiles, storeQuickNames } from './quickTiles';

const A = 'AA:00:00:00:00:01';
const B = 'AA:00:00:00:00:02';

const unit = (controlId: string, more: Partial<ControlRow> = {}): ControlRow => ({
  ...groupRow(0, '', false),
  apperanceType: constant.LIGHT_TYPE,
  ...more,
  controlId,
  isGroup: false,
});

const home = (netId: string, name: string) => newHome({ netId, name, password: '1234' });
const net = home('11121314', 'Home').netData[0];
const quick = (controlId: string | number, type = 'light', name = 'Stored') => ({ controlId, type, name, index: 0 });

test('units come in the order of the list, then rooms and groups, each with its present name and state', () => {
  const units = [
    unit(B, { onOff: true, isLevel: true, level: 40, group: [1, 170] }),
    unit(A, { apperanceType: constant.CURTAIN_TYPE, isLevel: true, level: 0, pid: 118, cid: 32771, group: [33] }),
  ];
  const stored = {
    ...net,
    quick: [quick(1, 'group'), quick('170', 'group'), quick(A), quick(B), quick('AA:00:00:00:00:03')],
    devices: [entry(A, { name: 'Curtain' }), entry(B, { name: 'Floor lamp' })],
  };
  const tiles = quickTiles(stored, units);
  expect(tiles.map(({ name, onOff, level, picture }) => [name, onOff, level, picture])).toEqual([
    ['Floor lamp', true, 40, 'LAMP_BRIGHT_PRE'],
    ['Curtain', false, 0, 'HOME_ICON_CHUANG1_CLOSE'],
    [net.rooms.find(room => room.roomId === 1)?.name, true, undefined, 'HOME_HOME_SCENE_PRE'],
    ['Stored', true, undefined, 'LAMP_ON_BRIGHTG'],
  ]);
  expect(tiles.map(({ light }) => Boolean(light))).toEqual([true, false, false, false]);
});

test('a group of curtains has the picture of curtains without a product', () => {
  const member = unit(A, { apperanceType: constant.CURTAIN_TYPE, group: [170] });
  expect(quickTiles({ ...net, quick: [quick(170, 'group')] }, [member])[0].picture).toBe('HOME_ICON_CHUANG_CLOSE');
});

test('quick controls remember their present names, and the last of what is gone', () => {
  enterHome({ quick: [quick(A), quick(B)], devices: [entry(A, { name: 'Floor lamp' })] });
  storeQuickNames();
  expect(currentNet()?.quick.map(({ name }) => name)).toEqual(['Floor lamp', 'Stored']);
});

test('the current home stands first, then those around the phone; the demo home can’t be chosen', () => {
  const homes = [home('1', 'Demo'), home('12', 'Cabin'), home('13', 'Workshop'), home('14', 'Home')];
  expect(homeRows(homes, '14', ['13', '14']).map(row => [row.home.name, row.isCurrent, row.isNear])).toEqual([
    ['Home', true, true],
    ['Workshop', false, true],
    ['Cabin', false, false],
  ]);
});
