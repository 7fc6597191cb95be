import { LogUtil } from '../../../../cloud/remote/LogUtil';
import { constant } from '../../../../core/constant';
import { isDemo } from '../../../../core/constant/modes';
import { appEvents } from '../../../../core/events';
import { I18n } from '../../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { PresenceSensor } from '../../../../core/screen/routeTypes';
import { Screen } from '../../../../core/screen/Screen';
import { toastLong, toastShort } from '../../../../core/screen/ToastUtil';
import { meshEvents } from '../../../../platform/mesh';
import { isInMesh } from '../../../common/guards';
import { followHomePosition, type HomePosition, sunTimesAt } from '../../../common/homePosition';
import { DeviceValues } from '../../../common/reading/DeviceValues';
import { hearDevice } from '../../../common/reading/hearDevice';
import { BLANK } from '../../../common/sensing/sensorCodec';
import { setUpSensor } from '../../../common/sensing/sensorWrites';
import { Waking } from '../../../common/waking/Waking';
import { editEntry } from '../../../common/writes/storedUnit';
import { tellSilent } from '../../../common/writes/writeToUnits';
import { isSceneTarget } from '../../choosing/sceneTarget';
import { SensorValue } from '../../choosing/sensorValues';
import { unitOf } from '../../sensorRecord';
import { PRESENCE, UNMANNED } from '../link';
import { SensorSettingUtil } from '../SensorSettingUtil';
import { SetupReading } from './SetupReading';
import type { Setup } from './setup';
import { fits, setupWrites } from './writeSetup';

const ROUTERS = { interval: SensorValue.INTERVAL, offTime: SensorValue.OFF_TIME, luxLimit: SensorValue.LUX_LIMIT };

export type SetupNumber = keyof typeof ROUTERS;

const NUMBERS = Object.keys(ROUTERS) as SetupNumber[];

/**
 * What a sensor drives, for how long and when. In presence mode it lights lamps or starts a scene; in unmanned mode it
 * only puts lamps out. The screen follows the mode that the sensor tells, or that the user turns to.
 */
export abstract class ModeScreen extends Screen<PresenceSensor> {
  state = {};

  readonly values = new DeviceValues<Setup>(this);
  readonly waking = new Waking(this);

  protected abstract readonly openingMode: number;
  private readonly reading = new SetupReading(this, this.params, this.values);
  private position?: HomePosition;
  /** What was on show at the last Done, and what the user had chosen of it. */
  private lastDone?: { setup: Setup; chosen: Partial<Setup> };

  get mode() {
    return this.values.now.mode ?? this.openingMode;
  }

  mounted() {
    followHomePosition(this, position => {
      this.position = position;
    });
    // Nothing of one mode suits the other. What the devices hold of it is cleared at "Done".
    this.listen(appEvents, 'change_mode', mode => this.retarget({ ...BLANK, mode, targets: [] }));
    this.listen(appEvents, 'change_sensor_devices', targets => this.retarget({ targets }));
    this.listen(appEvents, 'change_sensor_time', ({ router, time }) => {
      const name = NUMBERS.find(each => ROUTERS[each] === router);
      if (name) this.values.choose({ [name]: time });
    });
    if (isDemo()) this.showStored();
    else this.read();
  }

  private retarget(choice: Partial<Setup>) {
    this.values.choose(choice);
    this.reading.followChoice();
  }

  private showStored() {
    const { data: targets, offTime, interval, luxLimit, period } = SensorSettingUtil.initDemoData(this.params);
    this.values.read({ targets, offTime, interval, luxLimit, period, ...this.params.link });
  }

  private read() {
    const { btAddr, pid, cid, link } = this.params;
    if (this.mode === PRESENCE) {
      const targets = link?.targets ?? [];
      LogUtil.updateLog(`EditSensorExistinitData:${JSON.stringify(targets)} isLinkScene${targets.some(isSceneTarget)}`);
    }
    this.reading.open();
    hearDevice(this, btAddr, meshEvents, {
      onSensorDataReceived: ({ sensorProperty }) => {
        const isMotion = sensorProperty === constant.SENSOR_PROPERTY_MOTION;
        if (isMotion && this.mode === PRESENCE) toastShort(I18n.t('human_movement_detected'));
      },
    });
    if (is.isPowerSensor(pid, cid)) {
      this.waking.start(btAddr, 'sensor', { onFound: () => this.reading.held ?? this.reading.askAgain() });
    }
  }

