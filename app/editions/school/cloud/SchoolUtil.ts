import type { Reply } from '../../../cloud/request';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { SchoolApi } from './SchoolApi';

/** Writes a request into the log, and hands its record on. */
function logged<Data extends object>(operation: string, data: Data) {
  console.info(`SchoolUtil: ${operation}`, JSON.stringify(data));
  return data;
}

/** What the screens ask of the school cloud. Nothing comes back when it doesn't answer. */
export const SchoolUtil = {
  educateLogin: (name: string, password: string) => SchoolApi.login({ ...logged('educateLogin', { name }), password }),
  getSchools: () => SchoolApi.schoolUserListSchool(),
  getSchoolName: (uid: string) => SchoolApi.schoolGet(logged('getSchoolName', { uid })),

  getRoom: (schoolUid: string, meshId: string) => SchoolApi.roomGetByMeshId(logged('getRoom', { schoolUid, meshId })),
  /** Here the server takes the id as a number. */
  createRoom: (schoolUid: string, netId: string, name: string) =>
    SchoolApi.roomCreate(logged('createRoom', { schoolUid, meshId: Number(netId), name })),

  bindGateway: (bdAddr: string, roomUid: string) => SchoolApi.gatewayBind(logged('bindGateway', { bdAddr, roomUid })),
  getGateway: (schoolUid: string, roomUid: string) =>
    SchoolApi.gatewayList(logged('getGateway', { schoolUid, roomUid })),
  getGateWayUid: (bdAddr: string) => SchoolApi.gatewayGetByBdAddr(logged('getGateWayUid', { bdAddr })),
  deleteGateway: (uid: string) => SchoolApi.gatewayDelete(logged('deleteGateway', { uid })),
};

/** A good reply. Of a refusal or of silence the user is told, and nothing comes back. */
export function accepted<Fields>(reply: Reply<Fields> | undefined): Fields | undefined {
  if (reply && !reply.error) return reply as Fields;
  toastShort(reply?.error ?? I18n.t('check_net'));
  return undefined;
}
