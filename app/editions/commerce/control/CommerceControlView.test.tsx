/*
 * Draws the sheet over a real home page's state and presses, drags and steps its controls as a
 * user would. The results are read from the accessible roles and from the calls that reach the
 * mesh.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { recordCalls } from '../../../platform/mesh/testing';
import { FINAL } from '../../../screens/colour/lamp';
import { openHome, wait } from '../testing';
import { CommerceControlView } from './CommerceControlView';

async function showSheet(name: string) {
  const { page, tile } = await openHome();
  page.openTile(tile(name));
  const { popup } = page.state;
  if (popup?.kind !== 'control') throw new Error(`${name} has no sheet`);
  const { sheet } = popup;
  // Grown from the start, because a lamp that can be dimmed shows only its brightness until then.
  sheet.setState({ isUp: true });
  render(<CommerceControlView sheet={sheet} onClose={() => {}} />);
  return sheet.state.control;
}

test('a lamp that can only be switched has its switch alone', async () => {
  await showSheet('Aquarium');
  expect(screen.queryByRole('adjustable')).toBeNull();
  fireEvent.press(screen.getByRole('switch', { name: 'On/Off', checked: false }));
  await act(() => wait());
  expect(screen.getByRole('switch', { checked: true })).toBeTruthy();
  expect(screen.queryByText(/%/)).toBeNull();
});

const slider = (name: string) => screen.getByRole('adjustable', { name });

test('white light follows the slider gently, and a colour keeps the lowest level', async () => {
  const control = await showSheet('Piano lamp');
  act(() => control.setLevel(1, FINAL));
  await act(() => wait());
  // Recording starts after the level was set, so that command isn't among the calls.
  const calls = recordCalls();

  const at = (x: number) => ({ nativeEvent: { pageX: x, pageY: 0, locationX: x } });
  const white = slider('Color temperature adjustment');
  // The slider is told its width, as no real layout takes place: 112 of 224 is the middle, which
  // is sent as 32750.
  fireEvent(white, 'layout', { nativeEvent: { layout: { width: 224 } } });
  fireEvent(white, 'responderGrant', at(20));
  jest.setSystemTime(Date.now() + 1000);
  fireEvent(white, 'responderMove', at(112));
  fireEvent(white, 'responderRelease', at(112));
  // Touching alone sends nothing; the move is sent with 800 and the release with 0. Taking the
  // calls out with splice leaves the record empty for the hue step below.
  expect(calls.splice(0).map(([name, , , ...light]) => [name, ...light])).toEqual([
    ['ctlSet', 1, 32750, 0, 800, 0, 0],
    ['ctlSet', 1, 32750, 0, 0, 0, 2],
  ]);

  fireEvent(slider('Hue'), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  expect(calls.map(([name, , , lightness]) => [name, lightness])).toEqual([['hslSet', 1]]);
});
