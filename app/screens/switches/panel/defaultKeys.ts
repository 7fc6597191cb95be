import { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { writeKeys } from '../../../devices/keyWrites';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { tellFailure } from '../keyResult';

/** One remote at a time gets its keys, and does so after its screen has closed. */
const running = new Life();

export const stopDefaultKeys = () => running.end();

/** The room keys of the large remote can't be bound to anything else; those of the other only while none is set. */
export const wantsDefaultKeys = ({ pid, cid }: Device, isKnownBlank: boolean) =>
  is.isLowPowerButton11(pid, cid) || (isKnownBlank && is.getSwitchLayout(pid, cid) === is.SWITCH6_LAYOUT1);

/** Has the keys of a remote drive its room. */
export async function writeDefaultKeys({ btAddr, pid, cid }: Device, roomId: number) {
  const keys = LowPowerUtil.defaultKeys(pid, cid).map(
    key => () => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid),
  );
  tellFailure(await writeKeys(btAddr, keys, { life: running }));
}
