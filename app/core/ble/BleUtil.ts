import * as addresses from './addresses';
import * as bytes from './bytes';
import * as colours from './colours';
import * as dates from './dates';
import * as levels from './levels';
import * as names from './names';
import * as order from './order';
import * as random from './random';

/** Conversions between what people read and what devices understand, and small helpers for names and lists. */
export const BleUtil = { ...bytes, ...addresses, ...levels, ...colours, ...names, ...dates, ...order, ...random };
