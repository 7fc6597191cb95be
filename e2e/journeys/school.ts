/*
 * Works in a classroom network, first on lamps and scenes, then on the energy management with its
 * gateways. Both journeys begin by answering No to the question about the other room. Results are
 * read from the lamps' switches, from the simulated wall switch's effect, and from the records of
 * the simulated cloud.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { SCHOOL_ACCOUNT } from '../../devcloud/accounts';
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, press } from '../steps';

const lamp = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
/**
 * The level is looked for inside the lamp's own switch, so the same percentage on another lamp
 * does not count.
 */
const shows = (page: Page, name: string, text: string) => lamp(page, name).getByText(text, { exact: true }).waitFor();
/**
 * Keeps the mouse button down for 900 ms, which turns a click into a long press.
 */
const HOLD = { delay: 900 };

journey(
  'a lamp of a classroom is replaced by touch, and follows a scene that was changed for the wall switch',
  { store: seededStore({ network: 'classroom' }) },
  async ({ page }) => {
    // The art room is next door.
    await press(page, 'No');

    await lamp(page, 'Classroom4').click(HOLD);
    await press(page, 'Confirm');
    await press(page, 'Classroom4, Add new device');
    const found = page.getByRole('radio');
    // The one that is held to the phone comes behind the three that are ready.
    await found.nth(3).click();
    await press(page, 'Confirm');
    // The name is now on the lamp that was chosen, which shows that it took the old one's place.
    await page.getByRole('radio', { name: 'Classroom4', checked: true }).waitFor();
    await press(page, 'Confirm');
    await lamp(page, 'Classroom4').waitFor();

    await press(page, 'Scene');
    await button(page, 'Self-study').click(HOLD);
    await press(page, 'Classroom2, Please input level');
    await fill(page, 'Please input level', '20');
    await press(page, 'Confirm');
    // The slider has to show the new level before Done, so that the scene is not saved with the
    // old one.
    await page.getByRole('slider', { name: 'Classroom2' }).and(page.locator('[aria-valuenow="20"]')).waitFor();
    await press(page, 'Done');

    await press(page, 'Wall switch');
    await press(page, 'Projection');
    await page.keyboard.press('Escape');
    // Once Classroom4 shows its level the scene has arrived, and the Blackboard2 lamp can be read
    // without polling.
    await shows(page, 'Classroom4', '30%');
    assert.equal(await lamp(page, 'Blackboard2').isChecked(), false);

    // The key is pressed on the simulated switch, not in the app. The 20% is the level just
    // changed in the scene, and Classroom4 must leave its 30%, so neither value can be a leftover.
    await devicesOf(page).press('Wall switch', 5);
    await shows(page, 'Classroom2', '20%');
    await shows(page, 'Classroom4', '100%');
  },
);

journey(
  'a teacher logs in, binds a gateway to the classroom, and takes it out again',
  { store: seededStore({ network: 'classroom' }) },
  async ({ page, cloud: { records } }) => {
    await press(page, 'No');
    await press(page, 'Mine');
    await press(page, 'Energy management');
    await fill(page, 'Account', SCHOOL_ACCOUNT.name);
    await fill(page, 'Password', SCHOOL_ACCOUNT.pwd);
    await press(page, 'Log in');

    await press(page, /Add gateways/);
    // A click fails when several elements match, so this also demands that a single gateway is
    // offered.
    await page.getByRole('radio').click();
    await press(page, 'Confirm');
    await press(page, /Online/);
    // Pressing the Online row has waited for the binding, so the cloud must hold one room and one
    // gateway by now.
    assert.deepEqual([records.schoolRooms.length, records.schoolGateways.length], [1, 1]);

    await press(page, 'Delete');
    await press(page, 'Confirm');
    await button(page, /Add gateways/).waitFor();
    // The screen may be ahead of the cloud, so the record is polled until it is gone.
    await eventually(() => records.schoolGateways.length === 0);
  },
);
