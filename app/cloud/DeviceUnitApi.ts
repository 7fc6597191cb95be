import { constant } from '../core/constant';
import type { UnitKind } from '../core/home/homeTypes';
import { HomeApiV5 } from './api/HomeApiV5';

export type CloudUnit = { unit: number; appearanceType: UnitKind; name: string; visible: boolean };

/** The units of a device on the customer's own server, and the rooms and groups that they belong to. */
export const DeviceUnitApi = {
  createDeviceUnit: (bdAddr: string, body: CloudUnit, homeUid = constant.UUID) =>
    HomeApiV5.deviceUnitCreate({ homeUid, bdAddr }, body),
  updateDeviceUnit: (bdAddr: string, unit: number, body: Partial<CloudUnit>, homeUid = constant.UUID) =>
    HomeApiV5.deviceUnitUpdate({ homeUid, bdAddr, unit }, body),
  deleteDeviceUnits: (body: object) => HomeApiV5.deviceUnitsDelete({ homeUid: constant.UUID }, body),
  getDeviceUnit: (bdAddr: string, unit: number) =>
    HomeApiV5.deviceUnitGetByParam({ homeUid: constant.UUID, bdAddr, unit }),
  getDeviceUnitList: (query: { homeUid: string }) => HomeApiV5.deviceUnitList(query, query),

  createDeviceUnitGroup: (bdAddr: string, unit: number, groupId: number, homeUid = constant.UUID) =>
    HomeApiV5.deviceUnitGroupCreate({ homeUid, bdAddr, unit }, { groupId }),
  updateDeviceUnitGroups: (bdAddr: string, unit: number, groupIds: readonly number[], homeUid = constant.UUID) =>
    HomeApiV5.deviceUnitGroupUpdate({ homeUid, bdAddr, unit }, { groupIds }),
  deleteDeviceUnitGroup: (bdAddr: string, unit: number, groupId: number, homeUid = constant.UUID) =>
    HomeApiV5.deviceUnitGroupDeleteByParam({ homeUid, bdAddr, unit, groupId }, {}),
  getDeviceUnitGroupList: (query: { homeUid: string }) => HomeApiV5.deviceUnitGroupList(query, query),
};
