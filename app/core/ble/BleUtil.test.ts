import { toast } from '../screen/ToastUtil';
import { BleUtil } from './BleUtil';

describe('bytes', () => {
  test('are written little-endian, negative numbers in two’s complement', () => {
    expect([...BleUtil.u16(0x1234), ...BleUtil.u16(-1)]).toEqual([0x34, 0x12, 0xff, 0xff]);
    expect([...BleUtil.u32(0x89abcdef), ...BleUtil.u32(-2)]).toEqual([0xef, 0xcd, 0xab, 0x89, 0xfe, 0xff, 0xff, 0xff]);
  });

  test('are read alike whether they arrive signed or unsigned', () => {
    for (const bytes of [
      [0, 0xfe, 0xff, 0x80, 0xff],
      [0, -2, -1, -128, -1],
    ]) {
      expect(BleUtil.byte2short(bytes, 1)).toBe(0xfffe);
      expect(BleUtil.byte2shortBe(bytes, 1)).toBe(0xfeff);
      expect(BleUtil.byte2int(bytes, 1)).toBe(0xff80fffe - 2 ** 32);
      expect(BleUtil.byte2intBe(bytes, 1)).toBe(0xfeff80ff - 2 ** 32);
      expect(BleUtil.byte2HexStr(bytes)).toBe('00feff80ff');
    }
    expect(BleUtil.byte2short([0x34], 0)).toBe(0x34);
    expect(BleUtil.byteArrayToFloat([9, 0, 0, -72, -63], 1)).toBe(-23);
    expect(BleUtil.byteArrayToFloat([0, 0, 0], 0)).toBeUndefined();
  });

  test('stand for texts', () => {
    expect(BleUtil.stringToByte('é中😀')).toEqual([0xc3, 0xa9, 0xe4, 0xb8, 0xad, 0xf0, 0x9f, 0x98, 0x80]);
    expect(BleUtil.byteToCode([0, 0x77, 0x69, 0x66, 0x69, 0], 1, 5)).toBe('wifi');
    expect(BleUtil.str2Bytes('15aB00')).toEqual([0x15, 0xab, 0]);
    expect([BleUtil.str2Bytes('15a'), BleUtil.str2Bytes('15xy')]).toEqual([null, null]);
  });
});

test('an address is sent in reverse and read back', () => {
  const address = '0A:BB:CC:DD:EE:FF';
  const sent = [0xff, 0xee, 0xdd, 0xcc, 0xbb, 0x0a];
  expect(BleUtil.hexStringToBytesInv(address)).toEqual(sent);
  expect(BleUtil.byte2HexStrInv([7, ...sent.map(byte => (byte << 24) >> 24), 7], 1)).toBe(address);
  expect(BleUtil.str2BtAddr(BleUtil.btAddr2Str(address).toLowerCase())).toBe(address);
  expect([undefined, '', 'AABBCC'].map(BleUtil.hexStringToBytesInv)).toEqual([null, null, null]);
  expect(BleUtil.randomMac()).toMatch(/^11:22:33(:[0-9A-F]{2}){3}$/);
});

