import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { defaultRhythm } from '../../core/home/groups';
import type { RhythmPoint } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import { Life } from '../../core/Life';
import type { Target } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { confirm, deviceWrite } from '../../devices/confirmed';
import { MeshUtil } from '../../mesh/MeshUtil';
import { astroTexts, NIGHT, NIGHT_END, readAstro } from '../../mesh/rhythm/astro';
import { VALUE } from '../../mesh/vendor/replyStatus';
import { meshEvents } from '../../platform/mesh';
import { FINAL } from '../colour/lamp';
import { CopyOffer } from '../common/copy/CopyOffer';
import { ASKED_AT_ONCE } from '../common/copy/CopyScreen';
import { isInMesh } from '../common/guards';
import { followHomePosition, type HomePosition, sunTimesAt } from '../common/homePosition';
import { askAll } from '../common/reading/askAll';
import { DeviceValues } from '../common/reading/DeviceValues';
import { hearDevice } from '../common/reading/hearDevice';
import { giveLamps, type LampSetting, type LampTarget } from '../common/writes/giveLamps';
import { type Watched, waitFor } from '../common/writes/waitFor';
import { orTell } from '../common/writes/writeAll';
import { tellSilent } from '../common/writes/writeToUnits';
import { sunAt } from './points';
import { rhythmAt, rhythmSetting } from './rhythmAt';
import { type DayRhythm, type Place, pointsInPlaceOf, storedRhythm, storeRhythm } from './storedRhythm';

export type EditorState = {
  position?: HomePosition;
  /** The point whose light is being set. */
  selected: number;
  /** `point` sets what a form sets of a point in a dialog. */
  dialog?: 'leave' | 'timeNode' | 'switchOff' | 'point';
};

/** Each field of each point on its own, so that a late answer fills what the user has left alone. */
type Fields = { isOn: boolean } & Record<`${'level' | 'temp'}${number}`, number> & Record<`time${number}`, string>;

type Light = Pick<RhythmPoint, 'level' | 'temp' | 'time'>;

/** `astroList` are the points as they travel. */
type Held = Partial<DayRhythm> & { astroList?: readonly string[] };

/** Changes of points, by their places. */
type Changes = Iterable<[at: number, change: Partial<Light>]>;

const fieldsOf = (changes: Changes) =>
  Object.fromEntries(
    [...changes].flatMap(([at, { level, temp, time }]) => [
      [`level${at}`, level],
      [`temp${at}`, temp],
      [`time${at}`, time],
    ]),
  ) as Partial<Fields>;

const isValue = ({ status }: { status: number }) => (status & 0xff) === VALUE;

/** Edits the rhythm of a unit or a group: all that its two forms have in common. */
export abstract class RhythmEditor<Params extends Target, State extends EditorState> extends Screen<Params, State> {
  readonly copyOffer = new CopyOffer(this);
  protected readonly target = rhythmAt(this.params);
  private readonly values = new DeviceValues<Fields>(this);
  /**
   * The rhythm as it was found or last saved: as the lamp said itself, and of a group as the home remembers it. Done
   * leaves of it what the user left alone, and leaving without saving returns to it.
   */
  private found: Held = {};
  /** The lamp was sent something since: the light of a point, a test, or a rhythm that it didn't take whole. */
  private isSent = false;

  /** The points as this form shows and writes them. */
  protected abstract inForm(points: readonly RhythmPoint[]): RhythmPoint[];
  /** Whether the network has something that keeps the lamps' clocks right. */
  protected abstract hasTimeNode(): boolean;
  protected abstract positionKnown(): void;
  protected pointsRead() {}
  protected stored(_rhythm: DayRhythm) {}
  protected copyDeclined() {}

  /** How long lamps need between the setting and its points, in ms. */
  protected readonly moment: number = 0;

  protected mayWrite() {
    return true;
  }

  /** A group is never asked. */
  private get isAsked() {
    return !this.params.isGroup && !isDemo();
  }

  mounted() {
    if (this.isAsked) this.hearLamp();
    else {
      const { isOn = false, points } = storedRhythm(this.params);
      this.found = { isOn, points, astroList: points && astroTexts(points) };
    }
    followHomePosition(this, position => {
      this.setState({ position } as Partial<State>);
      this.positionKnown();
    });
  }

  // What is shown

  /** Unknown until the lamp or the home has told it. */
  get isOn() {
    return this.values.now.isOn ?? this.found.isOn;
  }

  get points() {
    return this.inForm(this.pointsOf(this.values.now));
  }

