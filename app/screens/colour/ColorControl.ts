import type { Hsl } from '../../components/colour/CIE1931/CIE1931Util';
import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import { duvScale, whiteScale } from '../../core/products/whiteLight';
import type { Routes } from '../../core/screen/routes';
import type { LampLight, Target } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { LightUtil } from '../../devices/lamps/LightUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { sourceAddress } from '../../mesh/vendor/source';
import { meshEvents } from '../../platform/mesh';
import type { MeshEvents } from '../../platform/mesh/contract';
import { isInMesh } from '../common/guards';
import { followUnits } from '../common/reading/followUnits';
import { pointCode, pointOf } from './colourPoints';
import { FINAL, lampAt, type White, whiteOf } from './lamp';
import type { Loop } from './loops';
import { type Reading, readLamp } from './reading';
import { SceneRecallUtil } from './SceneRecallUtil';
import {
  hasNamedModes,
  NAMED_MODE_DUV_STEP,
  NAMED_MODE_LEVEL,
  type NamedMode,
  namedModes,
  nameMode,
  sceneModes,
} from './sceneModes';
import { FIRST_SLOT, sunPercent, sunSlot } from './sunCurve';

const FULL = 65535;

/** So long after the last touch the lamp has told all that was sent to it, in ms. */
const SETTLED = 1000;

const NONE_STARTED = { loop: undefined, mode: undefined };

type ColorControlState = {
  /** 0 until the kind of lamp is known, and for a group of several kinds. */
  pid: number;
  cid: number;
  isHsl: boolean;
  isCtl: boolean;
  onOff: boolean;
  /** Percent; missing until the lamp has told it. */
  level?: number;
  /** Colour temperature and delta-uv, as this kind of lamp counts them. */
  temperature: number;
  deltaUv: number;
  /** Number of the colour point in use; 0 for none. */
  point: number;
  hsl: Hsl;
  isColoured: boolean;
  /** What was started here and not set otherwise since: the place of a loop among its buttons, or a mode's number. */
  loop?: number;
  mode?: number;
  /** Time of day on the sun's dial. */
  sunSlot: number;
  isProfessional: boolean;
  /** In ms. */
  transitionTime: number;
  delayTime: number;
  /** Of a desk lamp in a scene. */
  sceneMode: number;
  namedModes: NamedMode[];
  /** The mode that is being given another name. */
  renamed?: NamedMode;
};

/** Controls a lamp, or a group or room of lamps, in every way that it can be controlled. */
export class ColorControl extends Screen<Routes['ColorControl'], ColorControlState> {
  state: ColorControlState = {
    pid: 0,
    cid: 0,
    isHsl: this.params.isHsl,
    isCtl: false,
    onOff: false,
    temperature: 0,
    deltaUv: 0,
    point: 0,
    hsl: { h: 0, s: FULL, l: FULL },
    isColoured: false,
    sunSlot: FIRST_SLOT,
    isProfessional: false,
    transitionTime: this.params.time ?? 0,
    delayTime: this.params.delayTime ?? 0,
    sceneMode: this.params.fyrdalSceneMode ?? 0,
    namedModes: namedModes(),
  };

  /** What is shown and controlled. */
  protected target: Target = this.params;
  /** A lamp's reaction to motion is edited, and not its light. */
  private readonly isSensorEditor = this.params.router === 'EditW7Sensor';
  private rows: readonly ControlRow[] = [];
  private devices: readonly string[] = [];
  /** What the lamp showed last or was told last: it goes back to the caller. */
  private light: Partial<LampLight> = {};
  private stopWaiting?: () => void;
  /** The product that a device has been turned into; its reports name the one that it was made as. */
  private turnedInto?: number;
  private hasAskedProduct = false;
  private hasSensorAnswered = false;

  mounted() {
    this.listen(appEvents, 'get_pwm_pid', reply => {
      if (this.params.isGroup || sourceAddress(reply) !== this.params.controlId) return;
      this.turnedInto = reply.pid;
      this.follow();
    });
    if (this.isSensorEditor) {
      this.listen(meshEvents, 'onSensorMotionStepSettingChanged', reply => this.followSensor(reply));
    }
    followUnits(this, 'all_devices', rows => {
      this.rows = rows;
      this.follow();
    });
  }

  unmounted() {
    const { controlId, isGroup, unitIndex, callback } = this.params;
    const { transitionTime, delayTime, sceneMode } = this.state;
    callback?.({
      controlId,
      isGroup,
      index: unitIndex,
      ...this.light,
      transitionTime,
      delayTime,
      fyrdalSceneMode: sceneMode,
    });
  }

  protected get lamp() {
    return lampAt(this.target);
  }

  /** Goes on with another unit of the device, or with all of them. */
  protected aimAt(unitIndex: number) {
    this.target = { ...this.target, unitIndex };
    this.stopWaiting?.();
    this.stopWaiting = undefined;
    this.follow();
    this.redraw();
  }

  // What the lamp tells

