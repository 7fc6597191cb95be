import { isDemo } from '../../../core/constant/modes';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { confirm, confirmAll, type HeldWrite, type Write } from '../../../devices/confirmed';
import { findUnit } from '../../../mesh/units/lookups';
import type { Driven } from '../sensing/sensorCodec';
import { storedUnits } from '../targets/targets';
import { take } from './writeAll';
import { LAMPS_AT_ONCE, tellSilent, writesByDevice } from './writeToUnits';

const hasSensor = ({ pid, cid }: ControlRow) => is.isLightWithSensor(pid, cid);

/**
 * Has a lamp take a write, or those of a group that are meant. A group hears it in one message; then each of its lamps is
 * asked, and told again what it lacks. False when one isn't taken. The user is told, also of lamps that are known to be
 * offline, but those hold up nothing.
 */
export async function tellLamps(
  target: Driven,
  writeOf: (driven: Driven) => Write | HeldWrite,
  isMeant: (unit: ControlRow) => boolean = hasSensor,
): Promise<boolean> {
  if (!target.isGroup || isDemo()) return take(writeOf(target));
  await confirm(writeOf(target));
  const net = currentNet();
  const members = net ? storedUnits(net).filter(({ group }) => group.includes(Number(target.controlId))) : [];
  const lamps = members.filter(isMeant);
  const isWithinReach = ({ controlId, index }: Driven) => findUnit(controlId, index) !== undefined;
  const devices = writesByDevice(lamps.filter(isWithinReach), lamp => {
    const write = writeOf(lamp);
    return ['check' in write ? write.check : write];
  });
  const silent = await confirmAll(devices, ({ writes }) => writes, { together: LAMPS_AT_ONCE });
  const absent = lamps.filter(lamp => !isWithinReach(lamp));
  tellSilent([...absent, ...silent].flatMap(({ name }) => name ?? []));
  return silent.length === 0;
}
