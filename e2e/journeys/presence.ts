import assert from 'node:assert/strict';
import { devicesOf } from '../devices';
import { eventually, journey } from '../journey';
import { seededStore } from '../seed';
import { button, fill, press, show, tick } from '../steps';

journey(
  'a presence sensor gets a lamp at 60 % for 20 s, and lets go of it when it is turned to the unmanned mode',
  { store: seededStore() },
  async ({ page }) => {
    const devices = devicesOf(page);
    const light = async (name: string) => (await devices.device(name)).units[0].light;
    const choose = (name: string | RegExp) => page.getByRole('radio', { name }).click();
    // Only the rows near the screen are drawn.
    async function tickBelow(name: string) {
      await button(page, 'Next Step').waitFor();
      await page.mouse.move(200, 400);
      await eventually(async () => {
        await page.mouse.wheel(0, 100);
        return page.getByRole('checkbox', { name, exact: true }).isVisible();
      });
      await tick(page, name);
    }
    // The row stays closed until all devices have reported.
    const openSensor = () =>
      eventually(async () => {
        if (await button(page, 'Save').isVisible()) return true;
        await button(page, /^Motion sensor/).click({ timeout: 1000 });
        return false;
      });

    await show(page, 'Sensor');
    await show(page, 'Kitchen');
    await openSensor();
    await press(page, 'Mode of existence');
    await press(page, 'Someone detected');
    await tickBelow('Floor lamp');
    await press(page, 'Next Step');
    await press(page, 'Floor lamp, Colors');
    await fill(page, 'Please enter level:', '60');
    await page.keyboard.press('Enter');
    await press(page, 'Back');
    await press(page, 'Done');
    await press(page, 'Auto off, Never');
    await choose('20s');
    await press(page, 'Done');
    await button(page, 'Effective period, All day').waitFor();
    await press(page, 'Done');
    await press(page, 'Back');

    await show(page, 'Home');
    await press(page, 'ALL OFF');
    await eventually(async () => !(await light('Floor lamp')).on);
    await devices.trigger('Motion sensor');
    await eventually(async () => (await light('Floor lamp')).on);
    assert.equal((await light('Floor lamp')).level, 60 * 655);
    await press(page, 'ALL OFF');

    await show(page, 'Sensor');
    await show(page, 'Kitchen');
    await openSensor();
    await press(page, 'Mode of existence, Floor lamp');
    await button(page, 'Auto off, 20s').waitFor();
    await button(page, 'Effective period, All day').waitFor();
    await press(page, /^Mode of existence, Turn on/);
    await choose(/^Unmanned mode/);
    await press(page, 'Lights that turn off automatically');
    await tickBelow('Bedroom lamp');
    await press(page, 'Next Step');
    await press(page, 'Done');
    await press(page, 'Back');

    await openSensor();
    await press(page, 'Unmanned mode, Bedroom lamp');
    await button(page, 'Lights that turn off automatically, Bedroom lamp').waitFor();
    await devices.trigger('Motion sensor');
    assert.equal((await light('Floor lamp')).on, false);
  },
);
