/*
 * Renders the real view on a real screen and checks what each kind of lamp offers, by role and
 * English label. `show` sets up a lamp and renders it, `offered` lists its controls without steps
 * and title bar, and the later tests press, type and switch modes. Expected lists are in the order
 * of the page, so moving a card breaks them too.
 */
import { act, fireEvent, render, screen as view } from '@testing-library/react-native';
import { useSyncExternalStore } from 'react';
import { constant } from '../../../core/constant';
import { recordCalls } from '../../../platform/mesh/testing';
import type { ColorControl } from '../ColorControl';
import { ColorControlView } from '../ColorControlView';
import { furnish, open, white } from '../testing';

/**
 * Stands in for the host: `watch` tells React of a change, and the view is drawn again if
 * `screen.state` is then another object.
 */
function Shown({ screen }: { screen: ColorControl }) {
  return <ColorControlView screen={screen} state={useSyncExternalStore(screen.watch, () => screen.state)} />;
}

type Role = 'adjustable' | 'button' | 'radio';
const names = (role: Role): string[] =>
  view.queryAllByRole(role).map(({ props }) => props.accessibilityLabel ?? props['aria-label']);

/** What can be moved or pressed, without the steps beside the sliders and the title bar. */
const offered = (role: Role) =>
  names(role).filter(name => !/^(Quit|Prof|Dimmer|Brighter|Warmer|Cooler|.* hue|Decrease|Increase)/.test(name));

/**
 * The default white of 8000 is about 12 % of 65535, the figure that the last test expects. The
 * screen is returned so that a test can read its state or end it.
 */
function show(pid: number, params: Partial<ColorControl['params']> = {}, state = white(8000)) {
  furnish({ pid, state });
  const screen = open(params);
  render(<Shown screen={screen} />);
  return screen;
}

// `constant` is one object shared by all tests, and one of them sets `THEME_UID` to 17, so it is
// put back each time.
beforeEach(() => {
  jest.useFakeTimers();
  recordCalls();
  Object.assign(constant, { THEME_UID: '2', JOIN_MESH: 1 });
});
afterEach(() => jest.useRealTimers());

const [LEVEL, WHITE, COLOUR] = ['Brightness', 'Color temperature adjustment', 'Color adjustment'];
const [MATCH, PICK] = ['Color temperature matching', 'Color pick'];
const FADE = ['Fade duration', 'Delay time'];

// Lamp 120 has no camera buttons because it goes through `VestrelLayout`, which has no
// `CameraCard`.
test.each([
  { lamp: 'a dimmer', pid: 62, sliders: [LEVEL], buttons: [] },
  { lamp: 'a white lamp', pid: 63, sliders: [LEVEL, WHITE], buttons: ['Temperature', MATCH] },
  { lamp: 'a colour lamp', pid: 77, sliders: [LEVEL, COLOUR, 'Hue'], buttons: ['RGB', PICK] },
  {
    lamp: 'a lamp of colour and white',
    pid: 78,
    sliders: [LEVEL, COLOUR, 'Hue', WHITE],
    buttons: ['RGB', 'RGB&Tem', 'Temperature', MATCH, PICK],
  },
  { lamp: 'a sun lamp', pid: 178, sliders: [LEVEL, 'Time', WHITE], buttons: ['Temperature demo', MATCH] },
  {
    lamp: 'a desk lamp without modes',
    pid: 191,
    sliders: [LEVEL, WHITE, 'Duv'],
    buttons: ['-6', '-3', '0', '3', '6', MATCH],
  },
  {
    lamp: 'a lamp with colour points',
    pid: 120,
    sliders: [LEVEL, COLOUR, 'Hue', WHITE],
    buttons: ['RGB', 'RGB&Tem', 'Temperature', 'Temperature demo'],
  },
])('$lamp offers what it can do', ({ pid, sliders, buttons }) => {
  show(pid);
  expect(offered('adjustable')).toEqual(sliders);
  // Radios are listed before buttons, wherever they stand on the page.
  expect([...offered('radio'), ...offered('button')]).toEqual(buttons);
});

test('sky lights, preset lamps and desk lamps have buttons of their own', () => {
  const counts = [8204, 8194, 129].map(pid => {
    show(pid);
    const counts = [offered('radio').length, offered('button').length];
    view.unmount();
    return counts;
  });
  // Ten scenes; nine whites; five steps and nine modes. And the camera.
  expect(counts).toEqual([
    [0, 12],
    [9, 1],
    [5, 10],
  ]);
});

