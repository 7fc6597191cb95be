/*
 * Shares a home between two phones and checks how the form for a new home refuses an entry. The
 * code travels as a screenshot from one page to the other, so it must be readable just as it is
 * drawn.
 */
import { journey } from '../journey';
import { seededStore } from '../seed';
import { press, readPicture, show, tick } from '../steps';

journey(
  'a home is shared: a second phone reads the code from a picture and switches a lamp',
  { store: seededStore() },
  async ({ page, openPhone }) => {
    await show(page, 'Mine');
    await press(page, 'Network management');
    await press(page, /^Home, Connected/);
    await press(page, 'Share the net');
    const picture = await page.getByRole('img', { name: 'Share the net' }).screenshot();

    // This phone starts in another network, so a Bedroom lamp that can be switched there shows
    // that it took over the shared home.
    const other = await openPhone({ store: seededStore({ network: 'workshop' }) });
    await show(other, 'Mine');
    await press(other, /^Scan/);
    await readPicture(other, picture);
    await show(other, 'Bedroom');
    await other.getByRole('switch', { name: 'Bedroom lamp', checked: false }).click();
    await other.getByRole('switch', { name: 'Bedroom lamp', checked: true }).waitFor();
  },
);

journey('a refused entry comes into view whenever it is refused', { store: seededStore() }, async ({ page }) => {
  // On so small a screen the password field can lie out of view while the rooms are being ticked.
  await page.setViewportSize({ width: 320, height: 568 });
  await show(page, 'Mine');
  await press(page, 'Network management');
  await press(page, 'Create network');
  await press(page, 'Use default');
  // The password stays empty, so Done is refused both times. The message may still stand from the
  // first round, so it is the focus that proves the second refusal brought the field back.
  for (const room of ['Dining hall', 'Master bedroom']) {
    await tick(page, room);
    await press(page, 'Done');
    await page.getByLabel('Password', { exact: true }).and(page.locator(':focus')).waitFor();
    await page.getByText('Please enter a 4-digit password').waitFor();
  }
});
