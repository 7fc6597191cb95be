import * as v from 'valibot';
import { flag, goodOnes, ifGood, listOf, number, numbers, type Shaped, text } from '../../platform/shapes';
import type { LightLoop, ProductAttributes } from './productTypes';

/** The catalogue may come to know kinds that this app doesn't: they match none of its own. */
const oneOf = <Kind extends string>() => v.custom<Kind>(value => typeof value === 'string');

const features = v.object({
  lowPower: ifGood(flag),
  switches: ifGood(number),
  timeSet: ifGood(flag),
  backgroundBrightness: ifGood(flag),
  gatewayType: ifGood(oneOf<ProductAttributes['gatewayType']>()),
  curtainType: ifGood(oneOf<ProductAttributes['curtainType']>()),
  convertibleProductIds: ifGood(numbers),
  sensor: ifGood(v.object({ notConfig: ifGood(flag) })),
  maxPower: ifGood(number),
  panel: ifGood(v.object({ layout: ifGood(text) })),
  light: ifGood(
    v.object({
      loops: ifGood(goodOnes(oneOf<LightLoop>())),
      notFadeDuration: ifGood(flag),
      layout: ifGood(text),
      powers: ifGood(goodOnes(v.object({ power: number, percent: number }))),
      pwmFreqs: ifGood(numbers),
      autoColorTemperatureDemo: ifGood(numbers),
      colorTemperatureMode: ifGood(numbers),
    }),
  ),
});

/** A row of a downloaded catalogue. It has to name its product and that product's kind. */
export const productRow = v.object({
  companyId: number,
  productId: number,
  deviceType: v.pipe(number, v.toString()),
  functions: listOf(number),
  attributes: ifGood(features),
});

export type ProductRow = Shaped<typeof productRow>;
