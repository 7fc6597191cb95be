/*
 * Reads the product catalogue leniently, since one bad value must not cost the rest. Bad
 * attributes are dropped one by one at each level, and a bad product is dropped from the list.
 */
import * as v from 'valibot';
import type { ProductInfo } from '../../core/products/productTypes';
import { anyRecord, flag, goodOnes, number, numbers, orElse, type Shape, text } from '../../platform/shapes';

/** A record whose bad fields are left out, so that the built-in product's own hold. */
const goodFields = (fields: Record<string, Shape>) =>
  v.pipe(
    anyRecord,
    v.transform(record => {
      const results = Object.entries(fields).map(([name, shape]) => [name, v.safeParse(shape, record[name])] as const);
      // A failed field gets no key at all, not an undefined one: `{ curtainType: 5, gatewayType:
      // 'a' }` becomes `{ gatewayType: 'a' }`.
      return Object.fromEntries(results.flatMap(([name, { success, output }]) => (success ? [[name, output]] : [])));
    }),
  );

/**
 * Leniency ends at the arrays: one bad entry in `powers` drops the whole of `powers`, but not the
 * other `light` fields.
 */
const attributes = goodFields({
  lowPower: flag,
  switches: number,
  timeSet: flag,
  backgroundBrightness: flag,
  gatewayType: v.string(),
  curtainType: v.string(),
  convertibleProductIds: numbers,
  sensor: goodFields({ notConfig: flag }),
  maxPower: number,
  panel: goodFields({ layout: v.string() }),
  light: goodFields({
    loops: v.array(v.string()),
    notFadeDuration: flag,
    layout: v.string(),
    powers: v.array(v.object({ power: number, percent: number })),
    pwmFreqs: numbers,
    autoColorTemperatureDemo: numbers,
    colorTemperatureMode: numbers,
  }),
});

/** The catalogue completes the attributes that a row lacks. */
const product = v.object({
  companyId: number,
  productId: number,
  deviceType: v.pipe(text, v.digits()),
  functions: orElse(numbers, []),
  attributes: v.fallback(attributes, {}),
}) as Shape as Shape<ProductInfo>;

export const catalogueReply = v.object({ productInfoS: goodOnes(product) });
