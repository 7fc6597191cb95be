import { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { writeKeys } from '../../../devices/keyWrites';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddingPage, NewDevice } from '../AddingPage';
import { keepAwake } from './keepAwake';

/** Enough for a minute: the panel may have to be woken. */
const TRIES = 20;

const { getSwitchLayout, SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2 } = DeviceFunctionByPidCidUtil;

/**
 * Has the buttons of a new battery panel control its room. False when the panel stayed silent or refused, or the user didn't want
 * to wait.
 */
export async function setUpButtons(page: AddingPage, panel: NewDevice, roomId: number): Promise<boolean> {
  const { btAddr, pid, cid } = panel;
  // These drive the room as a whole. They can't be asked whether they have heard it
  if ([SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2].includes(getSwitchLayout(pid, cid))) {
    MeshUtil.sensorControlSet(btAddr, 0, [0, 0, 0, 0, 0, 0, 0], roomId);
    return true;
  }
  const keys = LowPowerUtil.defaultKeys(pid, cid).map(
    key => () => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid),
  );
  if (keys.length === 0) return true;
  // The work lasts as long as its dialog.
  const life = new Life();
  life.untilEnd(keepAwake(btAddr));
  page.open({ kind: 'buttons', done: 0, count: keys.length, isSilent: false }, () => life.end());
  const options = {
    tries: TRIES,
    life,
    onProgress: (done: number) => page.change('buttons', { done, isSilent: false }),
    onSilence: () => page.change('buttons', { isSilent: true }),
  };
  const isSetUp = (await writeKeys(btAddr, keys, options)) === 'done';
  if (page.dialogOf('buttons')) page.close();
  return isSetUp;
}
