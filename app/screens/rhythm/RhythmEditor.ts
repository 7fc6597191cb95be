import { defaultRhythm } from '../../core/home/groups';
import type { RhythmPoint } from '../../core/home/homeTypes';
import type { Target } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { MeshUtil } from '../../mesh/MeshUtil';
import { astroTexts, NIGHT, NIGHT_END, readAstro } from '../../mesh/rhythm/astro';
import { VALUE } from '../../mesh/vendor/replyStatus';
import { meshEvents } from '../../platform/mesh';
import { FINAL } from '../colour/lamp';
import { CopyOffer } from '../common/copy/CopyOffer';
import { followHomePosition, type HomePosition, sunTimesAt } from '../common/homePosition';
import { DeviceValues } from '../common/reading/DeviceValues';
import { hearDevice } from '../common/reading/hearDevice';
import { sunAt } from './points';
import { rhythmAt } from './rhythmAt';
import { type DayRhythm, type Place, storedRhythm, storeRhythm } from './storedRhythm';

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

/** Edits the rhythm of a unit or a group: all that its two forms have in common. */
export abstract class RhythmEditor<Params extends Target, State extends EditorState> extends Screen<Params, State> {
  readonly copyOffer = new CopyOffer(this);
  protected readonly target = rhythmAt(this.params);
  private readonly values = new DeviceValues<Fields>(this);
  /** What the lamp is known to hold, because it said so or was told here. Leaving without saving returns to it. */
  private confirmed: Partial<DayRhythm> = {};
  private hasWritten = false;

  /** The points as this form shows and writes them. */
  protected abstract inForm(points: readonly RhythmPoint[]): RhythmPoint[];
  /** Whether the network has something that keeps the lamps' clocks right. */
  protected abstract hasTimeNode(): boolean;
  protected abstract positionKnown(): void;
  protected pointsRead() {}
  protected stored(_rhythm: DayRhythm) {}
  protected copyDeclined() {}

  protected mayWrite() {
    return true;
  }

  protected sendPoints(texts: readonly string[]) {
    this.target.points(texts);
  }

  mounted() {
    if (!this.params.isGroup) this.hearLamp();
    followHomePosition(this, position => {
      this.setState({ position } as Partial<State>);
      this.positionKnown();
    });
  }

  // What is shown

  get isOn() {
    return this.values.now.isOn ?? false;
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

  /** A group is never asked. */
  protected askLamp() {
    const { isGroup, controlId, unitIndex } = this.params;
    if (isGroup) return;
    MeshUtil.dynamicGet(String(controlId), unitIndex);
    MeshUtil.astroRegGet(String(controlId), unitIndex);
  }

  private hearLamp() {
    // After a write an answer is out of date, or tells of the loop test, which switches the rhythm on.
    const isNews = ({ status }: { status: number }) => (status & 0xff) === VALUE && !this.hasWritten;
    hearDevice(this, this.params, meshEvents, {
      onDynamicStatus: reply => {
        if (!isNews(reply)) return;
        this.confirmed.isOn = reply.enable === 1;
        this.values.read({ isOn: this.confirmed.isOn });
      },
      onAstroRegStatus: reply => {
        if (!isNews(reply) || reply.astroList.length === 0) return;
        this.values.read(fieldsOf(readAstro(reply.astroList).entries()));
        this.confirmed.points = this.pointsOf(this.values.asRead);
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

  private send({ isOn, points }: DayRhythm) {
    const sent = { sunTimes: sunTimesAt(this.state.position), astroList: astroTexts(points) };
    this.target.turn(isOn, sent.sunTimes);
    if (isOn) this.sendPoints(sent.astroList);
    return sent;
  }

  private store(rhythm: DayRhythm) {
    storeRhythm([this.params], rhythm, this.place);
    this.stored(rhythm);
  }

  private confirmShown(): DayRhythm {
    const rhythm = { isOn: this.isOn, points: this.points };
    this.confirmed = { ...rhythm };
    this.hasWritten = true;
    return rhythm;
  }

  done = () => {
    if (!this.mayWrite()) return;
    const rhythm = this.confirmShown();
    const sent = this.send(rhythm);
    this.store(rhythm);
    const copy = { isCircle: rhythm.isOn, data: rhythm.points, ...sent, ...this.place, key: this.navigation.key };
    this.copyOffer.open(
      () => this.navigation.navigate('RhythmSyncDevices', copy),
      () => this.copyDeclined(),
    );
  };

  /** Has the rhythm run as it is shown, whatever its switch says; false when it can't be written. */
  protected writeForTest() {
    if (!this.mayWrite()) return false;
    this.send({ ...this.confirmShown(), isOn: true });
    return true;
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
  private restore() {
    const stored = storedRhythm(this.params);
    // That the home knows of none doesn't say that none runs: the members of a group may have their own.
    const { isOn = stored.isOn || undefined, points = stored.points } = this.confirmed;
    if (isOn === undefined || !points) return;
    const rhythm = { isOn, points: this.inForm(points) };
    this.send(rhythm);
    this.store(rhythm);
  }
}

export type AnyEditor = RhythmEditor<Target, EditorState>;