  get sun() {
    return sunAt(this.state.position);
  }

  private pointsOf(fields: Partial<Fields>) {
    return defaultRhythm().map((point, at) => ({
      ...point,
      level: fields[`level${at}`] ?? point.level,
      temp: fields[`temp${at}`] ?? point.temp,
      time: fields[`time${at}`] ?? point.time,
    }));
  }

  /** Shows what the home has kept; false when that is nothing. */
  protected load() {
    const { isOn, points } = storedRhythm(this.params);
    this.values.read({ isOn, ...fieldsOf(points?.entries() ?? []) });
    return isOn !== undefined || points !== undefined;
  }

  protected askLamp() {
    const { controlId, unitIndex } = this.params;
    const btAddr = String(controlId);
    const questions = [
      deviceWrite(btAddr, () => MeshUtil.dynamicGet(btAddr, unitIndex), 'onDynamicStatus', isValue),
      deviceWrite(btAddr, () => MeshUtil.astroRegGet(btAddr, unitIndex), 'onAstroRegStatus', isValue),
    ];
    if (this.isAsked) askAll(this, questions);
  }

  private hearLamp() {
    hearDevice(this, this.params, meshEvents, {
      // Once something was sent, the lamp may tell of that.
      onDynamicStatus: reply => {
        if (!isValue(reply) || (this.isSent && this.found.isOn !== undefined)) return;
        this.found.isOn = reply.enable === 1;
        this.values.read({ isOn: this.found.isOn });
      },
      onAstroRegStatus: reply => {
        if (!isValue(reply) || (this.isSent && this.found.points)) return;
        const astroList = reply.astroList.map(point => JSON.stringify(point));
        const stored = this.found.isOn ? undefined : pointsInPlaceOf(this.params, astroList);
        this.values.read(fieldsOf((stored ?? readAstro(reply.astroList)).entries()));
        this.found = { ...this.found, points: this.pointsOf(this.values.asRead), astroList };
        this.pointsRead();
      },
    });
  }

  // Editing. Nothing is written yet: the lamp only shows the light of a point.

  open(dialog: EditorState['dialog']) {
    this.setState({ dialog } as Partial<State>);
  }

  close = () => this.open(undefined);

  pressSwitch = () => {
    if (this.isOn) return this.open('switchOff');
    this.values.choose({ isOn: true });
    if (!this.hasTimeNode()) this.open('timeNode');
  };

  switchOff = () => {
    this.close();
    this.values.choose({ isOn: false });
  };

  select(selected: number) {
    this.setState({ selected } as Partial<State>);
    const { level, temp } = this.points[selected];
    // There is no rhythm to return to where none runs.
    this.isSent ||= this.found.isOn !== false;
    this.target.light(level, temp, FINAL);
  }

  setLevel = (level: number, type: number) => {
    this.target.level(level, type);
    if (type === FINAL) this.keep({ level });
  };

  setTemp = (temp: number, type: number) => {
    this.target.light(this.points[this.state.selected].level, temp, type);
    if (type === FINAL) this.keep({ temp });
  };

  /** The night light ends as it begins. */
  private keep(light: Partial<Light>) {
    const { selected } = this.state;
    const points = selected === NIGHT ? [NIGHT, NIGHT_END] : [selected];
    this.change(points.map(at => [at, light]));
  }

  protected change(changes: Changes) {
    this.values.choose(fieldsOf(changes));
  }

  // Writing

  private get place(): Place {
    const { longitude = 0, latitude = 0 } = this.state.position ?? {};
    return { longitude, latitude };
  }

  /** What Done writes; nothing while that isn't known. What the user left alone is written as the lamp has it. */
  private get chosen(): Required<Held> | undefined {
    const { found, values, isAsked } = this;
    const isOn = values.asChosen.isOn ?? found.isOn;
    if (isOn === undefined || (isOn && isAsked && !found.points)) return undefined;

    const changed = Object.keys(values.asChosen).filter(name => name !== 'isOn');
    // A day that follows the sun does so until one of its times is set.
    const keepsTimes = isAsked && found.isOn && !changed.some(name => name.startsWith('time'));
    const points = keepsTimes ? this.pointsOf(values.now) : this.points;
    const isAsItWas = keepsTimes && changed.length === 0;
    return { isOn, points, astroList: (isAsItWas && found.astroList) || astroTexts(points) };
  }

  private settingOf({ isOn, astroList }: Pick<Required<Held>, 'isOn' | 'astroList'>, hasPoints = isOn) {
    const sunTimes = sunTimesAt(this.state.position);
    return rhythmSetting({ isOn, sunTimes, astroList }, { hasPoints, moment: this.moment });
  }

