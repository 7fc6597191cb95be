import { constant } from '../../../core/constant';
import { editNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm } from '../../../devices/confirmed';
import { keyNameWrite } from '../../common/writes/names';
import { storedPanel } from '../panel/storedPanel';
import { isDialKey } from './binding';

/** The keys of the large remote that the user binds; they take the first places for names. */
const FREE_KEYS = [5, 8, 9, 10, 11];

const slotOf = ({ pid, cid }: Device, key: number) =>
  is.isLowPowerButton11(pid, cid) ? FREE_KEYS.indexOf(key) : key - 1;

const filled = (names: readonly string[] = []) => (names.length > 0 ? names : constant.SAVE_BUTTON_NAME);

/** The name of each key of a panel, as they are stored now. Keys count from 1. */
export function keyNames(panel: Device) {
  const names = filled(storedPanel(panel.btAddr).own?.buttonNames);
  return (key: number) => (isDialKey(panel, key) ? I18n.t('switch_btn_name5') : (names[slotOf(panel, key)] ?? ''));
}

/** The panel keeps it too, for other phones. The home takes it once the panel has; a failure is told to the user. */
export async function saveKeyName(panel: Device, key: number, name: string) {
  const { btAddr } = panel;
  const slot = slotOf(panel, key);
  if (!(await confirm(keyNameWrite(btAddr, slot, name)))) return toastShort(I18n.t('toast6'));
  editNet(net => {
    for (const entry of net.devices.filter(each => each.btAddr === btAddr)) {
      entry.buttonNames = Object.assign([...filled(entry.buttonNames)], { [slot]: name });
    }
  });
}
