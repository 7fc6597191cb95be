/*
 * Drives the dialogs as a user would, by presses, the back key and swipes, and checks which
 * messages outlive them. Room keeps the name of its open dialog in one state, so a menu can hand
 * over to another dialog. Where time matters Date.now is mocked, and it has to be set before the
 * dialog is drawn, because a dialog notes then when it opened.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { I18n } from '../../core/I18n';
import { toast, toastShort } from '../../core/screen/ToastUtil';
import { backKey } from '../../platform/system/backKey';
import { Button } from '../controls/Button';
import { ActionSheet } from './ActionSheet';
import { Dialog } from './Dialog';
import { DialogLayer } from './DialogLayer';
import { NameDialog } from './NameDialog';

const handlers = new Set<() => boolean>();
jest.spyOn(backKey, 'addListener').mockImplementation(handler => {
  handlers.add(handler);
  return { remove: () => handlers.delete(handler) };
});
/**
 * Asks the handlers from the newest to the oldest and stops at the first that returns true. A copy
 * is walked, since a handler may remove itself by closing its dialog.
 */
const pressBack = () => act(() => void [...handlers].reverse().some(handler => handler()));

/** A room whose menu can rename it. */
function Room() {
  const [name, setName] = useState('Hall');
  const [dialog, setDialog] = useState('');
  const close = () => setDialog('');
  const save = (saved: string) => {
    setName(saved);
    close();
  };
  return (
    <DialogLayer>
      <Button label={name} onPress={() => setDialog('menu')} />
      {dialog === 'menu' && (
        <ActionSheet title={name} actions={[{ label: 'Rename', onPress: () => setDialog('name') }]} onClose={close} />
      )}
      {dialog === 'name' && <NameDialog title="Rename" value={name} maxBytes={8} onSave={save} onClose={close} />}
    </DialogLayer>
  );
}

const press = (name: string, role = 'button') => fireEvent.press(screen.getByRole(role as 'button', { name }));

test('a menu leads to its dialog, which covers the screen until it is done', () => {
  render(<Room />);
  press('Hall');
  press('Rename', 'menuitem');
  expect(screen.queryByRole('button', { name: 'Hall' })).toBeNull();

  // Ten bytes are more than the eight allowed, so a message appears and the dialog stays. "Küche"
  // takes six in UTF-8 and is saved.
  fireEvent.changeText(screen.getByLabelText('Name'), 'Wohnzimmer');
  press('Confirm');
  expect(screen.getByText(I18n.t('toast20'))).toBeTruthy();
  fireEvent.changeText(screen.getByLabelText('Name'), 'Küche');
  press('Confirm');
  expect(screen.getByRole('button', { name: 'Küche' })).toBeTruthy();
});

test('the back key closes the dialog and nothing else', () => {
  const leave = jest.fn(() => true);
  // Added before the dialog's own handler, so it would be asked after that one.
  backKey.addListener(leave);
  render(<Room />);
  press('Hall');
  pressBack();
  expect(screen.queryByRole('menuitem')).toBeNull();
  expect(leave).not.toHaveBeenCalled();
});

test('a touch beside the dialog closes it, but not the second one of a double tap', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  render(<Room />);
  press('Hall');
  // The dialog opened at 0, and 200 is still within the 300 ms in which a press beside it is
  // ignored.
  now.mockReturnValue(200);
  fireEvent.press(screen.getByLabelText('Close'));
  expect(screen.getByRole('menuitem', { name: 'Rename' })).toBeTruthy();
  now.mockReturnValue(1000);
  fireEvent.press(screen.getByLabelText('Close'));
  expect(screen.queryByRole('menuitem')).toBeNull();
  now.mockRestore();
});

test('a touch beside a dialog leaves what was typed into it', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(0);
  render(<Room />);
  press('Hall');
  press('Rename', 'menuitem');
  // Long past the limit for double taps, so that isn't what keeps the dialog open here.
  now.mockReturnValue(1000);
  fireEvent.press(screen.getByLabelText('Close'));
  expect(screen.getByLabelText('Name')).toBeTruthy();
  now.mockRestore();
});

// The dialog is open from 5000 to 7000. The message is always sent before the dialog is drawn, and
// just its mocked time puts it before, during or at the end of that span.
test.each([
  ['about a dialog ends with it', 6000, undefined],
  ['that comes as it closes stays', 7000, 'Message'],
  ['from before it stays', 4000, 'Message'],
])('a message %s', (_, toldAt, left) => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(toldAt);
  toastShort('Message');
  now.mockReturnValue(5000);
  render(<Room />);
  press('Hall');
  now.mockReturnValue(7000);
  pressBack();
  expect(toast.value?.text).toBe(left);
  now.mockRestore();
});

test('a message that the dialog repeats ends as it opens', () => {
  toastShort('Added');
  render(<Dialog title="Added" onClose={() => {}} />);
  expect(toast.value).toBeUndefined();
});

/** A finger that comes down on what has the name, and moves so far. */
function swipe(name: string, x: number, y: number) {
  let view = screen.getByLabelText(name);
  while (!view.props.onMoveShouldSetResponderCapture && view.parent) view = view.parent;
  view.props.onStartShouldSetResponderCapture({ nativeEvent: { pageX: 200, pageY: 200 } });
  view.props.onMoveShouldSetResponderCapture({ nativeEvent: { pageX: 200 + x, pageY: 200 + y } });
}

// Only the first is a swipe to the left: the others go right, mostly down, or not far enough.
test.each([
  [-40, 10, 1],
  [40, 0, 0],
  [-20, 40, 0],
  [-5, 0, 0],
])('a swipe of %i, %i beside a drawer closes it %i times', (x, y, times) => {
  const onClose = jest.fn();
  render(<Dialog label="Scenes" asDrawer onClose={onClose} />);
  swipe('Close', x, y);
  expect(onClose).toHaveBeenCalledTimes(times);
});

test('a sheet grows by a press or a swipe up, and not by one down', () => {
  const onChange = jest.fn();
  render(<Dialog label="Lamp" grows={{ isUp: false, onChange }} onClose={() => {}} />);
  swipe('Show more', 0, 40);
  swipe('Show more', 0, -40);
  press('Show more');
  // `isUp` stays false, as the mock changes nothing, so the swipe up and the press both ask for
  // true.
  expect(onChange.mock.calls).toEqual([[true], [true]]);
});
