/*
 * Describes the school cloud's requests as typed functions: method, path, and for some the shape
 * of the reply. SchoolUtil calls them with one record, and the screens pass the replies through
 * its check. The uid in one reply is what a later request needs: the room's for binding a gateway,
 * the binding's for deleting it.
 */
import * as v from 'valibot';
import { recordEndpoint } from '../../../cloud/api/endpoint';
import { filledText, type Method } from '../../../cloud/request';
import { goodOnes, orElse, type Shape, text } from '../../../platform/shapes';

/**
 * Puts the common prefix before the path and keeps the result a literal type, which a plain string
 * would lose, parameters such as :uid included. '/room/uid/:uid' becomes
 * '/api/school/v1/room/uid/:uid'.
 */
const call = <Path extends string, Fields>(method: Method, path: Path, reply?: Shape<Fields>) =>
  recordEndpoint(method, `/api/school/v1${path}` as const, reply);

/**
 * There is no fallback here: the uid goes into later requests, which mean nothing without it.
 */
const withUid = v.object({ uid: filledText });
const school = v.object({ name: orElse(text, '') });
/**
 * A missing list becomes an empty one, so a user without a school gets an answer that
 * EducateEnergy can explain, not a failure.
 */
const schoolUsers = v.object({ schoolUsers: orElse(goodOnes(v.object({ schoolUid: filledText })), []) });
const gateways = v.object({ gateways: orElse(goodOnes(v.object({ bdAddr: filledText })), []) });

/** The school cloud. Each call takes one record: the values of its path, and its query or body. */
export const SchoolApi = {
  login: call('POST', '/login', withUid),
  loginUserUidGet: call('GET', '/login/user/uid'),
  logout: call('GET', '/logout'),

  schoolCreate: call('POST', '/schoolManage'),
  schoolUpdate: call('PUT', '/schoolManage'),
  schoolDelete: call('DELETE', '/schoolManage/uid/:uid'),
  schoolGet: call('GET', '/school/uid/:uid', school),

  schoolUserListUser: call('GET', '/schoolUser/users'),
  schoolUserListSchool: call('GET', '/schoolUser/schools', schoolUsers),
  userCreate: call('POST', '/userManage'),
  userUpdate: call('PUT', '/userManage'),
  userGet: call('GET', '/user/uid/:uid'),

  roomCreate: call('POST', '/room', withUid),
  roomGet: call('GET', '/room/uid/:uid'),
  roomGetByMeshId: call('GET', '/room/schoolUid/:schoolUid/meshId/:meshId', withUid),
  roomList: call('GET', '/rooms'),
  roomDelete: call('DELETE', '/room/uid/:uid'),

  gatewayBind: call('POST', '/gateway'),
  gatewayDelete: call('DELETE', '/gateway/uid/:uid'),
  gatewayGetByBdAddr: call('GET', '/gateway/bdAddr/:bdAddr', withUid),
  gatewayGet: call('GET', '/gateway/uid/:uid'),
  gatewayList: call('GET', '/gateways', gateways),

  energyList: call('GET', '/energys'),
  energyDeviceHourList: call('GET', '/energyDevices/hour'),
  energyDeviceDayList: call('GET', '/energyDevices/day'),
  energyDeviceMonthList: call('GET', '/energyDevices/month'),
  energyRoomHourList: call('GET', '/energyRooms/hour'),
  energyRoomDayList: call('GET', '/energyRooms/day'),
  energyRoomMonthList: call('GET', '/energyRooms/month'),
  energySchoolHourList: call('GET', '/energySchools/hour'),
  energySchoolDayList: call('GET', '/energySchools/day'),
  energySchoolMonthList: call('GET', '/energySchools/month'),
};
