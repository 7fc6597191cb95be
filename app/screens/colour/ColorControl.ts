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
  NAMED_MODE_LEVEL,
  type NamedMode,
  namedModeLight,
  namedModes,
  nameMode,
  sceneModes,
} from './sceneModes';
import { FIRST_SLOT, sunPercent, sunSlot } from './sunCurve';

const FULL = 65535;
const FULL_PERCENT = 100;

/** Callers that control the lamp itself. All others store what is set here. */
const LIVE = ['Page2', 'RoomDevice', 'MainPage', 'SceneDetails', 'EducateSceneDetails'];

const NONE_STARTED = { loop: undefined, mode: undefined };

type ColorControlState = {
  /** 0 until the kind of lamp is known, and for a group of several kinds. */
  pid: number;
  cid: number;
  isHsl: boolean;
  isCtl: boolean;
  onOff: boolean;
  // The light, as the lamp takes it: what it told last, or was told since. Each is missing until it is known.
  /** Percent. */
  level?: number;
  white?: White;
  hsl?: Hsl;
  /** Number of the colour point that is in use instead of the delta-uv; 0 for none. */
  point: number;
  /** It shows `hsl`, and not `white`. */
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
    point: 0,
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
  private readonly isLive = LIVE.includes(this.params.router);
  /** The user has set a light that is to be stored, whatever the lamp shows from now on. */
  private isSet = false;
  /** The user has set a light, here or by the camera. */
  private isTouched = false;
  /** In percent, of a lamp that was on. */
  private lastLevel = FULL_PERCENT;
  /** The product that a device has been turned into; its reports name the one that it was made as. */
  private turnedInto?: number;
  private hasAskedProduct = false;
  private hasSensorAnswered = false;

  mounted() {
    this.listen(appEvents, 'get_pwm_pid', reply => {
      if (this.params.isGroup || sourceAddress(reply) !== this.params.controlId) return;
      this.turnedInto = reply.pid;
      this.show({ pid: reply.pid });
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
      isTouched: this.isTouched,
    });
  }

  protected get lamp() {
    return lampAt(this.target);
  }

  /** As this kind of lamp counts it. */
  get temperature(): number | undefined {
    const { white } = this.state;
    return white && this.shownTemperature(white.temperature);
  }

  /** As this kind of lamp counts it. */
  get deltaUv(): number | undefined {
    const { white, pid, cid } = this.state;
    return white && duvScale(pid, cid)?.fromLamp(white.deltaUv);
  }

  /** As callers store it. */
  private get light(): Partial<LampLight> {
    const { level, white, hsl, point, isColoured } = this.state;
    if (isColoured) return { level, hue: hsl?.h, saturation: hsl?.s, temperature: -1, deltaUv: 0 };
    if (!white) return hsl ? { level, hue: -1, temperature: -1 } : { level };
    const deltaUv = (point ? pointCode(point) : white.deltaUv) & FULL;
    return { level, hue: -1, saturation: hsl?.s, temperature: white.temperature, deltaUv };
  }

  /** Goes on with another unit of the device, or with all of them. */
  protected aimAt(unitIndex: number) {
    this.target = { ...this.target, unitIndex };
    this.lastLevel = FULL_PERCENT;
    this.follow();
    this.redraw();
  }

  // What the lamp tells

  private follow() {
    const lamp = readLamp(this.rows, this.target);
    if (!lamp) return;
    this.devices = lamp.devices;
    this.askMore(lamp);
    const pid = this.turnedInto ?? lamp.pid;
    const { cid, isHsl, isCtl } = lamp;
    const follows = !this.isSensorEditor && !this.isSet;
    this.show({ pid, cid, isHsl, isCtl, ...(follows && this.lightOf(lamp, is.isVestrel(pid, cid))) });
    if (this.isSensorEditor && !this.hasSensorAnswered) this.askSensor();
  }

  /** Asks for what the list of units doesn't tell. */
  protected askMore({ pid, cid }: Reading) {
    if (this.hasAskedProduct || this.params.isGroup || !is.isLightChangePid(pid, cid)) return;
    this.hasAskedProduct = true;
    MeshUtil.getPwm5Pid(String(this.params.controlId));
  }

  private lightOf(lamp: Reading, hasPoints: boolean): Partial<ColorControlState> {
    const { onOff, isColoured, isCtl, hue, saturation, lightness, temperature, deltaUv } = lamp;
    const level = this.levelOf(lamp);
    const { white, sunSlot: slot } = this.state;
    // The demo home keeps less of a colour than was chosen here.
    if (isDemo() && white) return { onOff, level };
    const point = hasPoints ? pointOf(deltaUv) : 0;
    return {
      onOff,
      level,
      isColoured,
      hsl: { h: hue, s: saturation, l: lightness },
      white: isCtl ? { temperature, deltaUv: point ? (white?.deltaUv ?? 0) : deltaUv } : undefined,
      point,
      sunSlot: sunSlot(BleUtil.zqLevel2Percent(temperature), slot),
    };
  }

  /** A lamp that is switched on tells a little later how bright it is. */
  private levelOf({ onOff, level }: Reading) {
    this.lastLevel = level || this.lastLevel;
    return onOff ? this.lastLevel : level;
  }

  protected shownTemperature(raw: number) {
    return whiteScale(this.state.pid, this.state.cid).fromLamp(raw);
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
    this.show({
      onOff: true,
      level,
      isColoured,
      ...(isWhite && { white: { temperature: step1Para1, deltaUv: constant.DELTA_UV } }),
      ...(isColoured && { hsl: { h: step1Para1, s: FULL, l: reply.step1Level } }),
    });
  }

  // What the lamp is told. `type` is MOVING while a finger holds the value, and FINAL for the last one.

  protected touched() {
    this.isSet = !this.isLive;
    // The user's choice counts now, and not what a sensor still has to answer.
    this.hasSensorAnswered = true;
  }

  /** Shows what the lamp is told. */
  protected take(light: Partial<ColorControlState>) {
    this.isTouched = true;
    this.lastLevel = light.level || this.lastLevel;
    this.setState({ ...NONE_STARTED, ...light });
  }

  turn(onOff: boolean) {
    this.lamp.onOff(onOff);
    this.take({ onOff, level: onOff ? this.lastLevel : 0 });
  }

  setLevel(level: number, type: number) {
    this.touched();
    this.lamp.level(level, type);
    this.take({ level, onOff: level > 0 });
  }

  /** `more` says what else is shown by it. `fades`: while it moves, the light follows gently. */
  private sendWhite(white: White, type: number, more: Partial<ColorControlState> = {}, fades = false) {
    const { level = 0 } = this.state;
    this.touched();
    this.lamp.white(level, white, type, fades);
    this.take({ onOff: level > 0, isColoured: false, white, point: 0, ...more });
  }

  setTemperature(temperature: number, type: number, fades?: boolean) {
    const { pid, cid } = this.state;
    // Lamps that reach all of the plane begin on the line of white light again.
    const deltaUv = is.isVestrel(pid, cid) ? 0 : this.deltaUv;
    this.sendWhite(whiteOf(pid, cid, temperature, deltaUv), type, {}, fades);
  }

  setDeltaUv(deltaUv: number, type: number) {
    const { pid, cid } = this.state;
    this.sendWhite(whiteOf(pid, cid, this.temperature, deltaUv), type);
  }

  chooseDeltaUv(step: number) {
    if (isInMesh()) this.setDeltaUv(step, FINAL);
  }

  choosePoint(point: number) {
    if (!isInMesh()) return;
    const { pid, cid } = this.state;
    const white = whiteOf(pid, cid, this.temperature, this.deltaUv);
    this.sendWhite({ ...white, deltaUv: pointCode(point) }, FINAL, { white, point });
  }

  setSunSlot(slot: number, type: number) {
    const temperature = BleUtil.percent2Level(sunPercent(slot));
    this.sendWhite({ temperature, deltaUv: constant.DELTA_UV }, type, { sunSlot: slot }, true);
  }

  setColour(colour: Hsl, type: number) {
    this.touched();
    const hsl = { h: Math.trunc(colour.h), s: Math.trunc(colour.s), l: colour.l & FULL };
    this.lamp.colour(hsl, type);
    const level = BleUtil.zqLevel2Percent(hsl.l);
    this.take({ level, onOff: level > 0, hsl, isColoured: true });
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
    this.take({ level: NAMED_MODE_LEVEL });
    this.sendWhite(namedModeLight(key), FINAL);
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
    const { temperature = 0, deltaUv = 0 } = this;
    const { onOff, level = 0, pid, cid } = this.state;
    // From here the camera sets the lamp.
    this.isSet = false;
    this.isTouched = true;
    this.navigation.navigate('ColorPick', {
      controlId,
      unitIndex,
      isGroup,
      tabIndex,
      onOff,
      level,
      lastLevel: this.lastLevel,
      temperature,
      deltaUv,
      pid,
      cid,
    });
  }
}
