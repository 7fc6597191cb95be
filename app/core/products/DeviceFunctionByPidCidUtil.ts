import { constant } from '../constant';
import { getApperance, productOf, productsThat } from './catalogue';
import type { LightLoop, ProductInfo } from './productTypes';

type Id = number | undefined;

/** A question that the product's catalogue row answers. */
const row =
  <Answer>(answer: (product: ProductInfo) => Answer) =>
  (pid: Id, cid: Id): Answer =>
    answer(productOf(pid, cid));

/** A test for certain products of one company. */
const one =
  (products: readonly number[], company = 32771) =>
  (pid: Id, cid: Id): boolean =>
    cid === company && products.includes(Number(pid));

const kind = (product: ProductInfo) => Number(product.deviceType);
const isPanelRow = (product: ProductInfo) => kind(product) === constant.APPEARANCE_MOTORIZED_SWITCH;
const isSensorRow = (product: ProductInfo) => kind(product) === constant.APPEARANCE_GENERIC_SENSOR;
const isLightRow = (product: ProductInfo) => kind(product) === constant.APPEARANCE_GENERIC_LIGHT_SOURCE;

const has = (functionId: number) => (product: ProductInfo) => product.functions.includes(functionId);
const hasOnOff = has(constant.ZQ_PROFILE_FUNCTION_ID_ONOFF);
const hasLevel = has(constant.ZQ_PROFILE_FUNCTION_ID_LEVEL);
const hasCtl = has(constant.ZQ_PROFILE_FUNCTION_ID_CTL);
const hasHsl = has(constant.ZQ_PROFILE_FUNCTION_ID_HSL);
const hasHsl1 = has(constant.ZQ_PROFILE_FUNCTION_ID_HSL1);
const hasSensor = has(constant.ZQ_PROFILE_FUNCTION_ID_ONOFF_SENSOR);
const hasColour = (product: ProductInfo) => hasHsl(product) || hasHsl1(product);

const onlyLoop = (loop: LightLoop) =>
  row(({ attributes: { light } }) => light.loops.length === 1 && light.loops[0] === loop);

const curtain = (curtainType: ProductInfo['attributes']['curtainType']) =>
  row(
    product =>
      kind(product) === constant.APPEARANCE_MOTORIZED_CURTAINS && product.attributes.curtainType === curtainType,
  );

const gateway = (gatewayType: ProductInfo['attributes']['gatewayType']) =>
  row(
    product => kind(product) === constant.APPEARANCE_NETWORK_DEVICE && product.attributes.gatewayType === gatewayType,
  );

/** A device can be turned from a panel into a sensor and back when its family has a sensor in it. */
const familyHasSensor = ({ companyId, attributes }: ProductInfo) =>
  attributes.convertibleProductIds.some(id => getApperance(companyId, id) === constant.APPEARANCE_GENERIC_SENSOR);

