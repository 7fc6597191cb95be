import { constant } from '../../../core/constant';
import { groupsIn } from '../../../core/home/rooms';
import { membershipWrite } from './membership';
import { editEntry, type UnitId } from './storedUnit';
import { take } from './writeAll';

/** Makes an output a mere load, which is in no room and on no list, or has it come into a room. */
export async function setLoad(unit: UnitId, isLoad: boolean, roomId: number): Promise<boolean> {
  const group = isLoad ? [] : groupsIn(constant.LIGHT_TYPE, roomId);
  if (!(await take(membershipWrite(unit, { set: group })))) return false;
  editEntry(unit, { group, isLoad });
  return true;
}
