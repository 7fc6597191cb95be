/** One product as the catalogue describes it: what kind of device it is and what it can do. */
export type ProductInfo = {
  companyId: number;
  productId: number;
  /** Digits of a Bluetooth appearance code. */
  deviceType: string;
  /** Profile function ids. */
  functions: number[];
  attributes: ProductAttributes;
};

export type LightLoop = 'RGB' | 'RGB2' | 'ColorTemperature' | 'RGBAndColorTemperature';

export type ProductAttributes = {
  /** Runs on a battery. */
  lowPower: boolean;
  /** Number of buttons. */
  switches: number;
  /** Keeps the time: its network offers timers. */
  timeSet: boolean;
  backgroundBrightness: boolean;
  gatewayType:
    | 'notGateway'
    | 'wifi'
    | 'lan'
    | 'homekit'
    | 'bridge'
    | 'GWwithWIFIandEthernet'
    | 'bridgeWithWIFIAndEthernet';
  curtainType:
    | 'notCurtain'
    | 'openingAndClosing'
    | 'openingAndClosingWithAngle'
    | 'rollerShutter'
    | 'rollerShutterWithAngle';
  /** The family of products that a device can be turned into; each member lists the whole family. */
  convertibleProductIds: number[];
  sensor: {
    /** The sensor takes no settings. */
    notConfig: boolean;
  };
  /** Highest output current of a driver in mA; 0 when it can't be chosen. */
  maxPower: number;
  panel: { layout: string };
  light: {
    /** Colour channels. */
    loops: LightLoop[];
    notFadeDuration: boolean;
    /** "unitsFuncs=[2,3][2,3]" lists the functions of each unit after the first. */
    layout: string;
    /** What is left of the full brightness, in percent, at a smaller current in mA. */
    powers: { power: number; percent: number }[];
    /** In Hz. */
    pwmFreqs: number[];
    /** Steps of a demonstration: function, three values, transition time, waiting time. */
    autoColorTemperatureDemo: number[];
    /** Lowest, highest and step, in kelvin; empty when the colour temperature is set in percent. */
    colorTemperatureMode: number[];
  };
};

/** Only what a product has; all else is empty. */
export type ProductFeatures = Partial<Omit<ProductAttributes, 'sensor' | 'panel' | 'light'>> & {
  sensor?: Partial<ProductAttributes['sensor']>;
  panel?: Partial<ProductAttributes['panel']>;
  light?: Partial<ProductAttributes['light']>;
};
