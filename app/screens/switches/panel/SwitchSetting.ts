import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { replyWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh, isReachable } from '../../common/guards';
import { isSensorModel, panelModelName } from '../../common/panelModels';
import { type DayPeriod, periodBetween, windowOf } from '../../common/period/period';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { Waking } from '../../common/waking/Waking';
import { LiveChanges } from '../../common/writes/LiveChanges';
import { waitFor } from '../../common/writes/waitFor';
import { isKeySet } from '../keys/PanelMemory';
import { forgetDefaultKeys, stopDefaultKeys, wantsDefaultKeys, writeDefaultKeys } from './defaultKeys';
import { savePanel } from './savePanel';
import { lightRoomName, type Output, storedPanel } from './storedPanel';

type State = {
  name: string;
  nameFault?: string;
  roomId: number;
  relays: readonly Output[];
  sensors: readonly Output[];
};

type Values = {
  /** Its product id. */
  model: number;
  /** Of the back-light, in percent. */
  bgLevel: number;
  hours: DayPeriod;
};

/** The settings of a wall panel or a remote, and the way to each of its keys. */
export class SwitchSetting extends Screen<Routes['SwitchSetting'], State> {
  private readonly stored = storedPanel(this.params.btAddr);

  state: State = {
    name: this.params.name,
    roomId: this.stored.roomId,
    relays: this.stored.relays,
    sensors: this.stored.sensors,
  };

  readonly values = new DeviceValues<Values>(this);
  private readonly changes = new LiveChanges(this.values);
  readonly waking = new Waking(this);
  readonly cid = this.stored.own?.cid ?? this.params.cid;

  private hasAnswered = false;
  /** Unknown until the panel has told it. */
  private hasKeys?: boolean;
  private isLevelMoved = false;
  private isSaving = false;

  /** What the panel is now, whatever model has been chosen. */
  get pid() {
    return this.values.asRead.model ?? this.stored.own?.pid ?? this.params.pid;
  }

  get model() {
    return this.values.now.model ?? this.pid;
  }

  private get device() {
    return { btAddr: this.params.btAddr, pid: this.pid, cid: this.cid };
  }

  private get isBattery() {
    return is.isPowerSwitch(this.pid, this.cid);
  }

  private get isLine() {
    return Number(this.params.isLine !== 0 || this.hasAnswered);
  }

  private get version() {
    return this.waking.version || this.params.version;
  }

  get isConvertible() {
    return is.isSwitchChangePid(this.model, this.cid) || is.isSwitchSensorChangePid(this.model, this.cid);
  }

  get isSensor() {
    return isSensorModel(this.model, this.cid);
  }

  get modelName() {
    return panelModelName(this.model, this.cid);
  }

  get roomName() {
    return lightRoomName(this.state.roomId) ?? I18n.t('room0');
  }

  get hasHours() {
    return is.isTimeSetAndBackgroundBrightness(this.pid, this.cid) && !is.isUmbrixVovIrod(this.pid, this.cid);
  }

  get hasBacklight() {
    return is.isBackgroundBrightness(this.pid, this.cid);
  }

  mounted() {
    const { btAddr } = this.params;
    stopDefaultKeys();
    this.hear();
    if (this.isBattery) {
      // The robot remote has no keys to tell of, only scenes.
      const ask = is.isRobotRemote(this.pid, this.cid) ? undefined : () => MeshUtil.getButtonSetting(btAddr);
      this.waking.start(btAddr, 'panel', { ask });
    } else if (this.isLine) {
      if (this.isConvertible) MeshUtil.getPwm5Pid(btAddr);
      MeshUtil.getButtonSetting(btAddr);
    }
    if (this.hasHours) MeshUtil.getSwitchBgLedTime(btAddr);
    if (isDemo() && this.stored.own) {
      const { bgLevel = 0, startHour = 0, startMinute = 0, endHour = 0, endMinute = 0 } = this.stored.own;
      this.values.read({ bgLevel, hours: periodBetween(startHour, startMinute, endHour, endMinute) });
    }
  }

