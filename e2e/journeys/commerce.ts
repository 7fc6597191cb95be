/*
 * Goes through lamp groups in the commerce edition: one lamp is dropped on another, and the group
 * they form is dimmed as a whole, then lamp by lamp, and at last switched off by a scene. The
 * button's label tells the state of the group, while `isKeptLit` is asked about its lamps one at a
 * time.
 */
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, isKeptLit, press, show } from '../steps';

journey(
  'two lamps that are dropped on each other become a group, which is dimmed together or one by one',
  { edition: 'commerce', store: seededStore() },
  async ({ page }) => {
    const brightness = page.getByRole('slider', { name: 'Brightness' });
    await show(page, 'Living room');
    // The steps put several pointer moves between press and release, so that the app sees a drag
    // and not a jump.
    await button(page, 'Floor lamp, Off').dragTo(button(page, 'Shelf lamp, Off'), { steps: 5 });
    await fill(page, 'Group', 'Window');
    await press(page, 'Confirm');
    await button(page, 'Window, Off').waitFor();
    await button(page, /^Floor lamp/).waitFor({ state: 'hidden' });

    // From here on the group comes from what the app has stored.
    await page.reload();
    await press(page, 'Window, Off');
    await brightness.press('End');
    // `End` moves a slider to its highest value. The second promise is returned unawaited, and
    // `eventually` awaits it.
    await eventually(async () => (await isKeptLit(page, 'Floor lamp')) && isKeptLit(page, 'Shelf lamp'));
    await press(page, 'Show more');
    await page.getByRole('radio', { name: 'Shelf lamp' }).click();
    await page.getByRole('switch', { name: /^On\/Off/, checked: true }).click();
    await eventually(async () => !(await isKeptLit(page, 'Shelf lamp')) && isKeptLit(page, 'Floor lamp'));
    await page.keyboard.press('Escape');
    // One lamp that is still at full brightness is enough for the group to read 100%, though the
    // other is off.
    await button(page, 'Window, 100%').waitFor();

    await press(page, 'My Scene');
    await press(page, 'ALL OFF');
    await page.keyboard.press('Escape');
    await button(page, 'Window, Off').waitFor();
  },
);
