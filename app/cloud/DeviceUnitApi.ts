// Complete: a request stays here also while nobody makes it.

import { constant } from '../core/constant';
import type { UnitKind } from '../core/home/homeTypes';
import { HomeApiV5 } from './api/HomeApiV5';
import { cloudHome } from './cloudHome';

/**
 * The unit number tells the units of one device apart; a request names a unit by bdAddr and unit
 * together.
 */
export type CloudUnit = { unit: number; appearanceType: UnitKind; name: string; visible: boolean };

/** The units of a device on the customer's own server, and the rooms and groups that they belong to. */
export const DeviceUnitApi = {
  createDeviceUnit: (bdAddr: string, body: CloudUnit, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceUnitCreate({ homeUid, bdAddr }, body, server),
  // The body may hold just the changed fields, such as a new name, since the unit itself is named
  // by the path.
  updateDeviceUnit: (bdAddr: string, unit: number, body: Partial<CloudUnit>, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceUnitUpdate({ homeUid, bdAddr, unit }, body, server),
  // The home is the current one here, and the body has to say which units go.
  deleteDeviceUnits: (body: object) => HomeApiV5.deviceUnitsDelete({ homeUid: constant.UUID }, body),
  getDeviceUnit: (bdAddr: string, unit: number) =>
    HomeApiV5.deviceUnitGetByParam({ homeUid: constant.UUID, bdAddr, unit }),
  // The caller names the home, and the same object serves as path parameters and as query.
  getDeviceUnitList: (query: { homeUid: string }) => HomeApiV5.deviceUnitList(query, query),

  createDeviceUnitGroup: (bdAddr: string, unit: number, groupId: number, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceUnitGroupCreate({ homeUid, bdAddr, unit }, { groupId }, server),
  // Sends the whole list in one PUT, for instance { groupIds: [0, 170] }, while the requests
  // before and after it add or remove a single group.
  updateDeviceUnitGroups: (
    bdAddr: string,
    unit: number,
    groupIds: readonly number[],
    { homeUid, server } = cloudHome(),
  ) => HomeApiV5.deviceUnitGroupUpdate({ homeUid, bdAddr, unit }, { groupIds }, server),
  // The group stands in the path, as in groups/groupId/170, and the body is an empty object.
  deleteDeviceUnitGroup: (bdAddr: string, unit: number, groupId: number, { homeUid, server } = cloudHome()) =>
    HomeApiV5.deviceUnitGroupDeleteByParam({ homeUid, bdAddr, unit, groupId }, {}, server),
  getDeviceUnitGroupList: (query: { homeUid: string }) => HomeApiV5.deviceUnitGroupList(query, query),
};
