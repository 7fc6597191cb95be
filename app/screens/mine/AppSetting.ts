/*
 * Builds the app-wide settings as plain data, two cards of links, switches and a slider, and
 * carries out what each of them does. The view draws what cards() returns and calls back the
 * functions inside it. Many of the values live outside the screen's state, in constant and
 * SyncStorage, so cards() reads them afresh on each call, and a setter that changes one has to
 * redraw or set the state before the new value shows. The state holds what belongs to this screen:
 * the open dialog with its fault, the log number, and the progress of an app update, which
 * AppUpdate writes into the same state.
 */
import { Platform } from 'react-native';
import { LogMqttClient, LogUtil } from '../../cloud/remote/LogUtil';
import { hasOwnServer } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import { renewDemo } from '../../mesh/demo/demoHome';
import { MeshUtil } from '../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../platform/mesh';
import { isOutsideDemo } from '../common/guards';
import { hasAdminPassword, isAdminPassword, setAdminPassword } from '../common/password/adminPassword';
import { waitFor } from '../common/writes/waitFor';
import { AppUpdate, type AppUpdateState } from './AppUpdate';

/**
 * The view uses the label as the React key of a row, and the first label of a card as the key of
 * that card, so labels must not repeat within a card.
 */
export type Setting = { label: TextKey } & (
  | { kind: 'link'; value?: string; open: () => void }
  | { kind: 'switch'; isOn: boolean; turn: (isOn: boolean) => void }
  | { kind: 'slider'; value: number; put: (value: number) => void }
);

/** What is wrong with one of the two passwords. */
export type PasswordFault = { field: 'old' | 'new'; text: TextKey };

type State = AppUpdateState & {
  /** It flips before the connection stands. */
  isLogOn: boolean;
  /** The user reads it out to whoever follows the log. */
  logNumber?: number;
  /**
   * One field for all the dialogs, so that two can't be open together; undefined means that none
   * is.
   */
  dialog?: 'language' | 'logNumber' | 'password' | 'scanNum';
  fault?: PasswordFault;
};

/** In the order of their numbers, which begin with 1. */
export const LANGUAGES = ['chinese', 'english', 'chinese_traditional'] as const;

const LOG_TOPICS = 'app2manager/debugLog/';
/**
 * An upper bound that is itself not reached: the numbers run from 0 to 9999.
 */
const LOG_NUMBERS = 10_000;

const link = (label: TextKey, open: () => void, value?: string): Setting => ({ kind: 'link', label, open, value });

/** What holds for the whole app. Every change counts at once. */
export class AppSetting extends Screen<undefined, State> {
  /**
   * The switch starts from the flag that LogUtil keeps, so opening the screen anew doesn't simply
   * show it as off.
   */
  state: State = { isUpdateApk: false, isLogOn: LogUtil.IS_MQTT_UPDATE_LOG };

  readonly update = new AppUpdate(this);

  /**
   * AppUpdate is no screen and gets no mounting of its own. Without this call it would not hear
   * the version that its check() asks for.
   */
  mounted() {
    this.update.mounted();
  }

  /**
   * Entries that don't apply stand as false in their place, which keeps the order readable here,
   * and are filtered out at the end.
   */
  cards(): Setting[][] {
    const { navigation } = this;
    const { THEME_UID } = constant;
    const isFull = THEME_UID !== constant.JA_FYRDAL_THEME_UID;
    const hasPassword = !constant.IS_THEME_IMAGE_LOCAL && hasAdminPassword();
    // The reach is kept as a negative level but slides over positive numbers: a stored -60 gives
    // 60 here, and setTouchReach turns 60 back into -60.
    const touch: Setting = {
      kind: 'slider',
      label: 'touch_nearby',
      value: Math.abs(constant.SCAN_NEARBY_RSSI_AVERAGE),
      put: this.setTouchReach,
    };
    const cards: (Setting | false)[][] = [
      [
        hasOwnServer() && link('login', () => navigation.navigate('Login')),
        link('theme', () => navigation.navigate('Theme')),
        isFull && link('language_select', () => this.open('language')),
        link('firmware_upgrade', () => navigation.navigate('Firmware', { version: 'all' })),
        // The labels are those of real devices
        link('reset_device', () => isOutsideDemo() && navigation.navigate('ResetDevice')),
        link('app_update_tips1', this.update.check),
        hasPassword && link('update_pwd', () => this.open('password')),
      ],
      [
        isFull && this.storedSwitch('auto_on_off', 'auto'),
        isFull && this.storedSwitch('finger_mode', 'finger', setFingerMode),
        link('wireless_setting', () => this.openWireless()),
        isFull && Platform.OS === 'android' && this.storedSwitch('central_mode', 'central', setCentralJoin),
        isFull && { kind: 'switch', label: 'remote_log', isOn: this.state.isLogOn, turn: this.setRemoteLog },
        THEME_UID === constant.DEFAULT_THEME_UID && link('beacon_func', () => navigation.navigate('Beacon')),
        constant.SCAN_DEVICE_NUM_THEME_UID.includes(THEME_UID) &&
          link('scan_num', () => this.open('scanNum'), String(constant.SCAN_DEVICE_NUM)),
        isFull && touch,
      ],
    ];
    // Both cards have a link without a condition, the theme and the wireless settings, so neither
    // ends up empty. The view relies on that when it reads the first label of each card.
    return cards.map(card => card.filter(setting => setting !== false));
  }

