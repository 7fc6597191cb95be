import { constant } from '../../core/constant';
import { unitKey } from '../../core/home/unitKey';
import { indexed } from '../../core/indexed';
import type { Address, AddressText } from '../../platform/mesh/contract';

/** What a row names: the address text of a device, or the id of a group or room. */
export type ControlId = string | number;

/** A device of the last report by its address text. */
export const findDevice = indexed(
  () => constant.ALL_DEVICES,
  device => device.btAddrStr,
);

/** The phone has left the network since, and forgotten their units. */
const isReportOld = () => constant.ALL_DEVICES.length > 0 && constant.ALL_DEVICES_UNITS.length === 0;

/** Whether every device of the network has reported, or at least has had the time to. */
export const isReportComplete = () =>
  (constant.ALL_DEVICES.length + constant.LEFT_DEVICES_NUM >= constant.ALL_DEVICES_NUM && !isReportOld()) ||
  constant.PING_STATUS === constant.PING_FINISH;

const findByVirtualAddress = indexed(
  () => constant.ALL_DEVICES,
  device => device.vAddr.join(),
);

const findByKey = indexed(() => constant.ALL_DEVICES_UNITS, unitKey);

export const findUnit = (controlId: ControlId, index: number) => findByKey(unitKey({ controlId, index }));

/** The network has lost this unit. While devices are still reporting nobody knows. */
export const isLost = ({ controlId, index }: { controlId: ControlId; index: number }) =>
  isReportComplete() && !findUnit(controlId, index);

/** The virtual address of a device; empty when it isn't in the last report. */
export const getvAddr = (btAddr: AddressText): Address => findDevice(btAddr)?.vAddr ?? [];

/** The address text of a virtual address; "" when no device has it. */
export const getBtAddr = (vAddr: Address): AddressText => findByVirtualAddress(vAddr.join())?.btAddrStr ?? '';

export const getDevicePid = (btAddr: AddressText) => findDevice(btAddr)?.productId ?? -1;

export const getDeviceCid = (btAddr: AddressText) => findDevice(btAddr)?.companyId ?? -1;

/** The profile function that a unit is running; 0 when it is unknown. */
export const getFuncId = (btAddr: AddressText, index: number) => findUnit(btAddr, index)?.functionId ?? 0;
