import { act, fireEvent, render, screen as view } from '@testing-library/react-native';
import { useSyncExternalStore } from 'react';
import { palette } from '../../../components/look/palette';
import { constant } from '../../../core/constant';
import type { Navigation } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { enterHome } from '../../../mesh/testing';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { Page1 } from './Page1';
import { Page1View } from './Page1View';
import { Quick } from './tiles';

function Shown({ page }: { page: Page1 }) {
  return <Page1View screen={page} state={useSyncExternalStore(page.watch, () => page.state)} />;
}

const settle = () => act(() => jest.advanceTimersByTimeAsync(500));

test('from joining to a lamp that shines: scenes and quick controls appear and do what they say', async () => {
  jest.useFakeTimers();
  mesh.start();
  constant.JOIN_MESH = 0;
  const lamp = mesh.addressOf('Spotlights');
  enterHome({ quick: [{ controlId: lamp, index: 0, type: 'light', name: 'Spotlights' }] });
  const page = new Page1(undefined, {} as Navigation);
  page.mounted();
  render(<Shown page={page} />);
  expect(view.queryByRole('switch')).toBeNull();

  MeshUtil.joinMesh('11121314', '1234', 'Home');
  await settle();
  fireEvent.press(view.getByRole('switch', { name: 'Spotlights', checked: false }));
  await settle();
  expect(view.getByRole('switch', { name: 'Spotlights', checked: true })).toBeOnTheScreen();

  fireEvent.press(view.getByRole('button', { name: 'ALL OFF' }));
  await settle();
  expect(view.getByRole('switch', { name: 'Spotlights', checked: false })).toBeOnTheScreen();
  act(() => page.end());
});

test('out of reach nobody knows whether a lamp still shines', () => {
  const quick = { controlId: 1, index: 0, isGroup: true, name: 'Sofa', onOff: true, picture: 'LAMP_ON' } as const;
  const look = { colours: palette(), language: 'en', onPress() {}, onLongPress() {} };
  render(<Quick quick={quick} isOffline {...look} />);
  expect(view.getByRole('switch', { name: 'Sofa, Offline', checked: false })).toHaveTextContent('Sofa–');
});
