import type { Bench } from './measuring';

/** The chooser of targets, as the quick controls use it. */
export const chooser: Bench = {
  sizes: [20, 1000],
  async measure({ press, repeat }) {
    await (await press('tab', 'Home'))();
    const open = await press('button', 'Add shortcuts');
    await open();
    const [back, lamp] = [await press('button', 'Back'), await press('checkbox', 'Lamp 2')];
    return { 'open the chooser': await repeat(back, open), 'tick a lamp': await repeat(lamp, lamp) };
  },
};