  /** The lamp or the group. */
  private get row(): LampTarget {
    const { controlId, unitIndex: index, isGroup } = this.params;
    return { controlId, index, isGroup };
  }

  private give = (setting: LampSetting, watched?: Partial<Watched>) =>
    giveLamps([this.row], setting, { ...watched, together: ASKED_AT_ONCE });

  /** For the lamp or the group, and the lamps of the group that have it. */
  private store(rhythm: DayRhythm, lamps: readonly LampTarget[] = []) {
    storeRhythm([this.row, ...lamps], { ...rhythm, inLamp: this.found.astroList }, this.place);
    this.stored(rhythm);
  }

  private sayUnanswered() {
    this.askLamp();
    toastShort(I18n.t('lamp_unanswered'));
  }

  done = async () => {
    if (!isInMesh() || !this.mayWrite()) return;
    const { chosen } = this;
    if (!chosen) return this.sayUnanswered();
    this.isSent = true;
    const { USING_NET } = constant;
    const { taken, lacking } = await waitFor(this, watched => this.give(this.settingOf(chosen), watched));
    if (constant.USING_NET !== USING_NET) return;
    if (this.params.isGroup) tellSilent(lacking.flatMap(({ name }) => name ?? []));
    else orTell(lacking.length === 0);
    if (taken.length === 0 && lacking.length > 0) return;

    const { isOn, points, astroList } = chosen;
    this.found = isOn ? chosen : { ...this.found, isOn, points: this.found.points && points };
    this.isSent = false;
    this.store({ isOn, points }, taken);
    const sent = { isCircle: isOn, data: points, astroList: [...astroList], sunTimes: sunTimesAt(this.state.position) };
    this.copyOffer.open(
      () => this.navigation.navigate('RhythmSyncDevices', { ...sent, ...this.place, key: this.navigation.key }),
      () => this.copyDeclined(),
    );
  };

  /** Has the rhythm run as it is shown, whatever its switch says. False, and the user is told, when it can't. */
  protected async writeForTest() {
    if (!isInMesh() || !this.mayWrite()) return false;
    if (this.isAsked && !(this.found.points && this.found.isOn !== undefined)) {
      // What isn't known couldn't be put back.
      this.sayUnanswered();
      return false;
    }
    this.isSent = true;
    const setting = this.settingOf({ isOn: true, astroList: astroTexts(this.points) });
    const { controlId, unitIndex, isGroup } = this.params;
    if (isGroup) return setting.tellGroup(Number(controlId));
    return orTell(await confirm(setting.writesOf(String(controlId), unitIndex), { life: this }));
  }

  backPressed() {
    this.open('leave');
    return true;
  }

  leave = () => {
    this.close();
    if (this.mayWrite()) this.restore();
    this.navigation.goBack();
  };

  /** Writing the rhythm as it was ends the previews. */
  private async restore() {
    const { isOn, points, astroList } = this.found;
    if (isOn === undefined) return;
    const { isSent } = this;
    const setting = this.settingOf({ isOn, astroList: astroList ?? [] }, astroList !== undefined);
    const { isGroup } = this.params;
    const give = isGroup && isOn ? this.giveUntilCommand : this.give;
    const giving = isSent && give(isGroup && !isOn ? this.leavingOwn(setting) : setting);
    if (!points) return;
    if (!isGroup) {
      if (isOn || isSent || this.isAsked) this.store({ isOn, points });
    } else if (giving && isOn) {
      const { taken } = await giving;
      if (taken.length > 0) this.store({ isOn, points }, taken);
    }
  }

  /** A group's own message has its lamps return. What they are told singly after it must not undo what the user sets next. */
  private giveUntilCommand = async (setting: LampSetting) => {
    const life = new Life();
    life.listen(appEvents, 'unit_commanded', () => life.end());
    const given = await this.give(setting, { life });
    life.end();
    return given;
  };

  /** That a group has none doesn't say that none runs: its lamps may have their own, and get it again. */
  private leavingOwn = (setting: LampSetting): LampSetting => ({
    ...setting,
    writesOf: (btAddr, unit) => {
      const { isOn, points } = storedRhythm({ controlId: btAddr, unitIndex: unit, isGroup: false });
      const own = isOn && points && this.settingOf({ isOn, astroList: astroTexts(points) });
      return (own || setting).writesOf(btAddr, unit);
    },
  });
}

export type AnyEditor = RhythmEditor<Target, EditorState>;
