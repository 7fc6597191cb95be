/*
 * Gives a motion sensor one lamp with a level and a time, then triggers the simulated sensor. The
 * lamp is watched on the screen as well as on the device, and the sensor is opened a second time
 * to read its settings back.
 */
import assert from 'node:assert/strict';
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, openSensor, press, show, tick } from '../steps';

journey(
  'a motion sensor gets a lamp at 40 % for 20 s, lights only that at motion, and tells it when it is opened again',
  { store: seededStore() },
  async ({ page }) => {
    const devices = devicesOf(page);
    // The state of the simulated device, as opposed to the switch on the screen, which can run
    // ahead of it.
    const real = async (name: string) => (await devices.device(name)).units[0];
    const lamp = page.getByRole('switch', { name: 'Worktop light' });

    await show(page, 'Light');
    await show(page, 'Kitchen');
    await openSensor(page, /^Kitchen sensor/);
    await press(page, 'Add trigger action');
    await tick(page, 'Worktop light');
    await press(page, 'Next Step');
    await press(page, 'Worktop light');
    await fill(page, 'Please enter level:', '40');
    await page.keyboard.press('Enter');
    await press(page, 'Back');
    await press(page, 'Auto off, No');
    await page.getByRole('radio', { name: '20s' }).click();
    await press(page, 'Done');
    await press(page, 'Save');

    await lamp.click();
    // Waits for the device itself to go dark, so that the light after the trigger is the sensor's
    // doing.
    await eventually(async () => !(await real('Worktop light')).light.on);
    await devices.trigger('Kitchen sensor');
    await lamp.and(page.locator('[aria-checked="true"]')).waitFor();
    // 40 % is 40 * 655 = 26200 on the device.
    assert.equal((await real('Worktop light')).light.level, 40 * 655);
    // The Pantry lamp was not ticked, so motion must not light it.
    assert.equal((await real('Pantry lamp')).light.on, false);

    await openSensor(page, /^Kitchen sensor/);
    await button(page, 'Worktop light, 40%').waitFor();
    await button(page, 'Auto off, 20s').waitFor();
  },
);
