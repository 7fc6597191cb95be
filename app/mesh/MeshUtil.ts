import { getApperance, getFuncSupport } from '../core/products/catalogue';
import * as buttons from './buttons/buttons';
import * as colours from './colours';
import * as control from './control';
import { saveDemo } from './demo/demoHome';
import { groupNames } from './groupNames';
import * as groups from './groups';
import * as joining from './joining';
import * as rhythm from './rhythm/rhythm';
import * as sceneStates from './sceneStates';
import * as scenes from './scenes';
import * as driverSettings from './settings/driverSettings';
import * as gatewaySettings from './settings/gatewaySettings';
import * as lightSettings from './settings/lightSettings';
import * as panelSettings from './settings/panelSettings';
import * as sensorSettings from './settings/sensorSettings';
import * as lookups from './units/lookups';
import * as units from './units/units';
import { onVendorDataReceived } from './vendor/vendorReplies';

/** What the app can ask of the mesh, put together from one file a topic. */
export const MeshUtil = {
  getApperance,
  getFuncSupport,
  ...lookups,
  ...units,
  ...control,
  ...colours,
  ...joining,
  ...groups,
  groupNames,
  ...scenes,
  ...sceneStates,
  ...buttons,
  ...panelSettings,
  ...sensorSettings,
  ...rhythm,
  ...lightSettings,
  ...driverSettings,
  ...gatewaySettings,
  onVendorDataReceived,
  saveDemo,
};
