import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { hasOwnRooms, roomIds } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh, isReachable } from '../../common/guards';
import { followHomePosition } from '../../common/homePosition';
import { DeviceValues } from '../../common/reading/DeviceValues';
import type { SensorUnit } from '../../common/sensing/sensorCodec';
import { setUpSensor, when } from '../../common/sensing/sensorWrites';
import { Waking } from '../../common/waking/Waking';
import { editEntry, roomAmong, roomName } from '../../common/writes/storedUnit';
import { tellSilent } from '../../common/writes/writeToUnits';
import { SensorValue } from '../choosing/sensorValues';
import { isLacking } from '../lacking';
import { entryOf, placeStep, storedSensor, unitOf } from '../sensorRecord';
import { readOut } from './readout';
import { SensorTargets } from './SensorTargets';
import { NOBODY, roomSave, type SensorSave, targetSave } from './saving';
import { drivesItsRoom, type SensorTarget, type SensorValues } from './sensorSetting';

const TIME_FIELDS: Record<number, keyof SensorValues> = {
  [SensorValue.INTERVAL]: 'interval',
  [SensorValue.OFF_TIME]: 'offTime',
  [SensorValue.LUX_LIMIT]: 'luxLimit',
};

/** What a new target is given, whoever had it before. */
const TARGET_LABELS = { offTime: 'auto_off', interval: 'trigger_interval', period: 'effective_period' } as const;
const LUX_LABEL = { luxLimit: 'illumination' } as const;

/** The settings of a sensor that leaves it to its lamps what to do at motion. `sensorRows` says which of them show. */
export class EditSensor extends Screen<Routes['EditSensor']> {
  state = {};

  readonly sensor: SensorUnit = { btAddr: this.params.btAddr, unitIndex: this.params.unitIndex ?? constant.UNIT0 };
  private readonly stored = storedSensor(this.sensor);
  readonly product: [pid: number, cid: number] = [this.stored.pid, this.stored.cid];

  readonly values = new DeviceValues<SensorValues>(this, { name: this.params.name }, ['name', 'roomId']);
  readonly targets: SensorTargets = new SensorTargets(this);
  readonly waking = new Waking(this);

  /** No list has a battery sensor as online: it is once it has answered. */
  get isLine() {
    return this.waking.isAwake || this.waking.report ? 1 : (this.params.isLine ?? 1);
  }

  mounted() {
    // The place that is found is stored, and Save reads it there.
    followHomePosition(this, () => {});
    this.listen(appEvents, 'change_sensor_devices', rows => this.targets.choose(rows));
    this.listen(appEvents, 'change_sensor_time', ({ router, time }) => {
      if (router in TIME_FIELDS) this.values.choose({ [TIME_FIELDS[router]]: time });
    });
    this.readRoom();
    readOut(this);
  }

  unmounted() {
    this.params.callback();
  }

  private readRoom() {
    const own = roomAmong(entryOf(this.sensor)?.group ?? []);
    if (own === undefined) return;
    const [ofLamps, , ofSensors] = roomIds(own);
    const isAmongLamps = drivesItsRoom() || !hasOwnRooms(constant.SENSOR_TYPE);
    const roomId = isAmongLamps ? ofLamps : ofSensors;
    if (roomName(roomId) !== undefined) this.values.read({ roomId });
  }

  /** Guards what only a sensor within reach can be given. */
  editing =
    <Args extends unknown[]>(edit: (...args: Args) => void) =>
    (...args: Args) => {
      if (isReachable(this)) edit(...args);
    };

  /** Not before the present ones are known: the choice would drop them unseen. */
  chooseTargets = this.editing(() => {
    const { now } = this.targets;
    if (now) {
      const chooseData = now.map(({ row }) => row);
      return this.navigation.navigate('SensorChangeDevice', { roomId: this.params.roomId, chooseData });
    }
    MeshUtil.getSensorSetting(this.sensor.btAddr, this.sensor.unitIndex);
    toastShort(I18n.t('sensor_unanswered'));
  });

  chooseLight(target: SensorTarget) {
    if (isDemo()) return;
    const { controlId, index: unitIndex, isGroup, name, isHsl, isCtl } = target.row;
    this.navigation.navigate('ColorControl', {
      ...{ controlId, unitIndex, isGroup, name, isHsl, isCtl },
      router: 'EditSensor',
      callback: result => this.targets.chooseLight(target, result),
    });
  }

  save = async () => {
    const save = this.changes();
    const silent = isDemo() ? [] : await this.setUp(save);
    if (!silent) return;
    const isSetUp = silent.length === 0;
    if (isSetUp && save.controlIds) editEntry(unitOf(this.sensor), { controlIds: save.controlIds });
    // Silent lamps and a name that is refused keep the screen open, but don't hold up the rest
    const isPlaced = await this.values.save(this, [placeStep(this)]);
    if (isPlaced || this.nameFault) tellSilent([...save.absent, ...silent]);
    if (isPlaced && isSetUp) this.navigation.goBack();
    else if (this.nameFault) this.refuseEntry({});
  };

  private changes(): SensorSave {
    if (drivesItsRoom()) return roomSave(this);
    if (is.isW7RTC(...this.product)) return { ...NOBODY, sensor: [] };
    return targetSave(this);
  }

  /** The names of lamps that haven't taken everything. Nothing when the sensor can't be set up, and why is told. */
  private async setUp({ lamps, absent, sensor: writes, unknown, isUnread }: SensorSave) {
    if (!isInMesh() || !isReachable(this)) return undefined;
    if (isLacking(this.values, { distance: 'detection_distance', delay: 'departure_delay' })) return undefined;
    const { targets } = this;
    const hasLuxLimit = is.isZeltoSensor(...this.product);
    if (isLacking(this.values, hasLuxLimit ? { ...TARGET_LABELS, ...LUX_LABEL } : TARGET_LABELS, targets.hasNew)) {
      targets.ask();
      return undefined;
    }
    // A sensor that sleeps would miss them.
    if (writes.length > 0 && !this.waking.needsAwake()) return undefined;
    const { name } = this.params;
    const { isSet, silent } = await setUpSensor(this, lamps, { name, writes });
    const failed = [...when(!!isUnread, name), ...unknown, ...silent];
    // They may answer by the next Save
    if (unknown.length > 0) targets.ask();
    if (!isSet || isUnread) return void tellSilent([...absent, ...failed]);
    // Once the room is taken it is no choice any more, but some of its lamps still lack this
    if (failed.length > 0 && drivesItsRoom()) this.values.choose({ offTime: this.values.now.offTime });
    return failed;
  }

  /** Why the typed name can't be stored, if it can't. */
  get nameFault() {
    const { name } = this.values.asChosen;
    return name === undefined ? undefined : nameFault(name, constant.DEVICE_NAME_LENGTH);
  }
}
