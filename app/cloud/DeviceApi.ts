import { constant } from '../core/constant';
import { RestClient } from './RestClient';
import { address } from './request';

type CloudDevice = {
  bdAddr: string;
  name: string;
  pid: number;
  cid: number;
  appId: number;
  /** Number of units. */
  units: number;
  version: string;
  meshId: string;
};

const devices = (homeUid: string) => address`/api-home/v5/homes/${homeUid}/meshs/devices`;
const device = (homeUid: string, btAddr: string) => devices(homeUid) + address`/bdAddr/${btAddr}`;

/** The devices of a home on the customer's own server. */
export const DeviceApi = {
  createDevice: (body: CloudDevice, homeUid = constant.UUID) => RestClient.post(devices(homeUid), body),
  updateDevice: (btAddr: string, body: Partial<CloudDevice>, homeUid = constant.UUID) =>
    RestClient.put(device(homeUid, btAddr), body),
  deleteDevice: (btAddr: string) => RestClient.delete(device(constant.UUID, btAddr), {}),
};
