/**
 * Takes a picture of the app: `npm run shot -- FILE.png [STEP …]`, once `npm start` runs. The app has an empty
 * development cloud of its own.
 * A step is a name or text to press (`tab:Home` where several are called so), `500` to wait so many ms, or `Label=text` to fill a field in.
 */
import { parseArgs } from 'node:util';
import { openApp } from './app';
import { ownCloud } from './ownCloud';
import { type Seed, seededStore } from './seed';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    address: { type: 'string', default: 'http://localhost:8081' },
    /** Starts without a home. */
    new: { type: 'boolean' },
    /** Starts in a home of so many lamps. */
    lamps: { type: 'string' },
    /** Starts in another network of the simulated world, such as "warehouse". */
    network: { type: 'string' },
    /** Uid of the home's theme. */
    theme: { type: 'string' },
    /** One more record of the store, as key=value. */
    store: { type: 'string', multiple: true, default: [] },
    /** Opens a screen that no button leads to, with parameters as JSON. */
    open: { type: 'string' },
    params: { type: 'string' },
    width: { type: 'string', default: '390' },
    height: { type: 'string', default: '844' },
    /** Language of the phone, such as "ja". */
    locale: { type: 'string' },
  },
});
const [file, ...steps] = positionals;
if (!file) throw new Error('Which file should the picture go to?');

const records = values.store.map(record => [
  record.slice(0, record.indexOf('=')),
  record.slice(record.indexOf('=') + 1),
]);
const cloud = await ownCloud();
const { page, complaints, close } = await openApp({
  address: values.address,
  cloud,
  width: Number(values.width),
  height: Number(values.height),
  locale: values.locale,
  store: {
    ...(values.new
      ? {}
      : seededStore({
          network: values.network as Seed['network'],
          lamps: values.lamps ? Number(values.lamps) : undefined,
          theme: values.theme,
        })),
    ...Object.fromEntries(records),
  },
});
page.setDefaultTimeout(10_000);

function press(step: string) {
  const [, role, name] = /^(button|tab|switch):(.+)$/.exec(step) ?? [];
  const found = role
    ? page.getByRole(role as 'button' | 'tab' | 'switch', { name, exact: true })
    : page.getByLabel(step, { exact: true }).or(page.getByText(step, { exact: true }));
  return found.filter({ visible: true }).first().click();
}

try {
  await page.waitForTimeout(3500);
  if (values.open) {
    const [name, params] = [values.open, values.params && JSON.parse(values.params)];
    await page.evaluate(`shownScreen.navigation.navigate(${JSON.stringify(name)}, ${JSON.stringify(params)})`);
    await page.waitForTimeout(500);
  }
  for (const step of steps) {
    const [label, text] = step.split('=');
    if (/^\d+$/.test(step)) await page.waitForTimeout(Number(step));
    else if (text === undefined) await press(step);
    else await page.getByLabel(label).or(page.getByPlaceholder(label)).filter({ visible: true }).first().fill(text);
    await page.waitForTimeout(300);
  }
} catch (error) {
  process.exitCode = 1;
  console.error(String(error));
} finally {
  // The bolt shows that the development server has sent a change.
  await page.screenshot({ path: file, style: '.__expo_fast_refresh { display: none }' });
  for (const complaint of complaints) console.log(complaint);
  await close();
  await cloud.close();
}
