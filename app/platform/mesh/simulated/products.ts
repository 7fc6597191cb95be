import { COLOURED, DIMMED, SWITCHED, WHITE } from './light';
import { channelController } from './vendor/channelController';
import { climateSensor } from './vendor/climateSensor';
import { configurable } from './vendor/configuration';
import { convertible } from './vendor/convertible';
import { curtain, selfLearning } from './vendor/curtain';
import { sensorDeskLamp } from './vendor/deskLamp';
import { adjustableCurrent, adjustableFrequency, driver } from './vendor/driver';
import { gateway, platformGateway, twoConnections } from './vendor/gateway';
import { lamp } from './vendor/lamp';
import { lightHead } from './vendor/lightHead';
import type { VendorKind } from './vendor/message';
import { oldPanel } from './vendor/oldPanel';
import {
  backlightHours,
  childLock,
  keyColour,
  keyColours,
  keys,
  ownLoads,
  panelSettings,
  twoColours,
} from './vendor/panel';
import { counters, lightHeadRemote, roomRemote } from './vendor/remote';
import { presenceSensor, radarSensor, sensor } from './vendor/sensor';
import { sensorLamp } from './vendor/sensorLamp';
import { sunTrackingLight } from './vendor/sunTrackingLight';
import { twoTemperatureLamp } from './vendor/twoTemperatureLamp';

// Bluetooth appearance codes: the kinds of devices
export const LAMP = 1984;
export const PANEL = 1218;
export const SENSOR = 1344;
export const CURTAIN = 1860;
export const GATEWAY = 1280;

export type Product = {
  productId: number;
  companyId: number;
  appId: number;
  appearance: number;
  /** What each unit can do at most. */
  units: readonly number[];
  /** The vendor messages that it knows. */
  vendor: readonly VendorKind[];
  battery?: boolean;
  /** Keeps the time, and the network's schedules with it. */
  clock?: boolean;
  /** Scenes that it holds from the start. */
  scenes?: readonly number[];
};

type More = Partial<Product>;

const loads = (count: number) => new Array<number>(count).fill(SWITCHED);

const aLamp = (productId: number, units: number[], vendor: VendorKind[] = [], more: More = {}): Product => ({
  productId,
  companyId: 32771,
  appId: 61698,
  appearance: LAMP,
  units,
  vendor: [lamp, ...vendor],
  ...more,
});

const aPanel = (
  productId: number,
  keyCount: number,
  units: number[],
  vendor: VendorKind[],
  more: More = {},
): Product => ({
  productId,
  companyId: 32771,
  appId: 61699,
  appearance: PANEL,
  units,
  vendor: [configurable, keys(keyCount), ownLoads, childLock, ...vendor],
  ...more,
});

const aRemote = (productId: number, keyCount: number, vendor: VendorKind[] = [], more: More = {}): Product => ({
  productId,
  companyId: 32771,
  appId: 61725,
  appearance: PANEL,
  units: loads(1),
  vendor: [configurable, keys(keyCount), counters(keyCount), ...vendor],
  battery: true,
  ...more,
});

const aSensor = (productId: number, vendor: VendorKind[] = [], more: More = {}): Product => ({
  productId,
  companyId: 32771,
  appId: 61722,
  appearance: SENSOR,
  units: loads(1),
  vendor: [configurable, sensor, ...vendor],
  ...more,
});

const aCurtain = (productId: number, units: number[], vendor: VendorKind[]): Product => ({
  productId,
  companyId: 32771,
  appId: 61700,
  appearance: CURTAIN,
  units,
  vendor: [curtain, ...vendor],
});

const aGateway = (productId: number, vendor: VendorKind[]): Product => ({
  productId,
  companyId: 32771,
  appId: 61720,
  appearance: GATEWAY,
  units: [DIMMED],
  vendor,
});

