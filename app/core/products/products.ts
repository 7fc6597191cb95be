import { kinds } from '../constant/fixed';
import type { ProductAttributes, ProductFeatures, ProductInfo } from './productTypes';

/** The product cloud writes some absent features as null. */
const over = <Features extends object>(none: Features, given: Partial<Features>): Features => ({
  ...none,
  ...Object.fromEntries(Object.entries(given).filter(([, feature]) => feature !== null && feature !== undefined)),
});

const without: ProductAttributes = {
  lowPower: false,
  switches: 0,
  timeSet: false,
  backgroundBrightness: false,
  gatewayType: 'notGateway',
  curtainType: 'notCurtain',
  convertibleProductIds: [],
  sensor: { notConfig: false },
  maxPower: 0,
  panel: { layout: '' },
  light: {
    loops: [],
    notFadeDuration: false,
    layout: '',
    powers: [],
    pwmFreqs: [],
    autoColorTemperatureDemo: [],
    colorTemperatureMode: [],
  },
};

export const withFeatures = ({ sensor, panel, light, ...features }: ProductFeatures = {}): ProductAttributes => ({
  ...over(without, features),
  sensor: over(without.sensor, sensor ?? {}),
  panel: over(without.panel, panel ?? {}),
  light: over(without.light, light ?? {}),
});

const products =
  (deviceType: number, companyId = 32771) =>
  (productIds: number[], functions: number[], features?: ProductFeatures): ProductInfo[] =>
    productIds.map(productId => ({
      companyId,
      productId,
      deviceType: String(deviceType),
      functions,
      attributes: withFeatures(features),
    }));

const panels = products(kinds.APPEARANCE_MOTORIZED_SWITCH);
const sensors = products(kinds.APPEARANCE_GENERIC_SENSOR);
const lights = products(kinds.APPEARANCE_GENERIC_LIGHT_SOURCE);
const curtains = products(kinds.APPEARANCE_MOTORIZED_CURTAINS);
const gateways = products(kinds.APPEARANCE_NETWORK_DEVICE);
const climate = products(1536);

// Profile functions: 2 on/off, 3 level, 4 colour temperature, 5 colour, 10 on/off sensor, 11 sensor client, 14 RGBW
const LOADS = [2, 11];
const DIMMER = [2, 3, 11, 15];
const WHITE = [2, 3, 4, 11, 15];
const COLOUR = [2, 3, 5, 11, 15];
const COLOUR_AND_WHITE = [2, 3, 4, 5, 11, 15];

const mains = { timeSet: true, backgroundBrightness: true };

const drivers = { convertibleProductIds: [45, 63, 64, 65, 71, 81] };
const currentDrivers = { convertibleProductIds: [69, 70], maxPower: 300 };
const strips = { convertibleProductIds: [197, 198, 199, 200] };
const twoColourPanels = { ...mains, convertibleProductIds: [166, 167, 168, 169] };
const daylights = { convertibleProductIds: [120, 137, 149, 150, 151] };

const allLoops: ProductAttributes['light']['loops'] = ['RGB', 'ColorTemperature', 'RGBAndColorTemperature'];

/** From warm to cold and back, in percent of the colour temperature. */
const sweep = (wait: number) =>
  [0, 6, 11, 17, 22, 28, 33, 100, 33, 28, 22, 17, 11, 0].flatMap(percent => [4, 100, percent, 0, 10, wait]);