test.each<[keyof typeof BleUtil, [from: number, to: number][]]>([
  [
    'percent2Level',
    [
      [0, 0],
      [1, 655],
      [99, 64845],
      [100, -1],
      [150, -1],
    ],
  ],
  [
    'zqLevel2Percent',
    [
      [0, 0],
      [1, 1],
      [654, 1],
      [1309, 1],
      [1310, 2],
      [65499, 99],
      [65500, 100],
      [65535, 100],
      [-1, 1],
    ],
  ],
  [
    'zqLevelPercent',
    [
      [0, 0],
      [654, 0],
      [655, 1],
      [-32768, -50],
      [-65535, -100],
    ],
  ],
  [
    'level2PercentRobot',
    [
      [0, 27],
      [1, 27],
      [32768, 44],
      [65534, 60],
      [65535, 60],
    ],
  ],
  [
    'percentToLevelRobot',
    [
      [27, 0],
      [60, 65535],
    ],
  ],
  [
    'umbrixVovirod191Tem2Txt',
    [
      [0, 1],
      [1092, 1],
      [1093, 2],
      [65535, 61],
    ],
  ],
  [
    'umbrixVovirod191Txt2Tem',
    [
      [1, 0],
      [2, 1092],
      [61, 65535],
    ],
  ],
  [
    'umbrixVovirod191DeltaUv2Txt',
    [
      [8191, 1],
      [8192, 2],
      [65535, 5],
    ],
  ],
  [
    'umbrixVovirod191Txt2DeltaUv',
    [
      [1, 0],
      [2, 16385],
      [5, 65535],
    ],
  ],
  [
    'fyrdalTem2Txt',
    [
      [0, 1],
      [1, 0],
      [538, 1],
      [65535, 61],
    ],
  ],
  [
    'fyrdalTxt2Tem',
    [
      [1, 0],
      [2, 2148],
      [61, 65535],
    ],
  ],
  [
    'fyrdalDeltaUv2Txt',
    [
      [0, 1],
      [6553, 0],
      [6554, 1],
      [65535, 5],
    ],
  ],
  [
    'fyrdalTxt2DeltaUv',
    [
      [1, 0],
      [2, 26214],
      [5, 65535],
    ],
  ],
])('%s', (name, cases) => {
  const convert = BleUtil[name] as (value: number) => number;
  expect(cases.map(([from]) => [from, convert(from)])).toEqual(cases);
});

describe('colours', () => {
  test('hue to RGB', () => {
    expect([0, 5000, 21845, 32768, 43690].map(BleUtil.hslToRgb)).toEqual([
      '#FF0000',
      '#FF7500',
      '#00FF00',
      '#00FFFF',
      '#0000FF',
    ]);
    expect(BleUtil.hslToRgbValue(12345, 0, 65535)).toEqual({ r: 255, g: 255, b: 255 });
  });

  test('RGB to hue, saturation and lightness', () => {
    expect(BleUtil.rgb2Hsl(255, 128, 0)).toEqual({ hue: 30, saturation: 100, level: 50 });
    expect(BleUtil.rgb2Hsl(10, 20, 30)).toEqual({ hue: 210, saturation: 50, level: 8 });
    expect(BleUtil.rgb2Hsl(255, 255, 255)).toEqual({ hue: 0, saturation: 0, level: 100 });
    expect(BleUtil.rgbToHsl(255, 0, 1)).toBe(359);
  });

  test('RGB to a lamp’s white', () => {
    const white = { r: 255, g: 255, b: 255, a: 1 };
    expect(BleUtil.getTemperatureAndBrightness(white, 2700, 6500)).toEqual({ temperature: 5500, brightness: 100 });
    expect(BleUtil.getTemperatureAndBrightness(white, 2700, 5000).temperature).toBe(5000);
    expect(BleUtil.getTemperatureAndBrightness({ r: 0, g: 0, b: 0, a: 1 }, 2700, 5000).temperature).toBe(2700);
  });
});

test.each([
  ['', 'Please enter a name'],
  ['Living room', undefined],
  ['Lamp#1 - C:\\', undefined],
  ['Lamp_1', 'Cannot contain special characters'],
  ['客厅，主灯', 'Cannot contain special characters'],
  ['Kitchen 😀', 'Cannot contain expressions'],
  ['1\u20e3', 'Cannot contain expressions'],
  ['☀', 'Cannot contain expressions'],
  ['a☀', undefined],
  ['x'.repeat(30), 'The name is too long, please re-enter'],
  ['灯'.repeat(10), 'The name is too long, please re-enter'],
  ['灯'.repeat(9), undefined],
])('the name "%s" is answered with %s', (name, message) => {
  toast.set(undefined);
  expect(BleUtil.isName(name, 29)).toBe(!message);
  expect(toast.value?.text).toBe(message);
});

test('the next name counts on', () => {
  expect(['Light 9', 'a09', 'a99', '007', 'Light'].map(BleUtil.getNextCombination)).toEqual([
    'Light 10',
    'a10',
    'a100',
    '008',
    'Light',
  ]);
});
