import * as addresses from './ble/addresses';
import * as bytes from './ble/bytes';
import * as colours from './ble/colours';
import * as dates from './ble/dates';
import * as levels from './ble/levels';
import * as names from './ble/names';
import * as order from './ble/order';
import * as random from './ble/random';

/** Conversions between what people read and what devices understand, and small helpers for names and lists. */
export const BleUtil = { ...bytes, ...addresses, ...levels, ...colours, ...names, ...dates, ...order, ...random };
