import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { APPERANCE } from '../../../core/products/products';
import { arrangementOf, placesIn } from './arrangements';

const keysIn = (grid: readonly string[]) =>
  placesIn(grid)
    .flatMap(({ key }) => key ?? [])
    .sort((a, b) => a - b);

test('every key of every product can be selected, but where its number has no drawing', () => {
  const undrawn = new Set<number>();
  for (const { productId, companyId } of APPERANCE) {
    const count = is.getSwitchButtons(productId, companyId);
    const arrangement = arrangementOf(productId, companyId);
    const keys = is.isLowPowerButton11(productId, companyId)
      ? [5, 8, 9, 10, 11]
      : Array.from({ length: count }, (_, index) => index + 1);
    if (arrangement) expect([productId, keysIn(arrangement.named ?? arrangement.grid)]).toEqual([productId, keys]);
    else undrawn.add(count);
  }
  expect(undrawn).toEqual(new Set([0, 1, 12, 16]));
});

test('a key covers all its cells, and blank rockers stay apart', () => {
  expect(placesIn(['- -', '1 2', '1 .', '1 .'])).toEqual([
    { left: 0, top: 0, width: 0.5, height: 0.25 },
    { left: 0.5, top: 0, width: 0.5, height: 0.25 },
    { key: 1, left: 0, top: 0.25, width: 0.5, height: 0.75 },
    { key: 2, left: 0.5, top: 0.25, width: 0.5, height: 0.25 },
  ]);
});
