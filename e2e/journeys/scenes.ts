/*
 * Records a scene, darkens the home, reloads, and calls the scene up again. Switches are checked
 * by name and state together, and the Floor lamp also by whether it is kept lit. Everything has to
 * be dark before the scene is called, or its effect could not be told from what was there before.
 */
import type { Page } from 'playwright-core';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { isKeptLit, press, show, tick } from '../steps';

const lamp = (page: Page, name: string, checked: boolean) => page.getByRole('switch', { name, exact: true, checked });

journey(
  'a scene of a lamp, a group and a blind comes back after a reload',
  { store: seededStore() },
  async ({ page }) => {
    await show(page, 'Living room');
    await lamp(page, 'Sofa lights', true).waitFor();
    await show(page, 'Home');
    await press(page, 'Add a scene');
    await page.getByRole('textbox', { name: 'Scene' }).fill('Evening');
    await press(page, 'Next Step');
    await tick(page, 'Floor lamp');
    await tick(page, 'Sofa lights');
    // The choice spans two tabs: what was ticked under Light has to last while the blind is ticked
    // under Curtain.
    await show(page, 'Curtain');
    await tick(page, 'Blind');
    await press(page, 'Confirm');
    // Here the switch belongs to the scene being made, and sets the Floor lamp to be on in it.
    await lamp(page, 'Floor lamp', false).click();
    await press(page, 'Done');

    await press(page, 'ALL OFF');
    await show(page, 'Light');
    await lamp(page, 'Sofa lights', false).waitFor();
    await eventually(async () => !(await isKeptLit(page, 'Floor lamp')));
    await page.reload();
    await show(page, 'Living room');
    // Still dark after the reload, so the light that follows comes from the scene.
    await lamp(page, 'Sofa lights', false).waitFor();
    await show(page, 'Home');
    await press(page, 'Evening');
    await show(page, 'Light');
    await lamp(page, 'Floor lamp', true).waitFor();
    await lamp(page, 'Sofa lights', true).waitFor();
    // The Ceiling lamp was not ticked for the scene and must stay off.
    await lamp(page, 'Ceiling lamp', false).waitFor();
    await eventually(() => isKeptLit(page, 'Floor lamp'));
  },
);
