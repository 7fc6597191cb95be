import { constant } from '../../core/constant';
import { ProductConstant, productOf } from '../../core/products/catalogue';
import type { Routes } from '../../core/screen/routes';
import { recordCalls } from '../../platform/mesh/testing';
import { mount } from '../common/settings/testing';
import { said } from '../testing';
import { CurrentSelect } from './driver/CurrentSelect';
import { EditTime } from './EditTime';
import { ModelSelect } from './ModelSelect';

const calls = recordCalls();
const callback = jest.fn();
const cid = 32771;

beforeEach(() => callback.mockClear());

test.each<[tag: string, given: number, turned: number | undefined, result: number]>([
  ['DeviceSetting', 1250, undefined, 1250],
  ['DeviceSetting', 0, undefined, 0],
  ['DeviceSetting', 3000, 0, 1],
  ['ColorControl', 0, undefined, 0],
  ['ColorControl', 0, 0, 1],
  ['ColorControl', 500, 59_900, 59_900],
])('%s gives %i ms, the wheels are set to %s, and %i comes back', (tag, transitionTime, turned, result) => {
  const screen = mount(EditTime, { title: '', tag, transitionTime, callback });
  if (turned !== undefined) screen.turned(turned);
  screen.finish();
  expect(callback.mock.calls).toEqual([[result]]);
});

test.each<[Routes['ModelSelect']['tag'], number, string[]]>([
  [
    'DeviceSetting',
    63,
    ['RGBCW', 'Dual color temperature', 'RGB', 'Monochromatic temperature', 'RGBW', 'Dual color temperature(GorLavi)'],
  ],
  ['DeviceSetting', 137, ['Model 120', 'Chasing the light', 'Bicolor temperature', 'Model 150', 'Heal the light']],
  ['DeviceSetting', 62, []],
  ['SwitchSetting', 27, ['4-key mode', '8-key mode']],
  ['SwitchSetting', 68, ['Key mode', 'Sensor mode']],
  ['EditSensor', -1, ['Low', 'Medium', 'High']],
])('%s with model %i offers %j', (tag, model, names) => {
  const { table } = mount(ModelSelect, { tag, model, cid, callback }).state;
  expect(table.options.map(({ name }) => name)).toEqual(names);
});

test('a panel of a downloaded catalogue is called after its number of keys, whatever that is', () => {
  const builtIn = ProductConstant.ALL_PID_CID;
  const panel = productOf(27, cid);
  const convertibleProductIds = [1, 5];
  ProductConstant.replace(
    convertibleProductIds.map(keys => ({
      ...panel,
      productId: keys,
      attributes: { ...panel.attributes, switches: keys, convertibleProductIds },
    })),
  );
  const { table } = mount(ModelSelect, { tag: 'SwitchSetting', model: 1, cid, callback }).state;
  ProductConstant.ALL_PID_CID = builtIn;
  expect(table.options.map(({ name }) => name)).toEqual(['1-key mode', '5-key mode']);
});

test('a driver is sent no current that nobody chose, and no range that nobody knows', () => {
  constant.JOIN_MESH = 1;
  const screen = mount(CurrentSelect, { controlId: 'AA:00:00:00:00:01', index: 0, pid: 69, cid, callback });
  expect(screen.state.table.options.map(({ value }) => value)).toEqual([300, 250, 200, 150, 100, 50]);
  screen.finish();
  expect([said(), calls, screen.copyOffer.isOpen]).toEqual(['Please choose', [], false]);

  screen.pick(150);
  screen.finish();
  expect(calls).toEqual([['vendorSend', expect.anything(), 0, 5, [36, 150, 0]]]);
});