  /**
   * The store holds text, so the switch is on for exactly 'true'; a key that was never written
   * reads as off. The redraw is needed because the value isn't part of the state.
   */
  private storedSwitch(label: TextKey, key: 'auto' | 'finger' | 'central', apply?: (isOn: boolean) => void): Setting {
    const turn = (isOn: boolean) => {
      SyncStorage.putValue(key, String(isOn));
      apply?.(isOn);
      this.redraw();
    };
    return { kind: 'switch', label, isOn: SyncStorage.getText(key) === 'true', turn };
  }

  private openWireless() {
    if (constant.JOIN_MESH === 0) toastShort(I18n.t('toast4'));
    else this.navigation.navigate('WirelessSetting');
  }

  /**
   * The connection is closed first whichever way the switch goes. When it is turned on, the topic
   * is put together before the client starts, so that it is in place by then. A random 0.25 gives
   * 2500 and the topic app2manager/debugLog/2500; small numbers get no leading zeros.
   */
  private setRemoteLog = (isLogOn: boolean) => {
    LogMqttClient.mqttClose();
    this.setState({ isLogOn });
    if (!isLogOn) return;
    const logNumber = Math.floor(Math.random() * LOG_NUMBERS);
    constant.LOG_TOPIC = LOG_TOPICS + logNumber;
    LogMqttClient.mqttStart();
    this.setState({ logNumber, dialog: 'logNumber' });
    toastShort(I18n.t('toast28'));
  };

  /** How faint a device may be, in dB below a milliwatt, and still count as held to the phone. It isn't stored. */
  private setTouchReach = (reach: number) => {
    constant.SCAN_NEARBY_RSSI_AVERAGE = -reach;
    this.redraw();
  };

  // Dialogs

  private open(dialog: State['dialog']) {
    // Clearing the fault keeps an earlier refusal from showing when the password dialog is opened
    // again.
    this.setState({ dialog, fault: undefined });
  }

  /**
   * An arrow function, because the view hands it on as a bare callback and it would otherwise lose
   * its this.
   */
  close = () => this.open(undefined);

  /**
   * Takes the number of a language, counted from 1, not its index in LANGUAGES. The choice is
   * stored and announced only after its texts have loaded, so a failure leaves the stored language
   * as it was. The event comes last, when a demo home has been renewed too.
   */
  async setLanguage(language: number) {
    this.close();
    try {
      await I18n.setLanguage(language);
    } catch {
      // A browser has to fetch the texts.
      return toastShort(I18n.t('load_failed'));
    }
    SyncStorage.putValue('language', String(language));
    if (isDemo()) renewDemo();
    appEvents.emit('setLanguage', language);
  }

  /**
   * The constant makes the count hold at once, the store keeps it. Closing also sets the state,
   * which brings the new count into its row.
   */
  setScanNum(count: number) {
    constant.SCAN_DEVICE_NUM = count;
    SyncStorage.putValue('scanNum', String(count));
    this.close();
  }

  /** Only the phone's own: a home keeps the password that it was made with. */
  async changePassword(old: string, password: string) {
    // The old password is looked at first: if both fields are empty, the fault goes to the old
    // one.
    if (!old || !password) return this.refuseEntry({ fault: { field: old ? 'new' : 'old', text: 'please_input_pwd' } });
    // The old password has to pass before the new one is written. A refusal returns before
    // close(), so the user can correct the entry in the same dialog.
    if (!(await waitFor(this, () => isAdminPassword(old)))) {
      return this.refuseEntry({ fault: { field: 'old', text: 'user_pwd_error' } });
    }
    await waitFor(this, () => setAdminPassword(password));
    this.close();
    toastShort(I18n.t('toast28'));
  }
}

function setFingerMode(isOn: boolean) {
  constant.IS_FINGER_MODE = isOn;
  MeshUtil.setFingerEnable(isOn);
}

/**
 * Both positions store a method: on stands for central, off for peripheral. The switch is offered
 * on Android alone.
 */
function setCentralJoin(isOn: boolean) {
  ZiRuzUdi.saveJoinMethod(isOn ? constant.JOIN_METHOD_CENTRAL : constant.JOIN_METHOD_PERIPHERAL);
}
