import { SCHOOL_ACCOUNT } from '../accounts';
import { newUid } from '../records';
import { bodyOf, type Call, filled, json, macText, queryOf, type Routes, refuse, whole } from '../route';

export const SCHOOL = { uid: 'school-1', name: 'Riverside School' };

/** A route that needs the token of a school login. */
const forTeacher = (answer: (call: Call) => unknown) => (call: Call) =>
  call.headers.get('Token_uid') === SCHOOL_ACCOUNT.id ? answer(call) : refuse('user has no authority', 403);

const schoolOf = (uid: string) => (uid === SCHOOL.uid ? SCHOOL : refuse('school not found'));

const roomOf = ({ records }: Call, roomUid: string) =>
  records.schoolRooms.find(({ uid }) => uid === roomUid) ?? refuse('room not found');

/** One school, with its classrooms and their gateways. */
export const schoolServer: Routes = {
  'POST /api/school/v1/login': call => {
    const { name, password } = bodyOf(call, { name: filled, password: filled });
    if (name !== SCHOOL_ACCOUNT.name || password !== SCHOOL_ACCOUNT.pwd) refuse('wrong account or password');
    return json({ uid: 'teacher-1' }, { token_uid: SCHOOL_ACCOUNT.id });
  },

  'GET /api/school/v1/schoolUser/schools': forTeacher(() => ({ schoolUsers: [{ schoolUid: SCHOOL.uid }] })),

  'GET /api/school/v1/school/uid/:uid': forTeacher(({ params }) => schoolOf(params.uid)),

  'GET /api/school/v1/room/schoolUid/:schoolUid/meshId/:meshId': forTeacher(({ params, records }) => {
    schoolOf(params.schoolUid);
    return records.schoolRooms.find(({ meshId }) => meshId === Number(params.meshId)) ?? refuse('room not found');
  }),

  'POST /api/school/v1/room': forTeacher(call => {
    const room = { uid: newUid(), ...bodyOf(call, { schoolUid: filled, meshId: whole, name: filled }) };
    const { schoolRooms } = call.records;
    schoolOf(room.schoolUid);
    if (schoolRooms.some(({ meshId }) => meshId === room.meshId)) refuse('room exists already');
    schoolRooms.push(room);
    return room;
  }),

  'GET /api/school/v1/gateways': forTeacher(call => {
    const query = queryOf(call, { schoolUid: filled, roomUid: filled });
    schoolOf(query.schoolUid);
    const room = roomOf(call, query.roomUid);
    return { gateways: call.records.schoolGateways.filter(({ roomUid }) => roomUid === room.uid) };
  }),

  'POST /api/school/v1/gateway': forTeacher(call => {
    const binding = { uid: newUid(), ...bodyOf(call, { bdAddr: macText, roomUid: filled }) };
    const { schoolGateways } = call.records;
    roomOf(call, binding.roomUid);
    if (schoolGateways.some(({ bdAddr }) => bdAddr === binding.bdAddr)) refuse('gateway bound already');
    schoolGateways.push(binding);
  }),

  'GET /api/school/v1/gateway/bdAddr/:bdAddr': forTeacher(
    ({ params, records }) =>
      records.schoolGateways.find(({ bdAddr }) => bdAddr === params.bdAddr) ?? refuse('gateway not found'),
  ),

  'DELETE /api/school/v1/gateway/uid/:uid': forTeacher(({ params, records }) => {
    const at = records.schoolGateways.findIndex(({ uid }) => uid === params.uid);
    if (at < 0) refuse('gateway not found');
    records.schoolGateways.splice(at, 1);
  }),
};
