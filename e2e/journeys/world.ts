import { journey } from '../journey';

journey('a newcomer joins the warehouse and gets the edition that it stores', { width: 1280 }, async ({ page }) => {
  await page.getByRole('button', { name: 'Agree and use' }).click();
  await page.getByRole('button', { name: 'Warehouse' }).click();
  await page.getByLabel('Password', { exact: true }).fill('1234');
  await page.getByRole('button', { name: 'Confirm' }).click();
  // Only this edition calls its last tab so.
  await page.getByRole('tab', { name: 'User' }).waitFor();

  await page.getByRole('tab', { name: 'Aisles' }).click();
  await page.getByText('Simulated devices').click();
  await page.getByRole('button', { name: 'Aisle 1: Walk past' }).click();
  await page.getByRole('switch', { name: 'Aisle 1', checked: true }).waitFor();
});
