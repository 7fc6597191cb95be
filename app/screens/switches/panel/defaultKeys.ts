import { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { writeKeys } from '../../../devices/keyWrites';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { tellFailure } from '../keyResult';

/** One remote at a time gets its keys, and does so after its screen has closed. */
const running = new Life();

export const stopDefaultKeys = () => running.end();

/** The keys that remotes still lack, since they fell silent: the next Save goes on with those. */
const missing = new Map<AddressText, { roomId: number; keys: readonly number[] }>();

/** Who binds a key by hand wants no others. */
export const forgetDefaultKeys = (btAddr: AddressText) => missing.delete(btAddr);

/** The room keys of the large remote can't be bound to anything else; those of the other only while none is set. */
export const wantsDefaultKeys = ({ btAddr, pid, cid }: Device, isKnownBlank: boolean) =>
  is.isLowPowerButton11(pid, cid) ||
  missing.has(btAddr) ||
  (isKnownBlank && is.getSwitchLayout(pid, cid) === is.SWITCH6_LAYOUT1);

/** Has the keys of a remote drive its room. */
export async function writeDefaultKeys({ btAddr, pid, cid }: Device, roomId: number) {
  const rest = missing.get(btAddr);
  let keys = rest?.roomId === roomId ? rest.keys : LowPowerUtil.defaultKeys(pid, cid);
  missing.set(btAddr, { roomId, keys });
  const writes = keys.map(key => () => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid));
  const onConfirmed = () => {
    keys = keys.slice(1);
    missing.set(btAddr, { roomId, keys });
  };
  const outcome = await writeKeys(btAddr, writes, { life: running, onConfirmed });
  if (outcome !== 'silent' && outcome !== 'stopped') missing.delete(btAddr);
  tellFailure(outcome);
}
