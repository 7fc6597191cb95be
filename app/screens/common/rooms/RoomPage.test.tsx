import { fireEvent, render, screen } from '@testing-library/react-native';
import { palette } from '../../../components/look/palette';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { LampIconUtil } from '../../../core/theme/LampIconUtil';
import { groupRow } from '../../../mesh/units/rows';
import { type RoomActions, RoomPage } from './RoomPage';
import { listRoom, noList, stateOf, WHOLE_HOME } from './roomList';

const remote: ControlRow = {
  ...groupRow(0, 'Remote', false),
  isGroup: false,
  controlId: 'AA',
  apperanceType: 'switch',
  isLine: 1,
};

const lamp = (number: number, onOff = false): ControlRow => ({
  ...groupRow(0, `Lamp ${number}`, onOff),
  isGroup: false,
  controlId: `AA:00:00:00:00:${number}`,
  apperanceType: 'light',
  isLevel: true,
});

test('of 500 lamps those on the screen are drawn, and after a status those that it changes', () => {
  const drawn = jest.spyOn(LampIconUtil, 'initLampImg');
  const actions = {} as RoomActions;
  const page = (list: ReturnType<typeof listRoom>) => (
    <RoomPage list={list} actions={actions} colours={palette()} language="en" />
  );
  const lamps = Array.from({ length: 500 }, (_, number) => lamp(number));
  const before = listRoom(1, lamps, [], []);
  render(page(before));
  expect(drawn.mock.calls.length).toBeLessThan(20);

  drawn.mockClear();
  const after = lamps.map((row, number) => (number === 2 ? lamp(2, true) : { ...row }));
  screen.rerender(page(listRoom(1, after, [], [], before)));
  expect(drawn.mock.calls).toEqual([[expect.objectContaining({ name: 'Lamp 2', onOff: true })]]);
  expect(screen.getByRole('switch', { name: 'Lamp 2', checked: true })).toBeTruthy();
});

test.each([
  ['a room with a remote', 1],
  ['the whole home', WHOLE_HOME],
])('what controls %s is locked while no lamp can be reached', (_, roomId) => {
  const actions = { dimAll: jest.fn() } as unknown as RoomActions;
  const list = listRoom(roomId, [{ ...lamp(1), group: [1], isLine: 0 }, remote], [], [{ roomId: 1, name: 'Hall' }]);
  render(<RoomPage list={list} actions={actions} colours={palette()} language="en" />);
  const all = screen.getByRole('adjustable', { name: 'Full control, Brightness' });
  expect(all).toHaveProp('aria-valuetext', '–');
  fireEvent(all, 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  expect(actions.dimAll).not.toHaveBeenCalled();
});

test.each([0, 1])('the whole home has a button that opens its curtains if one can be reached: %i', isLine => {
  const curtain: ControlRow = { ...lamp(1), apperanceType: 'curtain', isLine };
  const list = { ...noList, state: stateOf([curtain]), rooms: [{ roomId: 33, name: 'Hall', onOff: false }] };
  render(<RoomPage list={list} kind="curtain" actions={{} as RoomActions} colours={palette()} language="en" />);
  expect(screen.queryAllByRole('button', { name: 'Full control, Curtain up' })).toHaveLength(isLine);
});
