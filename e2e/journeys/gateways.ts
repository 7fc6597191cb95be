/*
 * Leads a gateway through its whole life in a new home: it is added, given a fixed address, and
 * reset. The home has to be complete before the gateway is added, so its last room is waited for.
 * A label such as "Gateways, Online" both finds the row and checks its state.
 */
import { journey } from '../journey';
import { button, fill, press, show } from '../steps';

journey(
  "a new home's gateway is added, refuses a mistyped address, takes a fixed one, and is reset",
  {},
  async ({ page }) => {
    const openList = async () => {
      await show(page, 'Mine');
      await press(page, 'Connect other platform');
    };
    await press(page, 'Agree and use');
    await press(page, 'Create network');
    await press(page, 'Use default');
    await fill(page, 'Password', '4321');
    await press(page, 'Done');
    await page.getByRole('tab', { name: 'Dining hall' }).waitFor();
    await openList();
    await press(page, 'Add gateways');
    await page.getByRole('radio', { name: /^Gateways/ }).click();
    await press(page, 'Confirm');
    await button(page, 'Gateways, Online').waitFor();

    // After the reload the gateway must still be listed, so it has to have been stored.
    await page.reload();
    await openList();
    await press(page, 'Gateways, Online');
    await press(page, 'Configure IP, Auto');
    await page.getByRole('radio', { name: 'Manual' }).click();
    // 999 is above 255, the most that a part of an IPv4 address can hold. Mask and router are
    // valid, so the complaint can only be about this field.
    await fill(page, 'IP address', '192.168.1.999');
    await fill(page, 'Subnet mask', '255.255.255.0');
    await fill(page, 'Router', '192.168.1.1');
    await press(page, 'Done');
    await page.getByRole('alert').getByText('Please enter IP address').waitFor();
    // Just the address is put right; the other fields must have kept what was typed before the
    // refusal.
    await fill(page, 'IP address', '192.168.1.50');
    await press(page, 'Done');

    // Opened again, so that the address is read from what was saved and not from the form.
    await press(page, 'Gateways, Online');
    await button(page, 'Configure IP, Manual').waitFor();
    await page.getByText('192.168.1.50').waitFor();

    await press(page, 'Reset');
    await press(page, 'Confirm');
    // Adding is offered again, as it was before there was a gateway.
    await button(page, 'Add gateways').waitFor();
  },
);