/** What a product is and can do. Questions take the product id, then the company id. */
export const DeviceFunctionByPidCidUtil = {
  // Panel layouts, as `getSwitchLayout` names them
  SWITCH4_LAYOUT1: 'layout1Switch4',
  SWITCH4_LAYOUT2: 'pg4key',
  SWITCH4_LAYOUT3: 'layout3Switch4',
  SWITCH4_LAYOUT3V2: 'layout3Switch4V2',
  SWITCH5_LEFT3_RIGHT2: 'left3right2',
  SWITCH5_LEFT2_RIGHT3: 'left2right3',
  SWITCH6_LAYOUT1: 'layout1Switch6',
  SWITCH6_LAYOUT2: 'pg6key',
  SWITCH6_LAYOUT3: 'layout2Switch6',
  SWITCH6_LEFT3_RIGHT3: 'left3right3',

  // Kinds
  isSensor: row(isSensorRow),
  isSwitchWithLoad: row(product => (isPanelRow(product) || isSensorRow(product)) && hasOnOff(product)),
  isSwitchNoWithLoad: row(product => isPanelRow(product) && !hasOnOff(product)),
  isPower: row(product => product.attributes.lowPower),
  isPowerSensor: row(product => isSensorRow(product) && product.attributes.lowPower),
  isPowerSwitch: row(product => isPanelRow(product) && product.attributes.lowPower),
  isW7RTC: row(product => isSensorRow(product) && product.attributes.sensor.notConfig),
  isLightWithSensor: row(product => isLightRow(product) && hasSensor(product)),

  /** App id of a battery device that hasn't told its own: the first products of its kind have one each. */
  getPowerAppId(pid: Id, cid: Id): number {
    const { isPowerSensor, isPowerSwitch } = DeviceFunctionByPidCidUtil;
    const isSensor = isPowerSensor(pid, cid);
    const appIds = isSensor ? constant.POWER_SENSOR : constant.POWER_SWITCH;
    const place = productsThat(isSensor ? isPowerSensor : isPowerSwitch).findIndex(
      ({ productId }) => productId === pid,
    );
    return appIds[place] ?? appIds[0];
  },

  // Products that a device can be turned into
  getConvertibleProductIds: row(product => product.attributes.convertibleProductIds),
  isLightChangePid: row(product => isLightRow(product) && product.attributes.convertibleProductIds.length > 0),
  isSwitchChangePid: row(
    product => isPanelRow(product) && product.attributes.convertibleProductIds.length > 0 && !familyHasSensor(product),
  ),
  isSwitchSensorChangePid: row(product => (isPanelRow(product) || isSensorRow(product)) && familyHasSensor(product)),

  // Colour
  isHsl: row(hasColour),
  isRGBW: row(hasHsl1),
  isTemp: row(hasCtl),
  isLevel: row(hasLevel),
  isOnlyCtl: row(product => hasCtl(product) && !hasColour(product)),
  isOnlyLevel: row(product => hasLevel(product) && !hasCtl(product) && !hasColour(product)),
  isRGB: onlyLoop('RGB'),
  isRGB2: onlyLoop('RGB2'),
  isCTL: onlyLoop('ColorTemperature'),
  isHslCtl: row(({ attributes: { light } }) =>
    (['RGB', 'ColorTemperature', 'RGBAndColorTemperature'] as const).every(loop => light.loops.includes(loop)),
  ),
  isVestrel: row(product => product.attributes.light.layout === 'ctlUseXY1'),

  // Light settings
  isTemK: row(product => product.attributes.light.colorTemperatureMode.length > 0),
  getMinTem: row(product => product.attributes.light.colorTemperatureMode[0] ?? 0),
  getMaxTem: row(product => product.attributes.light.colorTemperatureMode[1] ?? 100),
  getTemStep: row(product => product.attributes.light.colorTemperatureMode[2] ?? 1),
  isTempDemo: row(product => product.attributes.light.autoColorTemperatureDemo.length > 0),
  getAutoColorTemperatureDemo: row(product => product.attributes.light.autoColorTemperatureDemo),
  /** In spite of its name: the light has no fade time to set. */
  isFadeDuration: row(product => product.attributes.light.notFadeDuration),
  getPwmFreqs: row(product => product.attributes.light.pwmFreqs),
  /** The output current can be chosen. */
  isCurrent: row(product => product.attributes.maxPower > 0),
  /** In spite of its name the highest current, in mA. */
  getMaxPower: row(product => product.attributes.maxPower),
  /** What is left of the full brightness at this current (mA), in percent; -1 when nothing is said of it. */
  getCurrentPercent: (pid: Id, cid: Id, current: number) =>
    productOf(pid, cid).attributes.light.powers.find(({ power }) => power === current)?.percent ?? -1,
  /** The functions of each unit after the first, where they differ. */
  getLightLayoutUnit: row(({ attributes: { light } }) =>
    [...light.layout.matchAll(/\[([^\]]*)\]/g)].map(([, functions]) => functions.split(',').map(Number)),
  ),

  // Panels
  getSwitchButtons: row(product => product.attributes.switches),
  getSwitchLayout: row(product => product.attributes.panel.layout),
  isTimeSet: row(product => product.attributes.timeSet),
  isBackgroundBrightness: row(product => product.attributes.backgroundBrightness),
  isTimeSetAndBackgroundBrightness: row(
    product => product.attributes.timeSet && product.attributes.backgroundBrightness,
  ),
  isLowPowerButton11: one([123]),
  isLowPowerButton135: row(product => product.attributes.panel.layout === 'layout2Switch6'),
  isSwitchBgColor: one([27, 50, 66, 153, 154, 156, 157, 162]),
  isSwitchBgRGB: one([153, 157]),
  isSwitchWithVibrateMotion: one([162]),
  isLCSwitch: one([166, 167, 168, 169]),
  isUmbrixVovIrod: one([106], 32778),
  isRobotRemote: one([1], constant.ROBOT_CID),

  // Curtains
  isCurtain1: curtain('openingAndClosing'),
  isSulmaCurtain: curtain('openingAndClosingWithAngle'),
  isCurtainRollerShutter: curtain('rollerShutter'),
  isRollerShutterWithAngleCurtain: curtain('rollerShutterWithAngle'),
  isCurtainNoWithClearStroke: one([140]),

  // Gateways
  isWifiGateway: gateway('wifi'),
  isLanGateway: gateway('lan'),
  isHomekitGateway: gateway('homekit'),
  isBridge: gateway('bridge'),
  isGWwithWIFIandEthernet: gateway('GWwithWIFIandEthernet'),
  isGatewayWithWIFIAndEthernetGateway: gateway('GWwithWIFIandEthernet'),
  isBridgeWithWIFIAndEthernetGateway: gateway('bridgeWithWIFIAndEthernet'),

  // Sensors
  isZelto: one([6]),
  /** Lamp sensors, which have settings of their own. */
  isZeltoSensor: one([6, 163, 164]),
  isSeptumSensor: one([163]),
  isZeltoSensorNew: one([164]),
  isTemperatureHumiditySensor: one([136]),

  // Lamps with ways of their own
  isVarpPlant: one([65]),
  isRhythmSetTime: one([81]),
  /** Unlike all others it takes the company id first. */
  isGorLaviTemp: (cid: Id, pid: Id) => one([81])(pid, cid),
  isBR120: one([120]),
  isFyrDal: one([129]),
  isSunRiseSetLight: one([178]),
  isLocation: one([209]),
  isSkylight: one([8204]),
  isTelvorad: one([12], 1465),
  isTemKNew: one([8195]),
  isTempDemo1: one([8193]),
  isTempDemo2: one([8194]),
  isTempDemo120: one([120]),
  isTempDemo137: one([137]),
  isTempDemo143: one([149]),
  isTempDemo150: one([150]),

  // Desk lamps and strips
  isUmbrixVovirod159: one([159, 191, 197, 198, 199]),
  isUmbrixVovirod191: one([191]),
  isUmbrixVovirod197: one([197]),
  isUmbrixVovirod198: one([198]),
  isUmbrixVovirod199: one([199]),
  isUmbrixVovirod200: one([200]),
  isUmbrixDengdai: one([197, 198, 199, 200]),
  isMultipleLoads: one([200]),
};
