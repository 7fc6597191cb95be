/*
 * Binds a lamp to a presence sensor, triggers the sensor, and later turns it to another mode with
 * another lamp. The screen is used for setting up, while the results are read from the simulated
 * devices. Each trigger needs the lamp to be off beforehand, which is why ALL OFF comes before it.
 * The sensor is reopened after each change to see what it kept.
 */
import assert from 'node:assert/strict';
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, openSensor, press, show, tick } from '../steps';

journey(
  'a presence sensor gets a lamp at 60 % for 20 s, and lets go of it when it is turned to the unmanned mode',
  { store: seededStore() },
  async ({ page }) => {
    const devices = devicesOf(page);
    // Asks the simulated device again at each call, and looks at its first unit alone.
    const light = async (name: string) => (await devices.device(name)).units[0].light;
    const choose = (name: string | RegExp) => page.getByRole('radio', { name }).click();

    await show(page, 'Sensor');
    await show(page, 'Kitchen');
    await openSensor(page, /^Motion sensor/);
    await press(page, 'Mode of existence');
    await press(page, 'Someone detected');
    await tick(page, 'Worktop light');
    await press(page, 'Next Step');
    await press(page, 'Worktop light, Colors');
    await fill(page, 'Please enter level:', '60');
    await page.keyboard.press('Enter');
    await press(page, 'Back');
    await press(page, 'Done');
    // Pressing the row by its full label also checks that no time was set before.
    await press(page, 'Auto off, Never');
    await choose('20s');
    await press(page, 'Done');
    await button(page, 'Effective period, All day').waitFor();
    await press(page, 'Done');
    await press(page, 'Back');

    await show(page, 'Home');
    await press(page, 'ALL OFF');
    // The lamp has to be really off before the trigger; otherwise the wait for it to be lit would
    // pass without the sensor.
    await eventually(async () => !(await light('Worktop light')).on);
    await devices.trigger('Motion sensor');
    await eventually(async () => (await light('Worktop light')).on);
    // 60 % is 60 * 655 = 39300 on the device.
    assert.equal((await light('Worktop light')).level, 60 * 655);
    // Darkens the lamp again, so that if it is lit at the end, the old binding is still at work.
    await press(page, 'ALL OFF');

    await show(page, 'Sensor');
    await show(page, 'Kitchen');
    await openSensor(page, /^Motion sensor/);
    await press(page, 'Mode of existence, Worktop light');
    await button(page, 'Auto off, 20s').waitFor();
    await button(page, 'Effective period, All day').waitFor();
    // The mode's row now begins with what it does, so it is found by its beginning instead of a
    // fixed label.
    await press(page, /^Mode of existence, Turn on/);
    await choose(/^Unmanned mode/);
    await press(page, 'Lights that turn off automatically');
    await tick(page, 'Pantry lamp');
    await press(page, 'Next Step');
    await press(page, 'Done');
    await press(page, 'Back');

    await openSensor(page, /^Motion sensor/);
    await press(page, 'Unmanned mode, Pantry lamp');
    await button(page, 'Lights that turn off automatically, Pantry lamp').waitFor();
    // The same trigger lit the Worktop light before. Now that the sensor is in the unmanned mode
    // with another lamp, it must leave that one dark.
    await devices.trigger('Motion sensor');
    assert.equal((await light('Worktop light')).on, false);
  },
);
