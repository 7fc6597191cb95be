/*
 * Builds the table of device kinds that the simulated mesh can contain, and finds the entry for a
 * given device. A builder for each family fixes what its members share, and each table entry adds
 * its product number, its units, further vendor messages and exceptions. Nodes keep just the key
 * of their entry, so what is read through the lookup at the end comes from this table and not from
 * the node. The radio code depends on that to tell battery devices from the others and to fill in
 * the ids of an announcement.
 */
import { COLOURED, DIMMED, SWITCHED, WHITE } from './light';
import type { Node, Outfit } from './node';
import { channelController } from './vendor/channelController';
import { climateSensor } from './vendor/climateSensor';
import { configurable } from './vendor/configuration';
import { convertible } from './vendor/convertible';
import { curtain, selfLearning, taughtLimits } from './vendor/curtain';
import { programDeskLamp, sensorDeskLamp } from './vendor/deskLamp';
import { adjustableCurrent, adjustableFrequency, driver, fiveOutputs } from './vendor/driver';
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
import { indicator, presenceSensor, radarSensor, sensor } from './vendor/sensor';
import { sensorLamp } from './vendor/sensorLamp';
import { sunTrackingLight } from './vendor/sunTrackingLight';
import { twoTemperatureLamp } from './vendor/twoTemperatureLamp';

// Bluetooth appearance codes: the kinds of devices
const LAMP = 1984;
/**
 * Wall panels and remotes share this code, so the appearance alone doesn't tell them apart; in
 * this table the battery flag does.
 */
export const PANEL = 1218;
/**
 * Lamps with a sensor built in, such as `sensorLamp`, keep the appearance of a lamp.
 */
export const SENSOR = 1344;
export const CURTAIN = 1860;
export const GATEWAY = 1280;

/**
 * The `Outfit` part is what `newUnits` needs, so an entry can be passed to it as it is.
 */
export type Product = Outfit & {
  /**
   * Not unique by itself: `breathSensor` and `fixedSensor` both have 6 and differ in their
   * company.
   */
  productId: number;
  /**
   * 32771 unless the entry overrides it, as `partnerPanel` does with 32778.
   */
  companyId: number;
  /**
   * Comes from the family, but an entry may replace it: `colourLamp` has 4369 in place of the
   * 61698 of other lamps.
   */
  appId: number;
  appearance: number;
  /** The vendor messages that it knows. */
  vendor: readonly VendorKind[];
  /**
   * Left out means that the device listens at all times. With true, a device that belongs to a
   * network hears messages only while it is awake.
   */
  battery?: boolean;
  /** Keeps the time, and the network's schedules with it. */
  clock?: boolean;
  /** Each unit keeps one rule for a sensor, and the device tells those of all units together. */
  oneRule?: boolean;
};

/**
 * These fields are spread last, so they win over the family's values. A `vendor` given here
 * replaces the whole list, the common messages included.
 */
type More = Partial<Product>;

/** Most products are of one company; those of a kind share their firmware and the messages that come first. */
const kindOf =
  (appearance: number, appId: number, common: readonly VendorKind[], shared: More = {}) =>
  (productId: number, units: readonly number[], vendor: readonly VendorKind[] = [], more: More = {}): Product => ({
    productId,
    companyId: 32771,
    appId,
    appearance,
    units,
    vendor: [...common, ...vendor],
    ...shared,
    ...more,
  });

/**
 * The family's message precedes those of the entry: `dimmer` ends up with `[lamp]`, `mixedDriver`
 * with `[lamp, convertible, driver]`.
 */
const aLamp = kindOf(LAMP, 61698, [lamp]);
/**
 * `tenKeyPanel` and `oldPanel` don't fit the common list, so they pass an empty one and set
 * `vendor` among the exceptions. That is how `tenKeyPanel` does without `ownLoads`.
 */
const aPanel = kindOf(PANEL, 61699, [configurable, ownLoads, childLock]);
/**
 * The battery flag is shared and survives further exceptions, because the two objects are merged
 * field by field: `sixKeyRemote` has both `battery` and `clock`.
 */
const aRemote = kindOf(PANEL, 61725, [configurable], { battery: true });
/**
 * Sensors aren't battery devices by default; `batterySensor` sets the flag itself.
 */
const aSensor = kindOf(SENSOR, 61722, [configurable, sensor]);
const aCurtain = kindOf(CURTAIN, 61700, [curtain]);
/**
 * Gateways have no message in common here, so each entry has to list all of its own.
 */
const aGateway = kindOf(GATEWAY, 61720, []);

/**
 * One array element becomes one unit: `loads(3)` gives three switched units with the indexes 0 to
 * 2.
 */
const loads = (count: number) => new Array<number>(count).fill(SWITCHED);
/** Remotes and sensors have one unit, which drives nothing. */
const idle = loads(1);

