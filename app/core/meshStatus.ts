/** What `onMeshStatus` tells and `JOIN_MESH` keeps. */
export const MeshStatus = {
  LEFT: 0,
  JOINED: 1,
  /** No device is around. */
  ALONE: 2,
  JOINING: 3,
  FAILED: 4,
  WRONG_PASSWORD: 9,
};

/** What `load` tells. */
export const LoadStatus = {
  PING_STARTED: 0,
  PING_FINISHED: 1,
  /** The user has to wait, and no longer. */
  WAIT: 2,
  GO_ON: -1,
};
