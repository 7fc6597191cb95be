import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import type { PowerOn } from '../../../core/screen/routeTypes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirmAll, deviceWrite } from '../../../devices/confirmed';
import { waitFor } from '../../common/writes/waitFor';
import { PowerActionUtil } from './PowerActionUtil';

type Unit = { controlId: string | number; index: number };

/** A lamp doesn't answer what it is told here: it is asked for what it has. */
function powerOnWrite({ controlId, index }: Unit, powerOn: PowerOn) {
  const btAddr = String(controlId);
  const send = () => {
    PowerActionUtil.powerSet(btAddr, index, powerOn);
    PowerActionUtil.getPowerSetting(btAddr, index);
  };
  return deviceWrite(btAddr, send, 'onPowerupStateChanged', ({ data }) => PowerActionUtil.holds(data, powerOn));
}

/** Has these units do so when the power comes back. False, and the user is told, when a device didn't take it. */
export async function setPowerOn(screen: Life, units: readonly Unit[], powerOn: PowerOn) {
  if (isDemo()) return true;
  // An answer doesn't name its unit: those of one device are told one after another.
  const silent = await waitFor(screen, watched => confirmAll(units, unit => powerOnWrite(unit, powerOn), watched), {
    count: units.length,
  });
  if (silent.length > 0) toastShort(I18n.t('toast29'));
  return silent.length === 0;
}
