import type { Navigation } from './Screen';

/** Opens a screen without drawing it. `navigation` needs only what the screen calls. */
export function mountScreen<Params, Opened extends { mounted(): void }>(
  Class: new (params: Params, navigation: Navigation) => Opened,
  params: NoInfer<Params>,
  navigation: Partial<Record<keyof Navigation, unknown>>,
) {
  const screen = new Class(params, navigation as Navigation);
  screen.mounted();
  return screen;
}
