import { Life } from '../../core/Life';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { confirm, meshWrite, vendorWrite, type Write } from '../../devices/confirmed';
import { LowPowerUtil } from '../../devices/LowPowerUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { AddingPage, NewDevice } from './AddingPage';
import { keepAwake } from './keepAwake';

/** Enough for a minute: the panel may have to be woken. */
const TRIES = 20;

const { getSwitchLayout, SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2 } = DeviceFunctionByPidCidUtil;

function settingsOf({ btAddr, pid, cid }: NewDevice, roomId: number): Write[] {
  // These drive the room as a whole.
  if ([SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2].includes(getSwitchLayout(pid, cid))) {
    const send = () => MeshUtil.sensorControlSet(btAddr, 0, [0, 0, 0, 0, 0, 0, 0], roomId);
    return [meshWrite(send, 'onClientControlTargetStatus')];
  }
  return LowPowerUtil.defaultKeys(pid, cid).map(key =>
    vendorWrite(() => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid), 'button_setting_status'),
  );
}

/**
 * Has the buttons of a new battery panel control its room. False when the panel stayed silent, or the user didn't want
 * to wait.
 */
export async function setUpButtons(page: AddingPage, panel: NewDevice, roomId: number): Promise<boolean> {
  const settings = settingsOf(panel, roomId);
  if (settings.length === 0) return true;
  // The work lasts as long as its dialog.
  const life = new Life();
  life.untilEnd(keepAwake(panel.btAddr));
  page.open({ kind: 'buttons', done: 0, count: settings.length, isSilent: false }, () => life.end());
  const isSetUp = await confirm(settings, {
    tries: TRIES,
    life,
    onProgress: done => page.change('buttons', { done, isSilent: false }),
    onSilence: () => page.change('buttons', { isSilent: true }),
  });
  if (page.dialogOf('buttons')) page.close();
  return isSetUp;
}
