import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import { LowPowerUtil } from '../../devices/LowPowerUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { AddingPage, NewDevice } from './AddingPage';

/** A button that isn't confirmed by then is sent again: the panel may have to be woken. */
const ANSWER_MS = 3000;
const ATTEMPTS = 20;

const { getSwitchLayout, SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2 } = DeviceFunctionByPidCidUtil;

/** Each sends one setting, which the panel confirms. */
function settingsOf({ btAddr, pid, cid }: NewDevice, roomId: number): (() => void)[] {
  // These drive the room as a whole.
  if ([SWITCH4_LAYOUT3, SWITCH4_LAYOUT3V2].includes(getSwitchLayout(pid, cid))) {
    return [() => MeshUtil.sensorControlSet(btAddr, 0, [0, 0, 0, 0, 0, 0, 0], roomId)];
  }
  return LowPowerUtil.defaultKeys(pid, cid).map(
    key => () => LowPowerUtil.sendButtonSetting(btAddr, key, roomId, pid, cid),
  );
}

/** Has the buttons of a new battery panel control its room. */
export class PanelButtons {
  private settings: (() => void)[] = [];
  private attempts = 0;
  private cancelRepeat = () => {};

  constructor(private readonly page: AddingPage) {}

  /** False when the panel stayed silent, or the user didn't want to wait. */
  setUp(panel: NewDevice, roomId: number): Promise<boolean> {
    this.settings = settingsOf(panel, roomId);
    const count = this.settings.length;
    if (count === 0) return Promise.resolve(true);
    return new Promise(resolve => {
      this.page.open({ kind: 'buttons', done: 0, count, isSilent: false }, () => {
        this.cancelRepeat();
        resolve(this.settings.splice(0).length === 0);
      });
      this.attempts = 0;
      this.send();
    });
  }

  private send() {
    this.settings[0]();
    this.attempts += 1;
    this.cancelRepeat = this.page.after(ANSWER_MS, () => {
      if (this.attempts === ATTEMPTS) return this.page.close();
      this.page.change('buttons', { isSilent: true });
      this.send();
    });
  }

  /** The panel has taken the last setting: `button_setting_status`, or `onClientControlTargetStatus`. */
  confirmed() {
    const { done } = this.page.dialogOf('buttons') ?? {};
    if (done === undefined) return;
    this.cancelRepeat();
    this.attempts = 0;
    this.settings.shift();
    this.page.change('buttons', { done: done + 1, isSilent: false });
    if (this.settings.length > 0) this.send();
    else this.page.close();
  }
}
