/*
 * Compares the simulated products with the catalogue. Where the catalogue makes the app ask a
 * product something, the simulated one must hold an answer, and a product that keeps the time must
 * have a clock.
 */
import { DeviceFunctionByPidCidUtil as is } from '../core/products/DeviceFunctionByPidCidUtil';
import { type Product, products } from '../platform/mesh/simulated/products';
import { BRAND } from '../platform/mesh/simulated/vendor/message';

/** What the app asks the products for which the catalogue says so, by the first byte of the question. */
const questions: [name: string, isAsked: (pid: number, cid: number) => boolean, question: number][] = [
  ['product id', (...product) => is.getConvertibleProductIds(...product).length > 0, 29],
  ['child lock', (...product) => is.isSwitchWithLoad(...product) || is.isSwitchNoWithLoad(...product), 68],
  ['hours of the back-light', is.isTimeSetAndBackgroundBrightness, 12],
  ['levels of the back-light', is.isBackgroundBrightness, 10],
  ['vibration', is.isSwitchWithVibrateMotion, 10],
  ['key colour', is.isSwitchBgColor, 32],
  ['colours behind the keys', is.isSwitchBgRGB, 89],
  ['two colours', is.isLCSwitch, 125],
  ['counters', is.isPower, 134],
  ['current', is.isCurrent, 35],
  ['frequency', (...product) => is.getPwmFreqs(...product).length > 0, 81],
  ['indicator', (...product) => is.isZelto(...product) || is.isZeltoSensorNew(...product), 40],
  ['radar settings', is.isSeptumSensor, 111],
  ['presence settings', is.isZeltoSensorNew, 114],
];

test.each(questions)('every simulated device that has a %s tells it', (_, isAsked, question) => {
  // Messages are looked up by the first byte of the question. `Object` turns a missing set into an
  // empty object, so the lookup gives undefined instead of throwing.
  const answers = ({ vendor }: Product) => vendor.some(({ [BRAND]: messages }) => Object(messages)[question]);
  const asked = Object.entries<Product>(products).filter(([, { productId, companyId, battery }]) =>
    question === 68 && battery ? false : isAsked(productId, companyId),
  );
  // Without this a question that fits no product would pass unnoticed.
  expect(asked.length).toBeGreaterThan(0);
  // Comparing names rather than a count makes a failure tell which products lack the answer.
  expect(asked.filter(([, product]) => !answers(product)).map(([name]) => name)).toEqual([]);
});

test('every simulated device that keeps the time has a clock', () => {
  const asked = Object.entries<Product>(products).filter(([, { productId, companyId }]) =>
    is.isTimeSet(productId, companyId),
  );
  expect(asked.filter(([, { clock }]) => !clock).map(([name]) => name)).toEqual([]);
});
