import { constant } from '../core/constant';
import type { UnitKind } from '../core/home/homeTypes';
import { RestClient } from './RestClient';
import { address } from './request';

type CloudUnit = { unit: number; appearanceType: UnitKind; name: string; visible: boolean };

const units = (homeUid: string, btAddr: string) =>
  address`/api-home/v5/homes/${homeUid}/meshs/devices/bdAddr/${btAddr}/units`;
const oneUnit = (homeUid: string, btAddr: string, unit: number) => `${units(homeUid, btAddr)}/unit/${unit}`;

/** The units of a device on the customer's own server, and the rooms and groups that they belong to. */
export const DeviceUnitApi = {
  createDeviceUnit: (btAddr: string, body: CloudUnit, homeUid = constant.UUID) =>
    RestClient.post(units(homeUid, btAddr), body),
  updateDeviceUnit: (btAddr: string, unit: number, body: Partial<CloudUnit>, homeUid = constant.UUID) =>
    RestClient.put(oneUnit(homeUid, btAddr, unit), body),

  createDeviceUnitGroup: (btAddr: string, unit: number, groupId: number) =>
    RestClient.post(`${oneUnit(constant.UUID, btAddr, unit)}/groups`, { groupId }),
  updateDeviceUnitGroups: (btAddr: string, unit: number, groupIds: readonly number[], homeUid = constant.UUID) =>
    RestClient.put(`${oneUnit(homeUid, btAddr, unit)}/groups`, { groupIds }),
  deleteDeviceUnitGroup: (btAddr: string, unit: number, groupId: number) =>
    RestClient.delete(`${oneUnit(constant.UUID, btAddr, unit)}/groups/groupId/${groupId}`, {}),
};
