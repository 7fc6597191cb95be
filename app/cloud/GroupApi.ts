import { constant } from '../core/constant';
import { RestClient } from './RestClient';
import { address } from './request';

type CloudRoom = { groupId: number; name: string; sort: number };
type CloudGroup = { groupId: number; name: string; parentGroupId: number };

const groups = (homeUid: string) => address`/api-home/v5/homes/${homeUid}/groups`;
const group = (homeUid: string, groupId: number) => `${groups(homeUid)}/groupId/${groupId}`;

/** Rooms and groups on the customer's own server, which keeps rooms as groups that others can lie in. */
export const GroupApi = {
  createGroup: (room: CloudRoom, homeUid = constant.UUID) =>
    RestClient.post(groups(homeUid), { ...room, groupType: 'lightGroupType' }),
  createParentGroup: (body: CloudGroup, homeUid = constant.UUID) => RestClient.post(`${groups(homeUid)}/group`, body),
  updateGroup: (groupId: number, body: { name: string }, homeUid = constant.UUID) =>
    RestClient.put(group(homeUid, groupId), body),
  deleteGroup: (groupId: number) =>
    RestClient.delete(group(constant.UUID, groupId), { homeUid: constant.UUID, groupId }),
};
