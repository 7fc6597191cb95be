import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { TextKey } from '../../i18n/en';
import type { AddingHost, SearchHost } from './AddingHost';

const { APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH } = constant;
const { APPEARANCE_MOTORIZED_CURTAINS, APPEARANCE_GENERIC_SENSOR, APPEARANCE_NETWORK_DEVICE } = constant;

const pages: Record<number, TextKey | undefined> = {
  [APPEARANCE_GENERIC_LIGHT_SOURCE]: 'scan_device_by_qr_tips1',
  [APPEARANCE_MOTORIZED_SWITCH]: 'scan_device_by_qr_tips1',
  [APPEARANCE_MOTORIZED_CURTAINS]: 'scan_device_by_qr_tips2',
  [APPEARANCE_GENERIC_SENSOR]: 'scan_device_by_qr_tips3',
  [APPEARANCE_NETWORK_DEVICE]: 'scan_device_by_qr_tips4',
};

const appearances: Record<Exclude<AddingHost['kind'], 'any'>, readonly number[]> = {
  light: [APPEARANCE_GENERIC_LIGHT_SOURCE, APPEARANCE_MOTORIZED_SWITCH],
  curtain: [APPEARANCE_MOTORIZED_CURTAINS],
  sensor: [APPEARANCE_GENERIC_SENSOR],
};

/** Every kind of device is added on the page that lists it. */
export const ScanTipsUtil = {
  /** Whether a device of that appearance may be added there; 0 is not known yet. */
  isForPage: (kind: AddingHost['kind'], apperance: number) =>
    apperance === 0 ||
    kind === 'any' ||
    appearances[kind].includes(apperance) ||
    (kind === 'light' && constant.THEME_UID === constant.SELF_THEME_UID),

  /** The same for a page that may want one appearance alone. */
  isWanted: ({ kind, only }: SearchHost, apperance: number) =>
    only === undefined ? ScanTipsUtil.isForPage(kind, apperance) : apperance === only,

  /** Names the page on which such a device is added. */
  initModalTxt(apperance: number) {
    const page = pages[apperance];
    return page ? I18n.t(page) : I18n.t('scan_device_tips1');
  },
};
