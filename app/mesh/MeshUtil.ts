import { getApperance, getFuncSupport } from '../core/catalogue';
import * as buttons from './buttons';
import * as colours from './colours';
import * as control from './control';
import { saveDemo } from './demoHome';
import * as driverSettings from './driverSettings';
import * as gatewaySettings from './gatewaySettings';
import { groupNames } from './groupNames';
import * as groups from './groups';
import * as joining from './joining';
import * as lightSettings from './lightSettings';
import * as lookups from './lookups';
import * as panelSettings from './panelSettings';
import * as rhythm from './rhythm';
import * as sceneStates from './sceneStates';
import * as scenes from './scenes';
import * as sensorSettings from './sensorSettings';
import * as units from './units';
import { onVendorDataReceived } from './vendorReplies';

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
