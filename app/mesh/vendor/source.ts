import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { AddressText, Source } from '../../platform/mesh/contract';
import { getBtAddr } from '../units/lookups';

/** The address text of the device that sent an answer; "" when the last report lacks it. */
export const sourceAddress = ({ srcType, addr }: Source): AddressText =>
  srcType === constant.SOURCE_ADDRESS_PUBLIC ? BleUtil.byte2HexStrInv(addr) : getBtAddr(addr.slice(0, 4));
