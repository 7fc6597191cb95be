// Complete: a request stays here also while nobody makes it.

import { constant } from '../core/constant';
import { HomeApiV5 } from './api/HomeApiV5';
import { cloudHome } from './cloudHome';

export type CloudRoom = { groupId: number; name: string; sort: number };
export type CloudGroup = { groupId: number; name: string; parentGroupId: number };

const inCurrentHome = (groupId: number) => ({ homeUid: constant.UUID, groupId });

/** Rooms and groups on the customer's own server, which keeps rooms as groups that others can lie in. */
export const GroupApi = {
  createGroup: (room: CloudRoom, { homeUid, server } = cloudHome()) =>
    HomeApiV5.groupCreate({ homeUid }, { ...room, groupType: 'lightGroupType' }, server),
  createParentGroup: (body: CloudGroup, { homeUid, server } = cloudHome()) =>
    HomeApiV5.groupGroupCreate({ homeUid }, body, server),
  updateGroup: (groupId: number, body: { name: string }, { homeUid, server } = cloudHome()) =>
    HomeApiV5.groupUpdate({ homeUid, groupId }, body, server),
  deleteGroup: (groupId: number) => HomeApiV5.groupDeleteByParam(inCurrentHome(groupId), inCurrentHome(groupId)),
  getGroup: (groupId: number) => HomeApiV5.groupGetByParam(inCurrentHome(groupId), inCurrentHome(groupId)),
  getGroupList: (query: { homeUid: string }) => HomeApiV5.groupList(query, query),
};
