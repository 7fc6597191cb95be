/*
 * Takes the script time of the app's start and of three actions on the lights tab.
 */
import type { Bench } from './measuring';

/** The lights tab. */
export const lights: Bench = {
  sizes: [20, 200, 1000],
  async measure({ start, press, repeat }) {
    // Places are all found before the first click, so these five controls must be on show
    // together.
    const [home, lights] = [await press('tab', 'Home'), await press('tab', 'Light')];
    const [hall, all] = [await press('tab', 'Hall'), await press('tab', 'All devices')];
    const lamp = await press('switch', 'Lamp 2');
    return {
      'start the app': start,
      'open the tab': await repeat(home, lights),
      'open a room': await repeat(all, hall),
      'switch a lamp': await repeat(lamp, lamp),
    };
  },
};
