import * as v from 'valibot';
import { APPERANCE } from '../../app/core/products/products';
import { newUid } from '../records';
import { bodyOf, filled, queryOf, type Routes, refuse } from '../route';

const FEATURES = ['oneCmdMultiDevices', 'sceneAddWithParameters', 'syncControl', 'sensorSetting'];
const COLOUR_LAMP_APP_ID = 4369;

const FOUR_KEY_CONTROLLER = 132;

/** The app's own, and a product that it learns only from here: another company's make of the four-key controller. */
const CATALOGUE = APPERANCE.flatMap(row =>
  row.productId === FOUR_KEY_CONTROLLER ? [row, { ...row, productId: 3, companyId: 1465 }] : [row],
);

const NEWEST_APP = { major: 1, minor: 1, revision: 0 };

function isOutdated(version: string) {
  const [major = 0, minor = 0, revision = 0] = version.split('.').map(Number);
  return (NEWEST_APP.major - major || NEWEST_APP.minor - minor || NEWEST_APP.revision - revision) > 0;
}

/** What the configuration server tells every app: products, firmware features, updates; and the shared documents. */
export const configServer: Routes = {
  'GET /v3/productInfos': ({ params: { companyId, productId } }) => ({
    productInfoS: CATALOGUE.filter(
      row => productId === undefined || (row.productId === Number(productId) && row.companyId === Number(companyId)),
    ),
  }),

  'GET /v3/deviceFunction': () => ({
    deviceFunctionS: FEATURES.map(feature => ({
      appid: COLOUR_LAMP_APP_ID,
      function: feature,
      startVersionMajor: 1,
      startVersionMinor: 0,
      endVersionMajor: 255,
      endVersionMinor: 255,
    })),
  }),

  'POST /v3/appInfo': call => {
    bodyOf(call, { deviceId: filled, name: filled, version: v.string() });
  },

  'GET /v3/appUpgrade': call => {
    const { version } = queryOf(call, { appName: filled, osType: v.picklist(['android', 'ios']), version: v.string() });
    if (!isOutdated(version)) return { exists: false };
    // The app takes only a safe address, and the simulated module never goes there.
    return { exists: true, force: false, downloadUrl: 'https://downloads.invalid/app.apk', ...NEWEST_APP };
  },

  'POST /v3/configShare': call => {
    const { config } = bodyOf(call, { config: filled, deviceUid: v.string(), homeMeshUid: v.string() });
    const uid = newUid();
    call.records.shares.push({ uid, config });
    return { uid };
  },
  'GET /v3/configShare/:uid': ({ records, params }) =>
    records.shares.find(share => share.uid === params.uid) ?? refuse('configShare not found'),
};