/** Every kind of device that can be simulated. */
export const products = {
  whiteDriver: aLamp(63, [WHITE], [convertible, driver, adjustableFrequency]),
  currentDriver: aLamp(69, [WHITE], [convertible, driver, adjustableCurrent]),
  colourLamp: aLamp(94, [COLOURED], [convertible], { appId: 4369 }),
  kelvinColourLamp: aLamp(120, [COLOURED], [convertible], { appId: 4369 }),
  kelvinLamp: aLamp(160, [WHITE]),
  loopLamp: aLamp(75, [COLOURED]),
  /** Colour and white, but no points of the colour plane. */
  mixedLamp: aLamp(78, [COLOURED]),
  rgbLamp: aLamp(77, [COLOURED]),
  /** Counts colour temperature in quarters of a kelvin. */
  fineKelvinLamp: aLamp(8195, [WHITE]),
  presetLamp: aLamp(8194, [WHITE]),
  sunLamp: aLamp(178, [WHITE]),
  dimmer: aLamp(62, [DIMMED]),
  sensorLamp: aLamp(109, [WHITE], [configurable, sensorLamp], { appId: 61697 }),
  stepDeskLamp: aLamp(129, [WHITE]),
  duvDeskLamp: aLamp(191, [WHITE]),
  skyLight: aLamp(8204, [COLOURED], [], { scenes: [245, 246, 247, 248, 249, 250, 251, 252, 253, 254] }),
  sensorDeskLamp: aLamp(159, [WHITE, WHITE], [sensorDeskLamp]),
  twoTemperatureLamp: aLamp(81, [WHITE], [convertible, twoTemperatureLamp]),

  backlitPanel: aPanel(50, 6, loads(2), [panelSettings, backlightHours, keyColour], { clock: true }),
  eightKeyPanel: aPanel(66, 8, loads(4), [panelSettings, backlightHours, keyColour, convertible], { clock: true }),
  twoColourPanel: aPanel(166, 6, loads(2), [panelSettings, backlightHours, twoColours, convertible], { clock: true }),
  colourPanel: aPanel(153, 6, loads(2), [keyColour, keyColours]),
  vibrationPanel: aPanel(162, 6, loads(2), [panelSettings, keyColour]),
  oldPanel: aPanel(82, 4, loads(1), [], { appId: 61696, vendor: [oldPanel, childLock] }),
  sixKeyRemote: aRemote(127, 10, [], { clock: true }),
  elevenKeyRemote: aRemote(123, 11, [], { clock: true }),
  fourKeyRemote: aRemote(133, 4, [roomRemote], { appId: 61749 }),
  fourKeyController: aRemote(132, 4, [], { appId: 61750 }),

  batterySensor: aSensor(58, [counters(1)], { appId: 61710, battery: true }),
  motionSensor: aSensor(61),
  switchSensor: aSensor(68, [keys(2), ownLoads, convertible], { units: loads(2) }),
  climateSensor: aSensor(136, [climateSensor], { clock: true }),
  radarSensor: aSensor(163, [radarSensor]),
  presenceSensor: aSensor(164, [presenceSensor]),

  curtain: aCurtain(118, [DIMMED], [selfLearning]),
  /** Position and angle. */
  angleCurtain: aCurtain(121, [DIMMED, DIMMED], [selfLearning]),
  rollerCurtain: aCurtain(117, [DIMMED], []),

  gateway: aGateway(158, [gateway, twoConnections]),
  wifiGateway: aGateway(100, [gateway]),
  platformGateway: aGateway(125, [platformGateway]),

  // The built-in catalogue has no rows for these: the app shows them once it has one for each
  /** The lamp, and its motors. */
  lightHead: aLamp(2, [WHITE, SWITCHED], [lightHead], { companyId: 32782 }),
  lightHeadRemote: aRemote(1, 10, [lightHeadRemote], { companyId: 32782 }),
  sunTrackingLight: aLamp(209, [DIMMED], [sunTrackingLight]),
  energyStore: aLamp(12, [DIMMED], [], { companyId: 1465 }),
  channelController: aLamp(76, [DIMMED, DIMMED, DIMMED], [channelController], { appId: 61931 }),
} satisfies Record<string, Product>;

export type ProductName = keyof typeof products;