  private hear() {
    const answered = () => {
      this.hasAnswered ||= this.isBattery;
      this.waking.answered();
    };
    hearDevice(this, this.params.btAddr, appEvents, {
      get_button_settings: answered,
      get_button_config: ({ config }) => {
        this.hasKeys ||= config.some(isKeySet);
        answered();
      },
      // The screen above has bound one.
      button_setting_status: () => {
        this.hasKeys = true;
      },
      device_name_changed: () => this.setState({ name: this.params.name }),
      get_pwm_pid: ({ pid }) => this.values.read({ model: pid }),
      bg_normal_level: ({ level }) => this.values.read({ bgLevel: level }),
      bg_time: ({ startHour, startMinute, endHour, endMinute }) =>
        this.values.read({ hours: periodBetween(startHour, startMinute, endHour, endMinute) }),
    });
  }

  unmounted() {
    const { hours } = this.isSaving ? this.values.now : this.values.asRead;
    // A panel takes a new level into use together with its hours.
    if (this.isLevelMoved && this.isLine && hours) MeshUtil.setSwitchBgLedTime(this.params.btAddr, ...windowOf(hours));
    this.params.callback();
  }

  isOnline = () => isReachable({ isLine: this.isLine });

  /** Without a version it has never been heard from. */
  private mayBeChanged = () => isReachable({ isLine: this.version ? this.isLine : 0 });

  typeName = (name: string) => {
    if (this.mayBeChanged()) this.setState({ name, nameFault: undefined });
  };

  chooseRoom = () =>
    this.navigation.navigate('RoomSelect', {
      roomId: this.state.roomId,
      apperanceType: constant.SWITCH_TYPE,
      callback: roomId => this.setState({ roomId }),
    });

  markLoad(list: 'relays' | 'sensors', index: number, isLoad: boolean) {
    if (!this.isOnline()) return;
    this.setState({
      [list]: this.state[list].map(output => (output.index === index ? { ...output, isLoad } : output)),
    });
  }

  chooseModel = () =>
    this.navigation.navigate('ModelSelect', {
      model: this.model,
      cid: this.cid,
      tag: 'SwitchSetting',
      callback: model => this.values.choose({ model }),
    });

  /** Sent at once. Nobody answers it, but a panel can be asked what it has. */
  setLevel = (bgLevel: number) => {
    const { btAddr } = this.params;
    const send = () => {
      MeshUtil.setUmbrixY3BgLevel(btAddr, bgLevel);
      MeshUtil.getUmbrixY3BgLevel(btAddr);
    };
    this.isLevelMoved = true;
    this.changes.make(
      { bgLevel },
      replyWrite(btAddr, send, 'bg_normal_level', ({ level }) => level === bgLevel),
    );
  };

  chooseHours = (hours: DayPeriod) => this.values.choose({ hours });

  openMore = () =>
    this.navigation.navigate('SwitchAndSensorMoreSetting', {
      ...this.device,
      isLine: this.isLine,
      version: this.version,
      apperanceType: constant.SWITCH_TYPE,
      tag: 'SwitchSetting',
      key: this.navigation.key,
    });

  /** Keys count from 1. */
  openKey = (buttonChoose: number) => {
    if (!this.isOnline() || isSensorModel(this.pid, this.cid) || !this.waking.needsAwake()) return;
    const { name, roomId } = this.state;
    forgetDefaultKeys(this.params.btAddr);
    this.navigation.navigate('SwitchButtonSetting', { ...this.device, buttonChoose, name, roomId });
  };

  save = async () => {
    if (!isInMesh() || !this.mayBeChanged()) return;
    const { name, roomId, relays, sensors } = this.state;
    const fault = nameFault(name, constant.DEVICE_NAME_LENGTH);
    if (fault) return this.refuseEntry({ nameFault: fault });
    if (!this.stored.own) return;
    const writesKeys = wantsDefaultKeys(this.device, this.hasKeys === false);
    if (writesKeys && !this.waking.needsAwake()) return;

    const { report } = this.waking;
    const { bgLevel, hours } = this.values.now;
    const firmware = report && { appId: report.appid, versionMajor: report.verMajor, versionMinor: report.verMinor };
    const areHoursNew = 'hours' in this.values.changes;
    const edit = { ...this.device, name, roomId, model: this.model, relays, sensors, bgLevel, hours, areHoursNew };
    this.isSaving = true;
    const saving = savePanel({ ...edit, firmware });
    if (writesKeys) this.waking.during(writeDefaultKeys(this.device, roomId));
    this.isSaving = await waitFor(this, () => saving, { count: 1 });
    if (!this.isSaving) return;
    this.values.read({ hours });
    this.navigation.goBack();
  };
}
