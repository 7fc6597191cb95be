import type { UnitKind } from '../home/homeTypes';
import { SyncStorage } from '../SyncStorage';
import { settings } from '../settings';
import { homeFields } from './homeFields';

/** A home of the account, as the cloud lists it. */
type CloudHome = { uuid: string };

/** The phone and its user, in whatever home. */
const phone = {
  /** The cloud user id, enciphered. */
  TORNAVI_ID: SyncStorage.getText('token'),
  PHONE_IMEI: '',
  HOME_LIST: [] as CloudHome[],
  IS_CONNECTED_NETWORK: true,
  IS_FINGER_MODE: false,
};

/** What the screens are busy with. */
const work = {
  /** Weakest average signal of a device that was held to the phone, in dBm. */
  SCAN_NEARBY_RSSI_AVERAGE: -40,
  SELECT_TYPE: 'light' as UnitKind,

  /** What the app is busy with, as one of `LoadingKind`. */
  LOADING_TYPE: 0,
  LOADING_TIME: 5000,

  SLIDER_IS_MOVE: false,

  /** Most entries of a list of nearby devices, in the themes that limit it. */
  SCAN_DEVICE_NUM: Number.parseInt(SyncStorage.getText('scanNum'), 10) || 10,
  LOG_TOPIC: 'app2manager/debugLog/',
  IS_THEME_COMMERCE: settings.EDITION === 'commerce',
};

export const runtime = { ...homeFields(), ...phone, ...work };
