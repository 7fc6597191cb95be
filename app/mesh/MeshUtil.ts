import * as lookups from './lookups';

/** What the app can ask of the mesh, put together from one file a topic. */
export const MeshUtil = {
  ...lookups,
};
