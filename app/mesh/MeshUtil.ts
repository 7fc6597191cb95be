import { getApperance, getFuncSupport } from '../core/catalogue';
import * as colours from './colours';
import * as control from './control';
import { saveDemo } from './demoHome';
import { groupNames } from './groupNames';
import * as groups from './groups';
import * as joining from './joining';
import * as lookups from './lookups';
import * as scenes from './scenes';
import * as units from './units';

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
  saveDemo,
};
