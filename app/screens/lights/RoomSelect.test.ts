import { constant } from '../../core/constant';
import type { UnitKind } from '../../core/home/homeTypes';
import { mountScreen } from '../../core/screen/testing';
import { enterHome } from '../../mesh/testing';
import { RoomSelect } from './RoomSelect';

const callback = jest.fn();
const goBack = jest.fn();

function open(apperanceType: UnitKind, roomId: number) {
  return mountScreen(RoomSelect, { apperanceType, roomId, callback }, { goBack });
}

beforeEach(() => {
  jest.clearAllMocks();
  const rooms = [0, 5, 3, 32, 37, 64, 69].map(roomId => ({ roomId, name: `Room ${roomId}`, groups: [] }));
  enterHome({ rooms });
});
afterEach(() => {
  constant.LIGHT_GROUP_NUM = 32;
});

test.each<[UnitKind, number[]]>([
  ['light', [5, 3]],
  ['switch', [5, 3]],
  ['curtain', [37]],
  ['sensor', [69]],
])('a %s can be in the rooms %j', (kind, ids) => {
  expect(open(kind, 0).state.rooms.map(({ roomId }) => roomId)).toEqual(ids);
});

test.each(['light', 'curtain'] as const)('a %s has twice the rooms where curtains have none of their own', kind => {
  constant.LIGHT_GROUP_NUM = 64;
  expect(open(kind, 0).state.rooms.map(({ roomId }) => roomId)).toEqual([5, 3, 32, 37]);
});

test('the room that is chosen when the user is done is handed back', () => {
  const screen = open('light', 3);
  expect(screen.state.chosen).toBe(3);
  screen.choose(5);
  expect(callback).not.toHaveBeenCalled();
  screen.finish();
  expect([callback.mock.calls, goBack.mock.calls.length]).toEqual([[[5]], 1]);
});

test('a device that is in none of the rooms stays so without a choice', () => {
  open('light', 37).finish();
  expect(callback).toHaveBeenCalledWith(0);
});