  private follow() {
    const lamp = readLamp(this.rows, this.target);
    if (!lamp || this.stopWaiting) return;
    this.devices = lamp.devices;
    this.askMore(lamp);
    const kind = { pid: this.turnedInto ?? lamp.pid, cid: lamp.cid, isHsl: lamp.isHsl, isCtl: lamp.isCtl };
    if (!this.isSensorEditor) return this.showLight(kind, lamp);
    this.show(kind);
    if (!this.hasSensorAnswered) this.askSensor();
  }

  /** Asks for what the list of units doesn't tell. */
  protected askMore({ pid, cid }: Reading) {
    if (this.hasAskedProduct || this.params.isGroup || !is.isLightChangePid(pid, cid)) return;
    this.hasAskedProduct = true;
    MeshUtil.getPwm5Pid(String(this.params.controlId));
  }

  private showLight(kind: Pick<ColorControlState, 'pid' | 'cid' | 'isHsl' | 'isCtl'>, lamp: Reading) {
    const { pid, cid } = kind;
    const { onOff, level, isColoured, hue, saturation, temperature, deltaUv } = lamp;
    const duv = duvScale(pid, cid);
    const point = is.isVestrel(pid, cid) ? pointOf(deltaUv) : 0;
    this.show({
      ...kind,
      onOff,
      level,
      isColoured,
      hsl: { h: hue, s: saturation, l: lamp.lightness },
      temperature: this.shownTemperature(temperature, kind),
      deltaUv: duv && !point ? duv.fromLamp(deltaUv) : this.state.deltaUv,
      point,
      sunSlot: sunSlot(BleUtil.zqLevel2Percent(temperature), this.state.sunSlot),
    });
    this.light = {
      level,
      hue: isColoured ? hue : -1,
      saturation,
      temperature: lamp.isCtl && !isColoured ? temperature : -1,
      deltaUv,
    };
  }

  protected shownTemperature(raw: number, { pid, cid }: Pick<Reading, 'pid' | 'cid'>) {
    return whiteScale(pid, cid).fromLamp(raw);
  }

  /** Takes over what is new, so that a repeated report draws nothing. */
  private show(values: Partial<ColorControlState>) {
    const isNew = ([name, value]: [string, unknown]) =>
      JSON.stringify(value) !== JSON.stringify(this.state[name as keyof ColorControlState]);
    const news = Object.entries(values).filter(isNew);
    if (news.length > 0) this.setState(Object.fromEntries(news));
  }

  private askSensor() {
    const { controlId, isGroup } = this.params;
    if (isGroup) MeshUtil.getSensorGroupTimeAndLevelSetting(controlId);
    else MeshUtil.getSensorTimeAndLevelSetting(String(controlId), constant.UNIT0);
  }

  private followSensor(reply: MeshEvents['onSensorMotionStepSettingChanged']) {
    const level = BleUtil.zqLevel2Percent(reply.step1Level);
    if (this.hasSensorAnswered || level === 0 || !this.devices.includes(sourceAddress(reply))) return;
    this.hasSensorAnswered = true;

    const { funcion, step1Para1 } = reply;
    const isWhite = funcion === constant.ZQ_PROFILE_FUNCTION_ID_CTL;
    const isColoured =
      funcion === constant.ZQ_PROFILE_FUNCTION_ID_HSL || funcion === constant.ZQ_PROFILE_FUNCTION_ID_HSL1;
    const { pid, cid } = this.state;
    this.show({
      onOff: true,
      level,
      isColoured,
      ...(isWhite && { temperature: whiteScale(pid, cid).fromLamp(step1Para1) }),
      ...(isColoured && { hsl: { h: step1Para1, s: FULL, l: reply.step1Level } }),
    });
    this.light = { level, hue: isColoured ? step1Para1 : -1, temperature: isWhite ? step1Para1 : -1 };
  }

  // What the lamp is told. `type` is MOVING while a finger holds the value, and FINAL for the last one.

  /** Until it has settled, the lamp reports values from on the way, which would pull the sliders back. */
  protected touched() {
    this.stopWaiting?.();
    const followAgain = () => {
      this.stopWaiting = undefined;
      this.follow();
    };
    // The demo home keeps less of a colour than this screen, and nobody else changes its lamps.
    this.stopWaiting = isDemo() ? () => {} : this.after(SETTLED, followAgain);
    // The user's choice counts now, and not what a sensor still has to answer.
    this.hasSensorAnswered = true;
  }

  /** Shows what the lamp is told, and keeps it for the caller. */
  protected take(state: Partial<ColorControlState>, light: Partial<LampLight>) {
    this.setState({ ...NONE_STARTED, ...state });
    this.light = { ...this.light, ...light };
  }

  turn(onOff: boolean) {
    this.lamp.onOff(onOff);
    this.setState({ ...NONE_STARTED, onOff });
  }

  setLevel(level: number, type: number) {
    this.touched();
    this.lamp.level(level, type);
    this.take({ level, onOff: level > 0 }, { level });
  }

  private sendWhite(white: White, type: number, state: Partial<ColorControlState>) {
    const { level = 0 } = this.state;
    this.touched();
    this.lamp.white(level, white, type);
    const deltaUv = white.deltaUv & FULL;
    this.take({ ...state, onOff: level > 0, isColoured: false }, { temperature: white.temperature, deltaUv, hue: -1 });
  }

