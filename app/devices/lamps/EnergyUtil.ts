import { sendVendor } from '../../mesh/vendor/vendor';
import type { Address } from '../../platform/mesh/contract';
import { energySetting, OP_SETTING_SET } from './energySetting';

/** Lets devices record what energy they use. */
export const EnergyUtil = {
  // Rated power of a lamp in watts, in the themes that record it
  POWER_SELF: 18,
  POWER_EDUCATE: 36,

  setSetting: (address: Address, power: number) =>
    sendVendor(address, OP_SETTING_SET, energySetting({ type: 2, minutes: 3, mode: 1, powers: [power] })),
};