/** The products that the app knows by itself, until the product cloud has sent its own list. */
export const APPERANCE: ProductInfo[] = [
  // Battery panels and remotes
  panels([11], [], { lowPower: true, switches: 4 }),
  panels([44], [], { lowPower: true, switches: 2 }),
  panels([28], [], { lowPower: true, switches: 3 }),
  panels([123], [], { lowPower: true, switches: 5, timeSet: true }),
  panels([127], [], { lowPower: true, switches: 6, timeSet: true, panel: { layout: 'layout1Switch6' } }),
  panels([132], [], { lowPower: true, switches: 4, panel: { layout: 'layout1Switch4' } }),
  panels([133], [], { lowPower: true, switches: 4, panel: { layout: 'layout3Switch4' } }),
  panels([134], [], { lowPower: true, switches: 4, panel: { layout: 'layout3Switch4V2' } }),
  panels([135], [], { lowPower: true, switches: 6, panel: { layout: 'layout2Switch6' } }),

  // Panels that switch loads of their own
  panels([20, 21, 96, 114], LOADS, { switches: 1 }),
  panels([22, 72, 97, 115], LOADS, { switches: 2 }),
  panels([24, 98, 116], LOADS, { switches: 3 }),
  panels([23], LOADS, { switches: 2, timeSet: true }),
  panels([25], LOADS, { switches: 3, timeSet: true }),
  panels([26], LOADS, { switches: 2, convertibleProductIds: [26, 68] }),
  panels([101], LOADS, { ...mains, switches: 2 }),
  panels([102], LOADS, { ...mains, switches: 3 }),
  panels([16, 18, 67, 103], LOADS, { ...mains, switches: 4 }),
  panels([17, 19, 50, 153, 154, 162, 179], LOADS, { ...mains, switches: 6 }),
  panels([119, 174], LOADS, { ...mains, switches: 8 }),
  panels([27], LOADS, { ...mains, switches: 4, convertibleProductIds: [27, 66] }),
  panels([66], LOADS, { ...mains, switches: 8, convertibleProductIds: [27, 66] }),
  panels([107], LOADS, { ...mains, switches: 4, panel: { layout: 'pg4key' } }),
  panels([108], LOADS, { ...mains, switches: 6, panel: { layout: 'pg6key' } }),
  panels([166], LOADS, { ...twoColourPanels, switches: 6, panel: { layout: 'left3right3' } }),
  panels([167], LOADS, { ...twoColourPanels, switches: 5, panel: { layout: 'left3right2' } }),
  panels([168], LOADS, { ...twoColourPanels, switches: 5, panel: { layout: 'left2right3' } }),
  panels([169], LOADS, { ...twoColourPanels, switches: 4, panel: { layout: 'left2right2' } }),

  // Panels without loads
  panels([82, 85, 106], [], { switches: 4 }),
  panels([86], [], { switches: 6 }),
  panels([126], [], { switches: 10 }),
  panels([141], [], { switches: 12 }),
  panels([155], [], { switches: 16 }),
  panels([146], [], { ...mains, switches: 4, panel: { layout: '146' } }),

  // Sensors
  sensors([15, 14, 58], [], { lowPower: true }),
  sensors([6, 61, 99, 111, 138, 142, 163, 164, 165, 4099, 4100], []),
  sensors([68], LOADS, { switches: 2, convertibleProductIds: [26, 68] }),
  sensors([136], [], { timeSet: true, sensor: { notConfig: true } }),

  // Lamps and drivers
  lights([84], [2, 11, 15]),
  lights([62, 73, 80, 4096], DIMMER),
  lights([74, 76, 79, 87, 88, 89, 90, 91, 92, 93, 124, 128, 129, 130, 131, 159, 171, 173, 4097], WHITE),
  lights([143, 144, 145, 148, 152, 160, 161], WHITE, { light: { colorTemperatureMode: [2700, 6500, 50] } }),
  lights([75], COLOUR, { light: { loops: ['RGB2'] } }),
  lights([77], COLOUR, { light: { loops: ['RGB'] } }),
  lights([78, 139, 4098], COLOUR_AND_WHITE, { light: { loops: allLoops } }),
  lights([109], [2, 3, 4, 10, 11, 15]),
  lights([110], [2, 3, 10, 11, 15]),
  lights([170], DIMMER, { light: { layout: 'unitsFuncs=[2,3][2,3]' } }),
  lights([178], WHITE, {
    light: { colorTemperatureMode: [1800, 5500, 50], autoColorTemperatureDemo: sweep(200) },
  }),
  lights([191, 8193, 8194], WHITE),
  lights([209], [2, 3]),
  lights([8195], WHITE, { light: { colorTemperatureMode: [2700, 6500, 50] } }),
  lights([8204], [2, 3, 4, 5]),

  lights([45], COLOUR_AND_WHITE, { ...drivers, light: { loops: allLoops } }),
  lights([63], WHITE, { ...drivers, light: { loops: ['ColorTemperature'], pwmFreqs: [4000, 8000, 16000] } }),
  lights([64], COLOUR, { ...drivers, light: { loops: ['RGB'] } }),
  lights([65], DIMMER, drivers),
  lights([71], [2, 3, 11, 14, 15], { ...drivers, light: { loops: ['RGB'] } }),
  lights([81], WHITE, { ...drivers, light: { loops: ['ColorTemperature'] } }),

  lights([69], WHITE, {
    ...currentDrivers,
    light: {
      powers: [
        { power: 50, percent: 45 },
        { power: 100, percent: 62 },
        { power: 150, percent: 74 },
        { power: 200, percent: 83 },
        { power: 250, percent: 92 },
      ],
    },
  }),
  lights([70], DIMMER, currentDrivers),

  lights([94, 95], COLOUR_AND_WHITE, {
    convertibleProductIds: [94, 95],
    light: { loops: allLoops, layout: 'ctlUseXY1' },
  }),
  lights([120], COLOUR_AND_WHITE, {
    ...daylights,
    light: {
      loops: allLoops,
      layout: 'ctlUseXY1',
      colorTemperatureMode: [1000, 8000, 50],
      autoColorTemperatureDemo: sweep(100),
    },
  }),
  lights([150], COLOUR_AND_WHITE, {
    ...daylights,
    light: {
      loops: allLoops,
      layout: 'ctlUseXY1',
      colorTemperatureMode: [1000, 10000, 100],
      autoColorTemperatureDemo: sweep(100),
    },
  }),
  lights([137, 149, 151], WHITE, { ...daylights, light: { autoColorTemperatureDemo: sweep(100) } }),

  lights([197], WHITE, { ...strips, light: { layout: 'unitsFuncs=[2,3,5]' } }),
  lights([198], COLOUR, { ...strips, light: { layout: 'unitsFuncs=[2,3][2,3]' } }),
  lights([199], WHITE, { ...strips, light: { layout: 'unitsFuncs=[2,3,4][2,3]' } }),
  lights([200], DIMMER, { ...strips, light: { layout: 'unitsFuncs=[2,3][2,3][2,3][2,3]' } }),

  // Curtains
  curtains([118, 140], [2, 3], { curtainType: 'openingAndClosing' }),
  curtains([121], [2, 3], { curtainType: 'openingAndClosingWithAngle' }),
  curtains([117], [2, 3], { curtainType: 'rollerShutter' }),

  // Gateways
  gateways([36], [], { gatewayType: 'lan' }),
  gateways([48, 125], [], { gatewayType: 'homekit' }),
  gateways([100], [], { gatewayType: 'wifi' }),
  gateways([158], [], { gatewayType: 'GWwithWIFIandEthernet' }),
  gateways([172], [], { gatewayType: 'bridgeWithWIFIAndEthernet' }),

  climate([122, 156, 157], [16]),

  // Other companies' products
  products(kinds.APPEARANCE_MOTORIZED_SWITCH, 32778)([106], LOADS, { ...mains, switches: 4 }),
  products(kinds.APPEARANCE_MOTORIZED_SWITCH, 32782)([1], [], { lowPower: true, switches: 4 }),
  products(kinds.APPEARANCE_GENERIC_LIGHT_SOURCE, 32782)([2], [2, 3, 4]),
  products(kinds.APPEARANCE_GENERIC_LIGHT_SOURCE, 1465)([12], [2, 3]),
  products(kinds.APPEARANCE_GENERIC_SENSOR, kinds.W7_CID)([6], [], { sensor: { notConfig: true } }),
].flat();
