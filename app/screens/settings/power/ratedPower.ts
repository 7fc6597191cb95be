import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import { getApperance } from '../../../core/products/catalogue';
import { deviceWrite, type Write } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { findDevice } from '../../../mesh/units/lookups';
import type { AddressText } from '../../../platform/mesh/contract';
import { writeToUnits } from '../../common/writes/writeToUnits';

export const MOST_WATTS = 0xffff;

const { APPEARANCE_MOTORIZED_SWITCH: PANEL, APPEARANCE_GENERIC_SENSOR: SENSOR } = constant;

/** The loads of panels and sensors have no rated power. */
export const keepsPower = (pid = 0, cid = 0) => pid === 0 || ![PANEL, SENSOR].includes(getApperance(cid, pid));

/** A device takes the powers of all its units in one message, so it is asked for them before, and tells them after. */
function powerWrite(btAddr: AddressText, unit: number, watts: number): Write {
  const count = Math.max(unit + 1, findDevice(btAddr)?.unitInfoList.length ?? 0);
  const ask = () => LightUtil.getLightPower(btAddr);
  return deviceWrite(btAddr, ask, 'light_power_setting', ({ data }) => {
    const powers = Array.from({ length: count }, (_, each) => LightUtil.readLightPower(data, each));
    if (powers[unit] === watts) return true;
    if (!powers.every(power => power !== undefined)) return false;
    powers[unit] = watts;
    return () => LightUtil.setLightPower(btAddr, powers, LightUtil.readRecord(data));
  });
}

/** Sets the rated power of these units. False, and the user is told, when a device didn't answer. */
export const setRatedPower = (
  screen: Life,
  units: readonly Pick<ControlRow, 'controlId' | 'index' | 'name'>[],
  watts: number,
) => writeToUnits(screen, units, ({ controlId, index }) => [powerWrite(String(controlId), index, watts)]);
