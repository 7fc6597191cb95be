/*
 * Runs the page of a sensor that holds its own targets. When mounted it shows the stored room,
 * then in demo mode the stored records, or else it listens for the sensor's answers and asks for
 * them. Edits gather in `values`, and `save` alone writes them. Most actions first check that the
 * sensor is reachable, which an answer can make true while the page is open.
 */
import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { SensorLink } from '../../../core/home/deviceTypes';
import { isWholeHome } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { SensorUtil } from '../../../devices/SensorUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isReachable } from '../../common/guards';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { type SensorUnit, sensitivityCode } from '../../common/sensing/sensorCodec';
import { sensitivityWrite } from '../../common/sensing/sensorWrites';
import { Waking } from '../../common/waking/Waking';
import { take } from '../../common/writes/writeAll';
import { hearSensing, type Sensing } from '../answers';
import { placeStep, storedSensor } from '../sensorRecord';
import { hearLink, PRESENCE, UNMANNED } from './link';
import { SensorSettingUtil } from './SensorSettingUtil';

const { SENSOR_PROPERTY_MOTION, SENSOR_TYPE, UNIT0 } = constant;

/**
 * `link` is missing until the sensor has answered, the demo records are shown or a mode has been
 * chosen.
 */
type State = { nameFault?: string; isLine: number; link?: SensorLink };

type Values = Sensing & { name: string; roomId: number };

/** Ticks no row of the list of sensitivities. */
const NO_LEVEL = -1;

/** A sensor that keeps its targets itself: its name, room and sensitivity. All else is saved by the screens above. */
export class EditSensorNew extends Screen<Routes['EditSensorNew'], State> {
  state: State = { isLine: this.params.isLine };

  readonly values = new DeviceValues<Values>(this, { name: this.params.name }, ['name', 'roomId']);
  readonly waking = new Waking(this);

  /**
   * Keep the order of these three fields: initialisers run from top to bottom, `stored` needs
   * `sensor`, and `device` needs `stored`.
   */
  readonly sensor: SensorUnit = { btAddr: this.params.btAddr, unitIndex: this.params.unitIndex };
  private readonly stored = storedSensor(this.sensor);
  readonly device = { btAddr: this.params.btAddr, pid: this.stored.pid, cid: this.stored.cid };

  /**
   * Listening starts before asking, so that no answer is missed. The mode event is subscribed to
   * ahead of the demo return, because a mode chosen in the demo home must show here too.
   */
  mounted() {
    this.values.read({ roomId: this.stored.roomId });
    this.listen(appEvents, 'change_sensor_mode', link => this.setState({ link }));
    this.listen(appEvents, 'gate_way_ota', () => this.navigation.goBack());
    if (isDemo()) return this.showStored();
    this.hear();
    this.ask();
  }

  /**
   * Runs however the page is left, with or without saving.
   */
  unmounted() {
    this.params.callback();
  }

  /**
   * The records don't tell the mode, so the demo starts with presence whichever mode they were
   * saved for.
   */
  private showStored() {
    const { data: targets, offTime, sensitivity } = SensorSettingUtil.initDemoData(this.sensor);
    this.setState({ link: { mode: PRESENCE, targets, offTime } });
    this.values.read({ sensitivity });
  }

  /**
   * `known` is a function so that the link is looked up when it is needed, and not fixed at the
   * time of subscribing. An answer also marks the sensor as online, which unlocks the actions
   * below.
   */
  private hear() {
    const { btAddr } = this.sensor;
    hearLink(this, btAddr, {
      known: () => this.state.link,
      take: link => this.setState({ link }),
      answered: () => {
        this.setState({ isLine: 1 });
        this.waking.answered();
      },
    });
    hearSensing(this, btAddr, told => this.values.read(told));
  }

  /**
   * What is asked depends on the product. A battery sensor may be asleep, so its request is handed
   * to `waking` as well.
   */
  private ask() {
    const { btAddr, pid, cid } = this.device;
    SensorUtil.getSensorSettingNew(btAddr);
    if (is.isZeltoSensor(pid, cid)) MeshUtil.getCurrentLux(btAddr, UNIT0);
    if (is.isPowerSensor(pid, cid)) {
      this.waking.start(btAddr, 'sensor', { ask: () => SensorUtil.getPowerSensorSetting(btAddr, UNIT0) });
    }
    MeshUtil.getSensorSetting(btAddr, this.sensor.unitIndex);
  }

  /**
   * Typing clears the fault at once; the name is checked again only in `save`.
   */
  rename = (name: string) => {
    if (!isReachable(this.state)) return;
    this.values.choose({ name });
    this.setState({ nameFault: undefined });
  };

  /**
   * While the link is unknown, the presence page opens. The room passed on may be one that was
   * chosen but not saved yet.
   */
  openMode = () => {
    if (!isReachable(this.state)) return;
    const { link } = this.state;
    const sensor = { ...this.device, ...this.sensor, roomId: this.values.now.roomId, link };
    this.navigation.navigate(link?.mode === UNMANNED ? 'EditSensorNone' : 'EditSensorExist', sensor);
  };

  chooseRoom = () => {
    if (!isReachable(this.state)) return;
    this.navigation.navigate('RoomSelect', {
      roomId: this.values.now.roomId ?? constant.CURTAIN_GROUP_NUM,
      apperanceType: SENSOR_TYPE,
      callback: roomId => {
        if (!isWholeHome(roomId)) this.values.choose({ roomId });
      },
    });
  };

  chooseSensitivity = () => {
    if (!isReachable(this.state)) return;
    this.navigation.navigate('ModelSelect', {
      model: this.values.now.sensitivity ?? NO_LEVEL,
      cid: this.device.cid,
      tag: 'EditSensorNew',
      callback: sensitivity => this.values.choose({ sensitivity }),
    });
  };

  openDetection = () => {
    if (isReachable(this.state)) this.navigation.navigate('EditSeptumSensor', this.device);
  };

  /**
   * Only chosen values count. A name left alone is undefined and passes, while one that was
   * emptied is checked and refused before anything is written.
   */
  save = async () => {
    const inDemo = isDemo();
    if (!inDemo && !isReachable(this.state)) return;
    const { name, roomId, sensitivity } = this.values.asChosen;
    const fault = name === undefined ? undefined : nameFault(name, constant.DEVICE_NAME_LENGTH);
    if (fault) return this.refuseEntry({ nameFault: fault });

    if (inDemo) {
      // The name is required here, so an unchanged one is passed again. An undefined room or
      // sensitivity leaves the stored one as it is.
      SensorSettingUtil.saveRoom(this.sensor, { name: name ?? this.params.name, roomId }, sensitivity);
      MeshUtil.getAllDevices();
      return this.navigation.goBack();
    }
    // Tied to `sensitivity` below, as there is no code to send without a chosen level. If saving
    // fails, the page stays open.
    const sense = () => take(sensitivityWrite(this.sensor, SENSOR_PROPERTY_MOTION, sensitivityCode(sensitivity)));
    const isSaved = await this.values.save(this, [{ of: ['sensitivity'], write: sense }, placeStep(this)]);
    if (isSaved) this.navigation.goBack();
  };
}
