/*
 * Plays the whole path through a period row: open the sheet, pick a kind or turn the wheels, then
 * confirm or cancel. The dialogs need the layer around the row to appear in.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { DialogLayer } from '../../../components/dialogs/DialogLayer';
import { PeriodRow } from './PeriodRow';
import { PeriodKind, periodBetween, windowOf } from './period';

const press = (name: string) => fireEvent.press(screen.getByLabelText(name));

/**
 * Turns the start from 8 to 9. The row is found by its text, which stays the same because the test
 * never passes a new `value`.
 */
function turnStartHour() {
  press('Effective period, 08:30--20:00');
  press('Customize');
  fireEvent(screen.getByLabelText(/^Starting time, h/i), 'accessibilityAction', {
    nativeEvent: { actionName: 'increment' },
  });
}

test('only a confirmed choice is handed on', () => {
  const onChange = jest.fn();
  render(
    <DialogLayer>
      <PeriodRow value={periodBetween(8, 30, 20, 0)} followsSun onChange={onChange} />
    </DialogLayer>,
  );
  turnStartHour();
  press('Cancel');
  expect(onChange).not.toHaveBeenCalled();
  // The cancelled draft is gone, so the wheels start from 8 again and end at 9, not 10.
  turnStartHour();
  press('Confirm');
  expect(windowOf(onChange.mock.lastCall[0])).toEqual([9, 30, 20, 0]);

  press('Effective period, 08:30--20:00');
  press('Night');
  // The period keeps its old times beside the new kind; `windowOf` turns them into zeros.
  const [night] = onChange.mock.lastCall;
  expect([night.kind, windowOf(night)]).toEqual([PeriodKind.NIGHT, [0, 0, 0, 0]]);
});
