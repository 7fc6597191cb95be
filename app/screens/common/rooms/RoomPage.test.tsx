import { render, screen } from '@testing-library/react-native';
import { palette } from '../../../components/look/palette';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { LampIconUtil } from '../../../core/theme/LampIconUtil';
import { groupRow } from '../../../mesh/units/rows';
import { type RoomActions, RoomPage } from './RoomPage';
import { listRoom } from './roomList';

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
