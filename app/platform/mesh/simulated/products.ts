import { COLOURED, DIMMED, SWITCHED, WHITE } from './light';
import type { VendorKind } from './vendor/message';

export const LAMP = 1984;
export const PANEL = 1218;
export const SENSOR = 1344;
export const CURTAIN = 1860;
export const GATEWAY = 1280;

export type Product = {
  productId: number;
  companyId: number;
  appId: number;
  /** Bluetooth appearance code: the kind of device. */
  appearance: number;
  /** What each unit can do at most. */
  units: readonly number[];
  battery?: boolean;
  /** Keeps the time, and the network's schedules with it. */
  clock?: boolean;
  vendor?: readonly VendorKind[];
};

const COMPANY = 32771;

const lamp = (productId: number, units: number[], more: Partial<Product> = {}): Product => ({
  productId,
  companyId: COMPANY,
  appId: 61698,
  appearance: LAMP,
  units,
  ...more,
});
const panel = (productId: number, loads: number, more: Partial<Product> = {}): Product => ({
  productId,
  companyId: COMPANY,
  appId: 61699,
  appearance: PANEL,
  units: new Array(loads).fill(SWITCHED),
  ...more,
});
const remote = (productId: number, more: Partial<Product> = {}) =>
  panel(productId, 1, { appId: 61725, battery: true, ...more });
const sensor = (productId: number, more: Partial<Product> = {}): Product => ({
  productId,
  companyId: COMPANY,
  appId: 61722,
  appearance: SENSOR,
  units: [SWITCHED],
  ...more,
});
const curtain = (productId: number, units: number[]): Product => ({
  productId,
  companyId: COMPANY,
  appId: 61700,
  appearance: CURTAIN,
  units,
});
const gateway = (productId: number): Product => ({
  productId,
  companyId: COMPANY,
  appId: 61720,
  appearance: GATEWAY,
  units: [DIMMED],
});

/** Every kind of device that can be simulated. */
export const products = {
  whiteDriver: lamp(63, [WHITE]),
  currentDriver: lamp(69, [WHITE]),
  colourLamp: lamp(94, [COLOURED], { appId: 4369 }),
  kelvinColourLamp: lamp(120, [COLOURED], { appId: 4369 }),
  kelvinLamp: lamp(160, [WHITE]),
  loopLamp: lamp(75, [COLOURED]),
  dimmer: lamp(62, [DIMMED]),
  sensorLamp: lamp(109, [WHITE], { appId: 61697 }),
  stepDeskLamp: lamp(129, [WHITE]),
  sensorDeskLamp: lamp(159, [WHITE, WHITE]),
  twoTemperatureLamp: lamp(81, [WHITE]),

  backlitPanel: panel(50, 2, { clock: true }),
  eightKeyPanel: panel(66, 4, { clock: true }),
  twoColourPanel: panel(166, 2, { clock: true }),
  colourPanel: panel(153, 2),
  vibrationPanel: panel(162, 2),
  oldPanel: panel(82, 1, { appId: 61696 }),
  sixKeyRemote: remote(127, { clock: true }),
  elevenKeyRemote: remote(123, { clock: true }),
  fourKeyRemote: remote(133, { appId: 61749 }),
  fourKeyController: remote(132, { appId: 61750 }),

  batterySensor: sensor(58, { appId: 61710, battery: true }),
  motionSensor: sensor(61),
  switchSensor: sensor(68, { units: [SWITCHED, SWITCHED] }),
  climateSensor: sensor(136, { clock: true }),
  radarSensor: sensor(163),
  presenceSensor: sensor(164),

  curtain: curtain(118, [DIMMED]),
  /** Position and angle. */
  angleCurtain: curtain(121, [DIMMED, DIMMED]),
  rollerCurtain: curtain(117, [DIMMED]),

  gateway: gateway(158),
  wifiGateway: gateway(100),
  platformGateway: gateway(125),

  // No built-in catalogue row covers these: the app needs a row for each before it shows them
  /** The lamp, and its three motors. */
  lightHead: lamp(2, [WHITE, SWITCHED], { companyId: 32782 }),
  lightHeadRemote: remote(1, { companyId: 32782 }),
  sunTrackingLight: lamp(209, [DIMMED]),
  skyLight: lamp(8204, [COLOURED]),
  energyStore: lamp(12, [DIMMED], { companyId: 1465 }),
  channelController: lamp(76, [DIMMED, DIMMED, DIMMED], { appId: 61931 }),
} satisfies Record<string, Product>;

export type ProductName = keyof typeof products;
