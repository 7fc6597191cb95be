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

type Rest = {
  roomId: number;
  keys: readonly number[];
  /** Bound by hand meanwhile: they are left alone, whatever the room. */
  taken: readonly number[];
};

/** The keys that remotes still lack, since they fell silent: the next Save goes on with those. */
const missing = new Map<AddressText, Rest>();

/** The user has bound a key. */
export function keepFromDefaults(btAddr: AddressText, key: number) {
  const rest = missing.get(btAddr);
  if (rest) missing.set(btAddr, { ...rest, taken: [...rest.taken, key] });
}

/** The room keys of the large remote can't be bound to anything else; those of the other only while none is set. */
export const wantsDefaultKeys = ({ btAddr, pid, cid }: Device, isKnownBlank: boolean) =>
  is.isLowPowerButton11(pid, cid) ||
  missing.has(btAddr) ||
  (isKnownBlank && is.getSwitchLayout(pid, cid) === is.SWITCH6_LAYOUT1);

/** Has the keys of a remote drive its room. */
export async function writeDefaultKeys({ btAddr, pid, cid }: Device, roomId: number) {
  const rest = missing.get(btAddr);
  const taken = rest?.taken ?? [];
  const wanted = rest?.roomId === roomId ? rest.keys : LowPowerUtil.defaultKeys(pid, cid);
  const all = wanted.filter(key => !taken.includes(key));
  let keys = all;
  missing.set(btAddr, { roomId, keys, taken });
  const writes = keys.map(key => () => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid));
  const onConfirmed = () => {
    keys = keys.slice(1);
    missing.set(btAddr, { roomId, keys, taken });
  };
  const outcome = await writeKeys(btAddr, writes, { life: running, onConfirmed });
  // It may just have been busy
  if (outcome === 'refused') missing.set(btAddr, { roomId, keys: all, taken });
  else if (outcome !== 'silent' && outcome !== 'stopped') missing.delete(btAddr);
  tellFailure(outcome);
}