  setTemperature(temperature: number, type: number) {
    const { pid, cid } = this.state;
    // Lamps that reach all of the plane begin on the line of white light again.
    const deltaUv = is.isVestrel(pid, cid) ? 0 : this.state.deltaUv;
    this.sendWhite(whiteOf(pid, cid, temperature, deltaUv), type, { temperature, deltaUv, point: 0 });
  }

  setDeltaUv(deltaUv: number, type: number) {
    const { pid, cid, temperature } = this.state;
    this.sendWhite(whiteOf(pid, cid, temperature, deltaUv), type, { deltaUv, point: 0 });
  }

  chooseDeltaUv(step: number) {
    if (isInMesh()) this.setDeltaUv(step, FINAL);
  }

  choosePoint(point: number) {
    if (!isInMesh()) return;
    const { pid, cid, temperature } = this.state;
    const white = { temperature: whiteScale(pid, cid).toLamp(temperature), deltaUv: pointCode(point) };
    this.sendWhite(white, FINAL, { point });
  }

  setSunSlot(slot: number, type: number) {
    const temperature = BleUtil.percent2Level(sunPercent(slot)) & FULL;
    const { pid, cid } = this.state;
    this.sendWhite({ temperature, deltaUv: constant.DELTA_UV }, type, {
      sunSlot: slot,
      temperature: whiteScale(pid, cid).fromLamp(temperature),
    });
  }

  setColour(colour: Hsl, type: number) {
    this.touched();
    const hsl = { h: Math.trunc(colour.h), s: Math.trunc(colour.s), l: colour.l & FULL };
    this.lamp.colour(hsl, type);
    const level = BleUtil.zqLevel2Percent(hsl.l);
    this.take(
      { level, onOff: level > 0, hsl, isColoured: true },
      { level, hue: hsl.h, saturation: hsl.s, temperature: -1 },
    );
  }

  startLoop({ mode, kind }: Loop) {
    if (this.lamp.knowsModes()) this.lamp.mode(mode);
    else this.lamp.loop(kind);
  }

  startSingleLoop() {
    this.lamp.singleLoop();
  }

  /** Shows the light of a whole day in a few minutes. */
  startDemo() {
    const { pid, cid } = this.state;
    for (const btAddr of this.devices) LightUtil.startSunRiseSetLight(btAddr, pid, cid);
  }

  recallSkyScene(scene: number) {
    if (!isInMesh()) return;
    SceneRecallUtil.sceneWithBtAddr(scene, this.params.controlId, this.params.unitIndex);
    this.setState({ mode: scene });
  }

  // Modes of desk lamps

  /** The panels follow when the lamp reports. */
  playMode(number: number) {
    const mode = sceneModes[number];
    if ('program' in mode) this.lamp.program(mode.program);
    else this.lamp.white(mode.level, mode.white, FINAL);
    this.setState({ mode: number });
  }

  playNamedMode(key: number) {
    const { pid, cid } = this.state;
    const white = {
      temperature: BleUtil.fyrdalTxt2Tem(key),
      deltaUv: BleUtil.fyrdalTxt2DeltaUv(NAMED_MODE_DUV_STEP),
    };
    this.take({ level: NAMED_MODE_LEVEL, onOff: true }, { level: NAMED_MODE_LEVEL });
    this.sendWhite(white, FINAL, {
      temperature: whiteScale(pid, cid).fromLamp(white.temperature),
      deltaUv: NAMED_MODE_DUV_STEP,
    });
  }

  rename(name: string) {
    if (this.state.renamed) nameMode(this.state.renamed.key, name);
    this.setState({ renamed: undefined, namedModes: namedModes() });
  }

  // Values of a member of a scene

  editTime(field: 'transitionTime' | 'delayTime') {
    this.navigation.navigate('EditTime', {
      title: I18n.t(field === 'transitionTime' ? 'switch_light_time' : 'scene_delay_time'),
      transitionTime: this.state[field],
      tag: 'ColorControl',
      callback: ms => this.setState({ [field]: ms }),
    });
  }

  /** The modes that lamps play by themselves aren't tried out here: a scene only starts them. */
  chooseSceneMode() {
    const isNamed = hasNamedModes();
    this.navigation.navigate('SelectSceneMode', {
      title: I18n.t('mode'),
      mode: this.state.sceneMode,
      callback: ({ value }) => {
        this.setState({ sceneMode: value });
        if (!isNamed && 'white' in sceneModes[value]) this.playMode(value);
        if (isNamed && value > 0) this.playNamedMode(value);
      },
    });
  }

  // The camera

  openColorPick(tabIndex: number) {
    const { controlId, unitIndex, isGroup } = this.params;
    const { onOff, level = 0, temperature, deltaUv, pid, cid } = this.state;
    this.navigation.navigate('ColorPick', {
      controlId,
      unitIndex,
      isGroup,
      tabIndex,
      onOff,
      level,
      temperature,
      deltaUv,
      pid,
      cid,
    });
  }
}
