/*
 * Renders the group's member list and drives it with presses and raw finger events, noting each
 * callback as a line of text. The returned array stays live, so it is compared after the gesture
 * has ended.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { groupRow } from '../../../mesh/units/rows';
import { Members } from './Members';

function draw(count: number) {
  const members = Array.from({ length: count }, (_, at) => groupRow(at, `Lamp ${at}`, false));
  const done: string[] = [];
  render(
    <Members
      members={members}
      chosen={members[0]}
      onChoose={({ name }) => done.push(`${name} is chosen`)}
      onRelease={({ name }) => done.push(`${name} leaves`)}
    />,
  );
  return done;
}

test('a large group leaves room for its controls until all its members are asked for', () => {
  draw(40);
  expect(screen.getAllByRole('radio')).toHaveLength(6);
  fireEvent.press(screen.getByRole('button', { name: 'Show more, 6 / 40' }));
  expect([screen.getAllByRole('radio').length, screen.queryByRole('button')]).toEqual([40, null]);
});

// Each path lists the page heights the finger visits after touching at 20. Going to 22 moves it 2,
// under the slop of 8, so it is a press. 40 is a drag that still ends within the area's height of
// 60, and 90 ends beyond it.
test.each([
  ['is only pressed', [22], ['Lamp 1 is chosen']],
  ['is dropped among the others', [40], []],
  ['is dragged out and back', [90, 20], []],
  ['is dropped outside', [90], ['Lamp 1 leaves']],
])('a member that %s', (_, path, result) => {
  const done = draw(2);
  const member = () => screen.getByRole('radio', { name: 'Lamp 1' });
  const at = (pageY: number) => ({ nativeEvent: { pageX: 20, pageY, locationX: 20, locationY: 20 } });
  const [area] = screen.root.children;
  // No real layout happens in a test. Without this event the area would stay 0 by 0 and each drag
  // would count as outside.
  if (typeof area === 'object') fireEvent(area, 'layout', { nativeEvent: { layout: { width: 300, height: 60 } } });
  fireEvent(member(), 'responderGrant', at(20));
  for (const y of path) fireEvent(member(), 'responderMove', at(y));
  fireEvent(member(), 'responderRelease', at(path[path.length - 1]));
  expect(done).toEqual(result);
});