test('where modes have names, they stand for the ways to set colour and white, and may be called anything', () => {
  // Must come before `show`, as the layout asks for named modes while it renders.
  constant.THEME_UID = '17';
  const screen = show(78);
  expect(offered('adjustable')).toEqual([LEVEL]);
  fireEvent(view.getByRole('radio', { name: '5700K' }), 'longPress');
  fireEvent.changeText(view.getByLabelText('Name'), '5700K(day)');
  fireEvent.press(view.getByRole('button', { name: 'Confirm' }));
  expect(offered('radio')).toContain('5700K(day)');
  act(() => screen.end());
  view.unmount();

  show(129);
  expect(offered('adjustable')).toEqual([LEVEL, 'Duv']);
  // With named modes `StandardLayout` leaves out the white slider and gives its cards no title.
  expect([WHITE, 'Color point'].map(title => view.queryByText(title))).toEqual([null, null]);
});

test('for a scene there are times in place of modes', () => {
  show(129, { router: 'SceneDetails', time: 1500, delayTime: 1, fyrdalSceneMode: 2 });
  const rows = names('button');
  // Other buttons may stand beside these three, so only their presence is checked.
  expect(rows).toEqual(expect.arrayContaining([`${FADE[0]}, 1s500ms`, `${FADE[1]}, 0ms`, 'Mode, Leisure']));
  expect(rows).not.toContain('Sunset glow');
});

// The figure is checked, not the value sent, because `falls` in `SliderPanel` lets one drop while
// the other rises. A `deltaUv` of 39321 shows as 0, and one step is 3.
test.each([129, 191])('on desk lamp %i a step up raises the figure', pid => {
  const screen = show(pid, {}, white(8000, 39321));
  const figure = () => Number(view.getByRole('adjustable', { name: 'Duv' }).props['aria-valuetext']);
  expect(figure()).toBe(0);
  fireEvent.press(view.getByRole('button', { name: 'Increase' }));
  expect(figure()).toBe(3);
  act(() => screen.end());
});

test('the professional mode picks by the laws of light', () => {
  const screen = show(120);
  fireEvent.press(view.getByRole('button', { name: 'Professional Mode' }));
  // The first two share a label: the picker on the black body curve and the slider below it.
  expect(offered('adjustable')).toEqual([WHITE, WHITE, 'Duv', LEVEL]);
  // Points are numbered from 1, and 3000 is the only row of the table with seven.
  expect(offered('radio')).toEqual(['1', '2', '3', '4', '5', '6', '7']);
  fireEvent.press(view.getByRole('tab', { name: 'xyY' }));
  // This tab has no level card, so the picker is all that can be moved.
  expect(offered('adjustable')).toEqual(['xyY']);
  act(() => screen.end());
});

// `parseInt` stops at the first letter, so 42 is taken. 150 is beyond the range and an empty field
// is no number; both leave the level at 100.
test.each([
  ['42abc', 42],
  ['150', 100],
  ['', 100],
])('a typed level of "%s"', (typed, level) => {
  const screen = show(62);
  const field = view.getByLabelText('Please enter level:');
  fireEvent(field, 'focus');
  fireEvent.changeText(field, typed);
  // Typing alone sends nothing: `NumberEntry` hands the number on when the field loses focus, then
  // shows the formatted value again.
  fireEvent(field, 'blur');
  expect(screen.state.level).toBe(level);
  expect(view.getByLabelText('Please enter level:').props.value).toBe(`${level}%`);
});

test('the way of setting the light that is not in force shows no value, and a loop stays marked until the next', () => {
  show(78);
  const shown = () => ['Hue', WHITE].map(name => view.getByRole('adjustable', { name }).props['aria-valuetext']);
  const isRunning = () => view.getByRole('button', { name: 'RGB' }).props.accessibilityState.checked;
  expect(shown()).toEqual(['–', '12%']);

  fireEvent.press(view.getByRole('button', { name: 'RGB' }));
  // While the loop runs neither hue nor white is in force, so both show a dash.
  expect([...shown(), isRunning()]).toEqual(['–', '–', true]);

  fireEvent.press(view.getByRole('button', { name: 'Next hue' }));
  // A step from an unset hue lands on 1°, and setting a colour takes the mark off the loop.
  expect([...shown(), isRunning()]).toEqual(['1°', '–', false]);
});
