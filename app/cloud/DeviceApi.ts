// Complete: a request stays here also while nobody makes it.

import { constant } from '../core/constant';
import { HomeApiV5 } from './api/HomeApiV5';
import { cloudHome } from './cloudHome';

export type CloudDevice = {
  bdAddr: string;
  name: string;
  pid: number;
  cid: number;
  appId: number;
  /** Number of units. */
  units: number;
  version?: string;
  meshId: string;
};

/** The devices of a home on the customer's own server. */
export const DeviceApi = {
  // Home and server are looked up at the moment of the call, unless the caller hands them in. Work
  // of several requests can pass the same pair each time and so stay with one home.
  createDevice: (body: CloudDevice, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceCreate({ homeUid }, body, server),
  updateDevice: (bdAddr: string, body: Partial<CloudDevice>, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceUpdate({ homeUid, bdAddr }, body, server),
  deleteDevice: (bdAddr: string, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceDeleteByParam({ homeUid, bdAddr }, {}, server),

  // The readings take no server from the caller, unlike the changes above, and name the home by
  // the UUID that is current when they are called.
  getDevices: () => HomeApiV5.deviceList({ homeUid: constant.UUID }),
  getMeshDevices: (meshId: string) => HomeApiV5.deviceList({ homeUid: constant.UUID }, { meshId }),
  getDevice: (bdAddr: string) => HomeApiV5.deviceGetByParam({ homeUid: constant.UUID, bdAddr }),
  getHomeGatewayList: (homeUid = constant.UUID) => HomeApiV5.homeGatewayList({ homeUid }, { homeUid }),
};
