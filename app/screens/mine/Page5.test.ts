/*
 * Checks the mine tab through its entries, without drawing it: how themes change the list, when
 * automatic scenes may be opened, and how long the wait for a log upload lasts. Each test gets a
 * freshly mounted Page5 with a recorded navigate, and presses entries by their label. The checks
 * then look at the calls of navigate and at the toast that said() gives back.
 */
import { constant } from '../../core/constant';
import { Loading } from '../../core/screen/Loading';
import { mountScreen } from '../../core/screen/testing';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { device, enterHome } from '../../mesh/testing';
import { meshEvents } from '../../platform/mesh';
import { products } from '../../platform/mesh/simulated/products';
import { recordCalls } from '../../platform/mesh/testing';
import { said } from '../testing';
import { Page5 } from './Page5';

// The loading time of an upload is run through by hand, so the test needn't wait five real
// seconds.
jest.useFakeTimers();

const navigate = jest.fn();
let page: Page5;

const entries = () => page.cards().flatMap(card => card.filter(entry => entry !== false));
/**
 * An entry that isn't offered is passed over in silence, so a test has to check for an effect of
 * the press.
 */
const press = (key: TextKey) =>
  entries()
    .find(({ label }) => label === key)
    ?.open();

// The tests change the shared constant object, so theme and demo mode are set back before each
// page is mounted.
beforeEach(() => {
  recordCalls();
  navigate.mockClear();
  enterHome();
  Object.assign(constant, { THEME_UID: '2', MESH_DEMO: 0 });
  page = mountScreen(Page5, undefined, { navigate });
});
afterEach(() => page.end());

// What a theme lacks and adds is measured against theme 2, which beforeEach sets.
test.each([
  ['3', { title: 'Mine', logo: 'LOGO_ICON', lacks: ['page5_txt4'], adds: [] }],
  ['8', { title: '', logo: undefined, lacks: ['about_us_btn2'], adds: ['bottom4'] }],
  [
    '17',
    {
      title: '',
      logo: undefined,
      lacks: ['connect_other_platform', 'auto_scene', 'about_us_btn2', 'page5_txt4', 'page5_txt5', 'vr_demo'],
      adds: [],
    },
  ],
])('how theme %s differs from the default one', (uid, expected) => {
  // The usual labels must be read before the theme changes. The same page serves for both lists
  // because cards() looks at the theme on each call.
  const usual = entries().map(({ label }) => label);
  constant.THEME_UID = uid;
  const own = entries().map(({ label }) => label);
  const lacks = usual.filter(label => !own.includes(label));
  const adds = own.filter(label => !usual.includes(label));
  expect({ title: page.title(), logo: page.logo(), lacks, adds }).toEqual(expected);
});

// Of two suitable gateways the first counts, here the device at index 1, hence the address ending
// in 01. A clock without a gateway opens the page with an empty address. The undefined of the last
// row means that nothing opens and a toast appears instead.
test.each<[devices: (keyof typeof products)[], btAddr: string | undefined]>([
  [['gateway', 'platformGateway', 'platformGateway'], 'AA:00:00:00:00:01'],
  [['dimmer', 'climateSensor'], ''],
  [['dimmer', 'gateway'], undefined],
])('automatic scenes need something that keeps the time: %j', (devices, btAddr) => {
  constant.ALL_DEVICES = devices.map((name, at) =>
    device(`AA:00:00:00:00:0${at}`, products[name].productId, { companyId: products[name].companyId }),
  );
  MeshUtil.initALLDevicesData(constant.ALL_DEVICES);
  // Reading the toast also takes it away, so this clears an older one before the press.
  said();
  press('auto_scene');
  expect(navigate.mock.calls).toEqual(btAddr === undefined ? [] : [['AutoScene', { btAddr }]]);
  expect(said() !== undefined).toBe(btAddr === undefined);
});

test('the wait for the log ends with the answer or after five seconds, and a late answer is still told', () => {
  const isWaiting = () => Loading.tip.value !== undefined;
  press('page5_txt5');
  expect(isWaiting()).toBe(true);
  meshEvents.emit('uploadLog', 1);
  expect([isWaiting(), said()]).toEqual([false, 'Log upload succeeded']);

  // This time no answer comes: the wait ends at 5000 ms without a toast, and the failure reported
  // afterwards is still told.
  press('page5_txt5');
  jest.advanceTimersByTime(5000);
  expect([isWaiting(), said()]).toEqual([false, undefined]);
  meshEvents.emit('uploadLog', 0);
  expect(said()).toMatch(/^Log upload failed/);
});
