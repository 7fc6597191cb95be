import { isDemo } from '../../core/constant/modes';
import type { ControlRow } from '../../core/home/deviceTypes';
import { isJoined, isOffline } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import { toastShort } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import { isReportComplete } from '../../mesh/units/lookups';

/** What an action needs. Each tells the user what is missing. */
const needs = (condition: () => boolean, missing: TextKey) => () => {
  const isMet = condition();
  if (!isMet) toastShort(I18n.t(missing));
  return isMet;
};

/** No device can join the demo home, and its samples keep their rooms and groups. */
export const isOutsideDemo = needs(() => !isDemo(), 'not_in_demo');
export const isInMesh = needs(isJoined, 'toast4');
export const areDevicesKnown = needs(isReportComplete, 'ping_toast1');
export const isReachable = (row: Pick<ControlRow, 'isLine'>) => needs(() => !isOffline(row), 'toast21')();
/** To a device or group. */
export const canSend = (row: Pick<ControlRow, 'isLine'>) => isInMesh() && isReachable(row);
