/*
 * Draws the whole app over a simulated mesh, presses each shown tab and then opens each registered
 * screen with its sample parameters. After each of these steps the drawn tree is searched for text
 * outside a text element, and at the end the console must have stayed silent. The clock is faked,
 * so timers run only when the test advances it.
 */
import { act, fireEvent, render, screen as view } from '@testing-library/react-native';
import { Camera } from 'expo-camera';
import { App } from './App';
import { I18n } from './core/I18n';
import type { Routes } from './core/screen/routes';
import type { Navigation } from './core/screen/Screen';
import { enterHome } from './mesh/testing';
import * as location from './platform/location';
import { mesh } from './platform/mesh/simulated/testing';
import { samples } from './screens/samples';
import { screens } from './screens/screens';
import { shownTabs } from './screens/shell/Main';

jest.useFakeTimers();

const shown = () => (globalThis as unknown as { shownScreen: { navigation: Navigation } }).shownScreen;

const open = (name: keyof Routes) =>
  act(async () => {
    // A screen registered without a sample stops the test here by name, instead of being opened
    // with undefined parameters.
    if (!(name in samples)) throw new Error(`${name} has to stand among the samples`);
    // Awaited before navigating, so that the 500 ms below need not cover the load as well.
    await screens[name]?.load();
    (shown().navigation.navigate as (name: string, params: unknown) => void)(name, samples[name]);
    await jest.advanceTimersByTimeAsync(500);
  });

type Drawn = ReturnType<typeof view.toJSON> | string;

/** Texts outside of a text element: browsers show them, phones stop. */
const strayTexts = (drawn: Drawn | Drawn[], parent = ''): string[] => {
  // The stray text itself is returned, so a failing comparison with [] shows which words lie
  // outside.
  if (typeof drawn === 'string') return parent === 'Text' ? [] : [drawn];
  if (Array.isArray(drawn)) return drawn.flatMap(child => strayTexts(child, parent));
  return strayTexts(drawn?.children ?? [], drawn?.type);
};

test('a phone draws every screen without complaint', async () => {
  // Spied on before the first render, so that complaints during the start count too.
  const complaints = [jest.spyOn(console, 'error'), jest.spyOn(console, 'warn')];
  jest.spyOn(Camera, 'requestCameraPermissionsAsync').mockResolvedValue({ granted: true } as never);
  jest.spyOn(location, 'currentPosition').mockResolvedValue({ longitude: 11.6, latitude: 48.1 });
  mesh.start();
  enterHome();
  render(<App />);
  await view.findByRole('tab', { name: 'Home' }, { timeout: 9000 });
  for (const { label } of shownTabs()) {
    fireEvent.press(view.getByRole('tab', { name: I18n.t(label) }));
    await act(() => jest.advanceTimersByTimeAsync(500));
    expect(strayTexts(view.toJSON())).toEqual([]);
  }
  for (const name of Object.keys(screens) as (keyof Routes)[]) {
    await open(name);
    expect(strayTexts(view.toJSON())).toEqual([]);
  }
  for (const complaint of complaints) expect(complaint).not.toHaveBeenCalled();
}, 120_000);
