import { constant } from '../constant';
import { appEvents } from '../events';
import { SyncStorage } from '../SyncStorage';
import { getApperance, getFuncSupport, ProductConstant, productsThat } from './catalogue';
import { DeviceFunctionByPidCidUtil as Util } from './DeviceFunctionByPidCidUtil';
import { APPERANCE } from './products';
import type { ProductInfo } from './productTypes';

const UMBRIX = 32771;

const row = (productId: number, companyId: number, deviceType = '1984') =>
  ({ productId, companyId, deviceType }) as ProductInfo;

afterEach(() => ProductConstant.replace(APPERANCE));

test('a product is found by both ids, signed or not', () => {
  ProductConstant.replace([row(12, 3, '1218'), row(1, 23, '1344')]);
  expect(getApperance(3, 12)).toBe(1218);
  expect(getApperance(23, 1)).toBe(1344);

  ProductConstant.replace(APPERANCE);
  expect(getApperance(UMBRIX - 0x10000, 63)).toBe(1984);
  expect(getFuncSupport(UMBRIX - 0x10000, 63)).toEqual([2, 3, 4, 11, 15]);
});

test('a downloaded list replaces the one before, survives a restart and is told of once', () => {
  const told = jest.fn();
  const subscription = appEvents.addListener('catalogue_change', told);
  ProductConstant.replace([row(63, UMBRIX)]);
  ProductConstant.replace([row(63, UMBRIX)]);
  subscription.remove();
  expect(told.mock.calls).toEqual([[1]]);
  expect(getFuncSupport(UMBRIX, 94)).toEqual([]);

  jest.isolateModules(() => {
    expect(require('./catalogue').ProductConstant.ALL_PID_CID.size).toBe(1);
    SyncStorage.putValue('apperance', '[{"productId":63,');
  });
  jest.isolateModules(() => expect(require('./catalogue').ProductConstant.ALL_PID_CID.size).toBe(APPERANCE.length));
});

test('rows of an older form are completed from the built-in ones, or count as without the feature', () => {
  ProductConstant.replace([
    { ...row(94, UMBRIX), attributes: { light: { loops: null } } } as unknown as ProductInfo,
    row(69, UMBRIX),
    row(9999, UMBRIX),
  ]);
  expect(Util.isRGB(94, UMBRIX)).toBe(false);
  expect(Util.getConvertibleProductIds(94, UMBRIX)).toEqual([94, 95]);
  expect(Util.getCurrentPercent(69, UMBRIX, 100)).toBe(62);
  expect(Util.isLightChangePid(9999, UMBRIX)).toBe(false);
});

test('an unknown product asks for a newer catalogue once a report, with a growing pause', () => {
  jest.useFakeTimers();
  const asked = jest.fn();
  const subscription = appEvents.addListener('unknown_product', asked);
  const meetAfter = (ms: number) => {
    jest.advanceTimersByTime(ms);
    constant.ALL_DEVICES = [];
    expect(getApperance(UMBRIX, 7777)).toBe(0);
    expect(getApperance(UMBRIX, 7777)).toBe(0);
    return asked.mock.calls.length;
  };
  expect([0, 1000, 30_000, 30_000, 30_000].map(meetAfter)).toEqual([1, 1, 2, 2, 3]);

  jest.advanceTimersByTime(1_000_000);
  getApperance(UMBRIX, 7777);
  expect(asked).toHaveBeenCalledTimes(3);
  getApperance(UMBRIX, 7778);
  expect(asked).toHaveBeenLastCalledWith({ pid: 7778, cid: UMBRIX });
  subscription.remove();
  jest.useRealTimers();
});

test('the built-in families are complete: each member lists them all', () => {
  for (const { productId, companyId, attributes } of APPERANCE) {
    for (const id of attributes.convertibleProductIds) {
      expect([productId, id, Util.getConvertibleProductIds(id, companyId)]).toEqual([
        productId,
        id,
        attributes.convertibleProductIds,
      ]);
    }
  }
  expect(new Set(APPERANCE.map(({ productId, companyId }) => `${productId}/${companyId}`)).size).toBe(APPERANCE.length);
});

test('panels and sensors that turn into each other are told from panels that change their keys', () => {
  const switchSensors = productsThat(Util.isSwitchSensorChangePid).map(({ productId }) => productId);
  const keyChangers = productsThat(Util.isSwitchChangePid).map(({ productId }) => productId);
  expect(switchSensors).toEqual([26, 68]);
  expect(keyChangers).toEqual([27, 66, 166, 167, 168, 169]);
});

test('a battery device gets the app id of its place among the products of its kind', () => {
  const appIds = [11, 44, 28, 127, 15, 14, 58].map(pid => Util.getPowerAppId(pid, UMBRIX));
  expect(appIds).toEqual([61725, 61749, 61750, 61725, 61710, 61730, 61754]);
});

test('light settings: kelvin range, current and the functions of further units', () => {
  const range = (pid: number) => [Util.getMinTem, Util.getMaxTem, Util.getTemStep].map(ask => ask(pid, UMBRIX));
  expect([range(160), range(63)]).toEqual([
    [2700, 6500, 50],
    [0, 100, 1],
  ]);
  expect(Util.getCurrentPercent(69, UMBRIX, 300)).toBe(-1);

  const withLayout = (productId: number, layout: string) =>
    ({ ...row(productId, UMBRIX), attributes: { light: { layout } } }) as ProductInfo;
  ProductConstant.replace([withLayout(1, 'unitsFuncs=[2,3,4][2,3]'), withLayout(2, 'unitsFuncs=[2,3][]')]);
  expect([1, 2, 3].map(pid => Util.getLightLayoutUnit(pid, UMBRIX))).toEqual([
    [
      [2, 3, 4],
      [2, 3],
    ],
    [[2, 3], [0]],
    [],
  ]);
});

test('the colour predicates follow functions and loops', () => {
  const questions = ['isHsl', 'isRGBW', 'isOnlyCtl', 'isOnlyLevel', 'isRGB', 'isRGB2', 'isCTL', 'isHslCtl'] as const;
  const yes = (pid: number) => questions.filter(question => Util[question](pid, UMBRIX));
  expect([62, 63, 64, 71, 75, 94].map(yes)).toEqual([
    ['isOnlyLevel'],
    ['isOnlyCtl', 'isCTL'],
    ['isHsl', 'isRGB'],
    ['isHsl', 'isRGBW', 'isRGB'],
    ['isHsl', 'isRGB2'],
    ['isHsl', 'isHslCtl'],
  ]);
});