/** Every kind of device that can be simulated. */
export const products = {
  whiteDriver: aLamp(63, [WHITE], [convertible, driver, adjustableFrequency]),
  currentDriver: aLamp(69, [WHITE], [convertible, driver, adjustableCurrent]),
  currentDimmer: aLamp(70, [DIMMED], [convertible, driver, adjustableCurrent]),
  mixedDriver: aLamp(45, [COLOURED], [convertible, driver]),
  rgbDriver: aLamp(64, [COLOURED], [convertible, driver]),
  rgbwDriver: aLamp(71, [COLOURED], [convertible, driver]),
  plantLight: aLamp(65, [DIMMED, DIMMED, DIMMED, DIMMED], [convertible, driver]),
  fiveOutputWhite: aLamp(74, [WHITE], [fiveOutputs]),
  fiveOutputDimmer: aLamp(73, [DIMMED], [fiveOutputs]),
  colourAndWhiteStrip: aLamp(197, [WHITE, COLOURED], [convertible]),
  colourAndTwoStrips: aLamp(198, [COLOURED, DIMMED, DIMMED], [convertible]),
  twoWhitesAndStrip: aLamp(199, [WHITE, WHITE, DIMMED], [convertible]),
  fiveStrips: aLamp(200, [DIMMED, DIMMED, DIMMED, DIMMED, DIMMED], [convertible]),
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
  stepDeskLamp: aLamp(129, [WHITE], [programDeskLamp]),
  duvDeskLamp: aLamp(191, [WHITE, WHITE], [sensorDeskLamp], { oneRule: true }),
  skyLight: aLamp(8204, [COLOURED], [], { scenes: [245, 246, 247, 248, 249, 250, 251, 252, 253, 254] }),
  sensorDeskLamp: aLamp(159, [WHITE, WHITE], [sensorDeskLamp], { oneRule: true }),
  twoTemperatureLamp: aLamp(81, [WHITE], [convertible, twoTemperatureLamp]),

  backlitPanel: aPanel(50, loads(2), [keys(6), panelSettings, backlightHours, keyColour], { clock: true }),
  eightKeyPanel: aPanel(66, loads(4), [keys(8), panelSettings, backlightHours, keyColour, convertible], {
    clock: true,
  }),
  twoColourPanel: aPanel(166, loads(2), [keys(6), panelSettings, backlightHours, twoColours, convertible], {
    clock: true,
  }),
  colourPanel: aPanel(153, loads(2), [keys(6), panelSettings, backlightHours, keyColour, keyColours], { clock: true }),
  vibrationPanel: aPanel(162, loads(2), [keys(6), panelSettings, backlightHours, keyColour], { clock: true }),
  oneKeyPanel: aPanel(20, loads(1), [keys(1)]),
  threeKeyPanel: aPanel(24, loads(3), [keys(3)]),
  tenKeyPanel: aPanel(126, idle, [], { vendor: [configurable, childLock, keys(10)] }),
  fourKeyGridPanel: aPanel(107, loads(2), [keys(4), panelSettings, backlightHours], { clock: true }),
  sixKeyGridPanel: aPanel(108, loads(2), [keys(6), panelSettings, backlightHours], { clock: true }),
  partnerPanel: aPanel(106, loads(2), [keys(4), panelSettings, backlightHours], { companyId: 32778, clock: true }),
  oldPanel: aPanel(82, loads(1), [], { appId: 61696, vendor: [oldPanel, childLock] }),
  sixKeyRemote: aRemote(127, idle, [keys(10), counters(10)], { clock: true }),
  elevenKeyRemote: aRemote(123, idle, [keys(11), counters(11)], { clock: true }),
  fourKeyRemote: aRemote(133, idle, [keys(4), counters(4), roomRemote], { appId: 61749 }),
  secondFourKeyRemote: aRemote(134, idle, [keys(4), counters(4), roomRemote], { appId: 61749 }),
  roomRemote: aRemote(135, idle, [keys(6), counters(6)]),
  /** Only the catalogue of the product cloud has a row for it. */
  lampController: aRemote(3, idle, [keys(4), counters(4)], { appId: 61750, companyId: 1465 }),
  fourKeyController: aRemote(132, idle, [keys(4), counters(4)], { appId: 61750 }),

  batterySensor: aSensor(58, idle, [counters(1)], { appId: 61710, battery: true }),
  motionSensor: aSensor(61, idle),
  switchSensor: aSensor(68, loads(2), [keys(2), ownLoads, childLock, convertible]),
  climateSensor: aSensor(136, idle, [climateSensor], { clock: true }),
  breathSensor: aSensor(6, idle, [indicator]),
  fixedSensor: aSensor(6, idle, [], { companyId: 32769 }),
  radarSensor: aSensor(163, idle, [radarSensor]),
  presenceSensor: aSensor(164, idle, [indicator, presenceSensor]),

  curtain: aCurtain(118, [DIMMED], [selfLearning]),
  /** Position and angle. */
  angleCurtain: aCurtain(121, [DIMMED, DIMMED], [selfLearning]),
  rollerCurtain: aCurtain(117, [DIMMED], [taughtLimits]),
  /** Keeps the stroke that it has learnt. */
  fixedCurtain: aCurtain(140, [DIMMED]),

  gateway: aGateway(158, [DIMMED], [gateway, twoConnections]),
  bridge: aGateway(172, [DIMMED], [gateway, twoConnections]),
  lanGateway: aGateway(36, [DIMMED], [gateway]),
  wifiGateway: aGateway(100, [DIMMED], [gateway]),
  platformGateway: aGateway(125, [DIMMED], [platformGateway]),

  /** The lamp, and its motors. */
  lightHead: aLamp(2, [WHITE, SWITCHED], [lightHead], { companyId: 32782 }),
  lightHeadRemote: aRemote(1, idle, [counters(10), lightHeadRemote], { companyId: 32782 }),
  sunTrackingLight: aLamp(209, [DIMMED], [sunTrackingLight]),
  energyStore: aLamp(12, [DIMMED], [], { companyId: 1465 }),
  channelController: aLamp(76, [DIMMED, DIMMED, DIMMED], [channelController], { appId: 61931 }),
} satisfies Record<string, Product>;

/**
 * `satisfies` checks the entries but keeps their keys, so this is a union of the exact names.
 * Annotating the table as a `Record<string, Product>` would widen it to `string`.
 */
export type ProductName = keyof typeof products;

/**
 * The cast is unchecked, since `node.product` is a plain string. A name without an entry gives
 * undefined, and callers such as `isBattery` then throw when they read a field. Renaming a key
 * therefore also affects nodes that were saved under the old name.
 */
export const productOf = (node: Node): Product => products[node.product as ProductName];
