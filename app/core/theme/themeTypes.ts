type Bar = { background: string; text: string };

/** A theme's palette. Colours are "#rrggbb" or "#rrggbbaa". */
export type ThemeColors = {
  topNavigationBar: Bar;
  bottomNavigationBar: Bar;
  button: {
    commonBackground: string;
    specialBackground: string;
    promptSpecialBackground?: string;
    promptSpecialFont?: string;
  };
  popupBackground: string;
  airConditioning?: {
    colds: string[];
    warns: string[];
    scheduleBackground: string;
    controlBackground?: string;
    controlFunctionBackground?: string;
  };
  text: { common: string; warn: string; prompt: string };
};

export type ThemeInfo = {
  /** Digits; the built-in record of theme 3 holds a number. */
  uid: string | number;
  version: number;
  colors: ThemeColors;
  /** Kinds of units whose tabs the theme hides. */
  functions: { notSupportS?: string[] };
  /** Pictures are built in, or downloaded. */
  type: 'local' | 'file';
};

export type ThemeList = { data: ThemeInfo[] };
