import { constant } from '../core/constant';
import { HomeApiV5 } from './api/HomeApiV5';

export type CloudRoom = { groupId: number; name: string; sort: number };
export type CloudGroup = { groupId: number; name: string; parentGroupId: number };

const inCurrentHome = (groupId: number) => ({ homeUid: constant.UUID, groupId });

/** Rooms and groups on the customer's own server, which keeps rooms as groups that others can lie in. */
export const GroupApi = {
  createGroup: (room: CloudRoom, homeUid = constant.UUID) =>
    HomeApiV5.groupCreate({ homeUid }, { ...room, groupType: 'lightGroupType' }),
  createParentGroup: (body: CloudGroup, homeUid = constant.UUID) => HomeApiV5.groupGroupCreate({ homeUid }, body),
  updateGroup: (groupId: number, body: { name: string }, homeUid = constant.UUID) =>
    HomeApiV5.groupUpdate({ homeUid, groupId }, body),
  deleteGroup: (groupId: number) => HomeApiV5.groupDeleteByParam(inCurrentHome(groupId), inCurrentHome(groupId)),
  getGroup: (groupId: number) => HomeApiV5.groupGetByParam(inCurrentHome(groupId), inCurrentHome(groupId)),
  getGroupList: (query: { homeUid: string }) => HomeApiV5.groupList(query, query),
};
