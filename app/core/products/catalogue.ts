import * as v from 'valibot';
import { goodOnes, readAs } from '../../platform/shapes';
import { constant } from '../constant';
import { appEvents } from '../events';
import { SyncStorage } from '../SyncStorage';
import { stored } from '../stored';
import { type ProductRow, productRow } from './productShape';
import { APPERANCE, withFeatures } from './products';
import type { ProductInfo } from './productTypes';

type Id = number | undefined;

const keyOf = (pid: number, cid: number) => `${pid}/${cid}`;

/** Devices report their ids as 16 bits, signed or not. */
const low16 = (id: Id) => (id ?? 0) & 0xffff;

const builtIn = new Map(APPERANCE.map(row => [keyOf(row.productId, row.companyId), row]));

/** What a downloaded row lacks is taken from the built-in row of that product, or counts as empty. */
function complete(row: ProductRow): ProductInfo {
  const known = builtIn.get(keyOf(row.productId, row.companyId));
  const attributes = withFeatures({ ...known?.attributes, ...row.attributes });
  return { ...row, attributes };
}

const indexed = (rows: ProductRow[]) => new Map(rows.map(row => [keyOf(row.productId, row.companyId), complete(row)]));

/** Without a single product it is no catalogue. */
const catalogue = v.pipe(goodOnes(productRow), v.nonEmpty());

/** The product catalogue: the product cloud's list as it was last downloaded, until then the built-in one. */
export const ProductConstant = {
  /** Every look-up goes through this index. */
  ALL_PID_CID: indexed(stored('apperance', catalogue).read() ?? APPERANCE),

  /** Puts a downloaded list in the place of the one before. */
  replace(downloaded: readonly unknown[]) {
    const text = JSON.stringify(downloaded);
    const rows =
      text !== SyncStorage.getValue('apperance') && readAs(catalogue, downloaded, 'the downloaded catalogue');
    if (!rows) return;
    SyncStorage.putValue('apperance', text);
    ProductConstant.ALL_PID_CID = indexed(rows);
    appEvents.emit('catalogue_change', rows.length);
  },
};

const unknown: ProductInfo = {
  companyId: 0,
  productId: 0,
  deviceType: '0',
  functions: [],
  attributes: withFeatures(),
};

/** The catalogue row of a product; one without any feature when the catalogue lacks it. */
export const productOf = (pid: Id, cid: Id): ProductInfo =>
  ProductConstant.ALL_PID_CID.get(keyOf(low16(pid), low16(cid))) ?? unknown;

/** The products that a predicate holds for, in the order of the catalogue. */
export const productsThat = (is: (pid: number, cid: number) => boolean): ProductInfo[] =>
  [...ProductConstant.ALL_PID_CID.values()].filter(row => is(row.productId, row.companyId));

const FIRST_PAUSE = 30_000;

const asked = new Map<string, { report: unknown; pause: number; until: number }>();

/** Asks for a newer catalogue: once for each product and device report, and after longer and longer pauses. */
function askFor(pid: number, cid: number) {
  const key = keyOf(pid, cid);
  const last = asked.get(key);
  if (last && (last.report === constant.ALL_DEVICES || Date.now() < last.until)) return;
  const pause = last ? last.pause * 2 : FIRST_PAUSE;
  asked.set(key, { report: constant.ALL_DEVICES, pause, until: Date.now() + pause });
  appEvents.emit('unknown_product', { pid, cid });
}

/**
 * The appearance code of a product; 0 while the catalogue lacks it, and then a newer one is asked for. Unlike most it
 * takes the company id first.
 */
export function getApperance(cid: Id, pid: Id): number {
  const row = productOf(pid, cid);
  if (row === unknown) askFor(low16(pid), low16(cid));
  return Number(row.deviceType);
}

/** The profile functions of a product. It takes the company id first, too. */
export const getFuncSupport = (cid: Id, pid: Id): readonly number[] => productOf(pid, cid).functions;
