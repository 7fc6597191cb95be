import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { heldWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh, isReachable } from '../../common/guards';
import { isSensorModel, panelModelName } from '../../common/panelModels';
import { type DayPeriod, periodBetween, windowOf } from '../../common/period/period';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { WHOLE_HOME } from '../../common/rooms/roomList';
import { Waking } from '../../common/waking/Waking';
import { LiveChanges } from '../../common/writes/LiveChanges';
import { isKeySet } from '../keys/PanelMemory';
import { stopDefaultKeys, wantsDefaultKeys, writeDefaultKeys } from './defaultKeys';
import { type PanelValues, stepsToSave } from './savePanel';
import { lightRoomName, type Output, storedPanel } from './storedPanel';

type State = { nameFault?: string };

/** The settings of a wall panel or a remote, and the way to each of its keys. */
export class SwitchSetting extends Screen<Routes['SwitchSetting'], State> {
  private readonly stored = storedPanel(this.params.btAddr);

  state: State = {};

  readonly values = new DeviceValues<PanelValues>(
    this,
    {
      name: this.params.name,
      roomId: this.stored.roomId,
      model: this.stored.own?.pid ?? this.params.pid,
      ...Object.fromEntries(this.stored.relays.map(({ index, isLoad }) => [`relays${index}`, isLoad])),
      ...Object.fromEntries(this.stored.sensors.map(({ index, isLoad }) => [`sensors${index}`, isLoad])),
    },
    ['name', 'roomId', 'model', ...this.stored.relays.map(({ index }) => `relays${index}` as const)],
  );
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
    return this.values.asRead.model ?? this.params.pid;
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
    return lightRoomName(this.roomId) ?? I18n.t('room0');
  }

  private get roomId() {
    return this.values.now.roomId ?? WHOLE_HOME;
  }

  /** As they are marked now. */
  outputs = (list: 'relays' | 'sensors'): readonly Output[] =>
    this.stored[list].map(output => ({ ...output, isLoad: !!this.values.now[`${list}${output.index}`] }));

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
      device_name_changed: () => this.isSaving || this.values.release('name'),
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
    if (!this.mayBeChanged()) return;
    this.values.choose({ name });
    this.setState({ nameFault: undefined });
  };

  chooseRoom = () =>
    this.navigation.navigate('RoomSelect', {
      roomId: this.roomId,
      apperanceType: constant.SWITCH_TYPE,
      callback: roomId => this.values.choose({ roomId }),
    });

  markLoad(list: 'relays' | 'sensors', index: number, isLoad: boolean) {
    if (this.isOnline()) this.values.choose({ [`${list}${index}`]: isLoad });
  }

  chooseModel = () =>
    this.navigation.navigate('ModelSelect', {
      model: this.model,
      cid: this.cid,
      tag: 'SwitchSetting',
      callback: model => this.values.choose({ model }),
    });

  /** Sent at once. */
  setLevel = (bgLevel: number) => {
    const { btAddr } = this.params;
    const write = heldWrite(btAddr, bgLevel, {
      tell: () => MeshUtil.setUmbrixY3BgLevel(btAddr, bgLevel),
      ask: () => MeshUtil.getUmbrixY3BgLevel(btAddr),
      answer: 'bg_normal_level',
      read: ({ level }) => level,
    });
    this.isLevelMoved = true;
    this.changes.make({ bgLevel }, write);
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
    const { name = '' } = this.values.now;
    this.navigation.navigate('SwitchButtonSetting', { ...this.device, buttonChoose, name, roomId: this.roomId });
  };

  save = async () => {
    if (!isInMesh() || !this.mayBeChanged()) return;
    const { name } = this.values.asChosen;
    const fault = name === undefined ? undefined : nameFault(name, constant.DEVICE_NAME_LENGTH);
    if (fault) return this.refuseEntry({ nameFault: fault });
    if (!this.stored.own) return;
    const writesKeys = wantsDefaultKeys(this.device, this.hasKeys === false);
    if (writesKeys && !this.waking.needsAwake()) return;

    const { report } = this.waking;
    const firmware = report && { appId: report.appid, versionMajor: report.verMajor, versionMinor: report.verMinor };
    this.isSaving = true;
    const saving = this.values.save(this, stepsToSave(this.device, this.values, firmware));
    if (writesKeys) this.waking.during(writeDefaultKeys(this.device, this.roomId));
    this.isSaving = await saving;
    MeshUtil.getAllDevices();
    if (this.isSaving) this.navigation.goBack();
  };
}