  chooseMode = () => this.navigation.navigate('EditSensorMode', { mode: this.mode });

  /** Not before the present ones are known: the choice would drop them unseen. */
  chooseTargets = () => {
    const { mode, navigation } = this;
    const { targets } = this.values.now;
    const { roomId } = this.params;
    if (!targets) return this.waitForSensor();
    if (mode === PRESENCE && targets.length > 0 && !targets.some(isSceneTarget)) {
      navigation.navigate('SensorDetails', { devices: targets, roomId, tag: 'EditSensorExist', key: navigation.key });
    } else {
      const tag = mode === PRESENCE ? 'EditSensorExist' : 'EditSensorNone';
      navigation.navigate('SensorChangeDevice', { roomId, chooseData: targets, mode, tag });
    }
  };

  chooseNumber(name: SetupNumber) {
    const { pid, cid } = this.params;
    this.navigation.navigate('EditSensorTime', { router: ROUTERS[name], time: this.values.now[name], pid, cid });
  }

  private get isEdited() {
    return Object.keys(this.values.asChosen).length > 0;
  }

  finish = async () => {
    const { targets = [], offTime } = this.values.now;
    const link = { mode: this.mode, targets, offTime };
    if (!isInMesh()) return;
    if (isDemo()) appEvents.emit('change_sensor_mode', link);
    else {
      const writes = this.writes();
      if (!writes) return;
      const { isSet, silent } = await setUpSensor(this, writes.lamps, writes.sensor);
      // The home's copy is of targets in the older way, which the new link has taken the place of
      if (isSet && this.isEdited) editEntry(unitOf(this.params), { controlIds: [] });
      if (isSet) appEvents.emit('change_sensor_mode', link);
      tellSilent([...writes.absent, ...silent]);
      if (silent.length > 0) return;
      if (this.isEdited && writes.absent.length === 0) toastShort(I18n.t('toast28'));
    }
    this.navigation.goBack();
  };

  /** All or nothing; the user is told why not. */
  private writes() {
    const { mode, position } = this;
    const { held } = this.reading;
    if (!position) return toastShort(I18n.t('rhythm_toast1'));
    if (!this.waking.needsAwake()) return;
    if (!held) return this.waitForSensor();

    const { targets = [], offTime, period = BLANK.period, luxLimit = 0 } = this.values.now;
    const interval = mode === UNMANNED ? 0 : this.values.now.interval;
    if (offTime === undefined || interval === undefined) {
      // These come from the lamps, which may be gone for good: the user can set them.
      this.reading.askAgain();
      return toastShort(`${I18n.t('toast9')}: ${I18n.t(offTime === undefined ? 'auto_off' : 'trigger_interval')}`);
    }
    const setup = { mode, targets, offTime, interval, period, luxLimit };
    const isAnyDark = targets.some(target => !isSceneTarget(target) && !target.onOff);
    if (mode === PRESENCE && isAnyDark) return toastLong(I18n.t('edit_sensor_new_tips16'));
    if (!fits(setup)) return toastLong(I18n.t('sensor_unfit'));

    const { chosen } = this;
    if (this.isEdited) {
      // What the lamps tell while they are written to isn't what was on show.
      this.values.choose(setup);
      this.lastDone = { setup, chosen };
    }
    return setupWrites(this.params, held, setup, chosen, sunTimesAt(position));
  }

  /** Another Done writes no more than the first, and what was chosen since. */
  private get chosen(): Partial<Setup> {
    const { lastDone, values } = this;
    if (!lastDone) return values.asChosen;
    const isChosen = ([name, value]: [string, unknown]) =>
      name in lastDone.chosen || value !== lastDone.setup[name as keyof Setup];
    return Object.fromEntries(Object.entries(values.asChosen).filter(isChosen));
  }

  private waitForSensor() {
    this.reading.askAgain();
    toastShort(I18n.t('sensor_unanswered'));
  }
}

export class EditSensorExist extends ModeScreen {
  protected readonly openingMode = PRESENCE;
}

export class EditSensorNone extends ModeScreen {
  protected readonly openingMode = UNMANNED;
}
