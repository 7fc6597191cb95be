/*
 * Takes a browser without a stored home through consent and the warehouse's password to its
 * edition, then has a simulated walker switch an aisle on.
 */
import { journey } from '../journey';
import { fill, press } from '../steps';

journey('a newcomer joins the warehouse and gets the edition that it stores', { width: 1280 }, async ({ page }) => {
  await press(page, 'Agree and use');
  await press(page, 'Warehouse');
  await fill(page, 'Password', '1234');
  await press(page, 'Confirm');
  // Only this edition calls its last tab so.
  await page.getByRole('tab', { name: 'User' }).waitFor();

  await page.getByRole('tab', { name: 'Aisles' }).click();
  await page.getByText('Simulated devices').click();
  await press(page, 'Aisle 1: Walk past');
  // Nothing pressed this switch: the walk past alone has to turn it on.
  await page.getByRole('switch', { name: 'Aisle 1', checked: true }).waitFor();
});
