import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirmAll, type Write } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { findDevice } from '../../../mesh/units/lookups';
import { sourceAddress } from '../../../mesh/vendor/source';
import type { AddressText } from '../../../platform/mesh/contract';
import { waitFor } from '../../common/writes/waitFor';

export const MOST_WATTS = 0xffff;

type Unit = { controlId: string | number; index: number };

/** A device takes the powers of all its units in one message: where there are others, it is asked for theirs first. */
function powerWrite(btAddr: AddressText, units: readonly number[], watts: number): Write {
  const write = (before: readonly number[]) => {
    const powers = [...before];
    for (const unit of units) powers[unit] = watts;
    LightUtil.setLightPower(btAddr, powers);
  };
  const count = isDemo() ? 0 : (findDevice(btAddr)?.unitInfoList.length ?? 0);
  if (count <= units.length) return { send: () => write([]) };
  return {
    send: () => LightUtil.getLightPower(btAddr),
    listen: confirmed =>
      appEvents.addListener('light_power_setting', reply => {
        if (sourceAddress(reply) !== btAddr) return;
        write(Array.from({ length: count }, (_, unit) => LightUtil.readLightPower(reply.data, unit) ?? 0));
        confirmed();
      }),
  };
}

/** Sets the rated power of these units. False, and the user is told, when a device didn't answer. */
export async function setRatedPower(screen: Life, units: readonly Unit[], watts: number) {
  const byDevice = new Map<AddressText, number[]>();
  for (const { controlId, index } of units) {
    byDevice.set(String(controlId), [...(byDevice.get(String(controlId)) ?? []), index]);
  }
  const silent = await waitFor(screen, watched =>
    confirmAll([...byDevice], ([btAddr, own]) => powerWrite(btAddr, own, watts), { ...watched, together: true }),
  );
  if (silent.length > 0) toastShort(I18n.t('toast29'));
  return silent.length === 0;
}
