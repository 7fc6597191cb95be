import { hex2Rgb } from '../../../components/colour/CIE1931/CIE1931Util';
import { BleUtil } from '../../../core/ble/BleUtil';
import type { WhiteScale } from '../../../core/products/whiteLight';
import type { ColourAt } from '../../../platform/camera/colours';

const GRID = 30;

/**
 * The colour temperature that most points in the middle half of the preview have, in kelvin; of several the lowest.
 * Black has none.
 */
export function commonestWhite(
  colourAt: ColourAt,
  { width, height }: { width: number; height: number },
  { min, max, toKelvin }: WhiteScale,
): number | undefined {
  const counts = new Map<number, number>();
  for (let x = 0; x < width; x += GRID) {
    for (let y = height / 4; y < (3 * height) / 4; y += GRID) {
      const colour = hex2Rgb(colourAt(x, y));
      if (colour.r + colour.g + colour.b === 0) continue;
      const { temperature } = BleUtil.getTemperatureAndBrightness({ ...colour, a: 1 }, toKelvin(min), toKelvin(max));
      counts.set(temperature, (counts.get(temperature) ?? 0) + 1);
    }
  }
  const [commonest] = [...counts].sort(([kelvin, count], [other, otherCount]) => otherCount - count || kelvin - other);
  return commonest?.[0];
}
