import { constant } from '../../core/constant';
import type { RhythmPoint } from '../../core/home/homeTypes';
import type { Routes } from '../../core/screen/routes';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { timesAt, withAllTimes } from './points';
import { type EditorState, RhythmEditor } from './RhythmEditor';
import type { DayRhythm } from './storedRhythm';

// In ms: a lamp needs a moment between its setting, its points and the start of its run.
const POINTS_AFTER = 500;
const RUN_AFTER = 2000;

const TEST_STEP_MS = 625;
const TEST_STEPS = 100;

type State = EditorState & {
  /** From 0 to 1, while the loop test runs. */
  progress?: number;
};

/** Edits a rhythm whose points stand at times of their own, on a dial of the day. */
export class RhythmNew extends RhythmEditor<Routes['RhythmNew'], State> {
  state: State = { selected: 0 };

  protected readonly moment = POINTS_AFTER;
  private hasTested = false;

  mounted() {
    this.load();
    super.mounted();
    if (!this.state.position) this.askLamp();
  }

  unmounted() {
    if (this.hasTested) this.target.fastRun(false);
  }

  protected positionKnown() {
    this.askLamp();
  }

  protected inForm(points: readonly RhythmPoint[]) {
    return withAllTimes(points, this.sun);
  }

  protected hasTimeNode() {
    return constant.IS_SET_TIME_SWITCH || gatewayAddress.isAnyKnown();
  }

  protected stored({ isOn }: DayRhythm) {
    if (isOn) FreshUIUtil.getAllDevicesStatus();
  }

  moveHandle = (minute: number, handle: number) => {
    this.change(timesAt(handle, minute).map(([at, time]) => [at, { time }]));
  };

  editPoint(point: number) {
    this.select(point);
    this.open('point');
  }

  /** The lamp runs through its day in a minute. */
  test = async () => {
    if (this.state.progress !== undefined) return;
    this.setState({ progress: 0 });
    if (!(await this.writeForTest())) return this.setState({ progress: undefined });
    this.after(RUN_AFTER, () => this.target.fastRun(true));

    let steps = 0;
    const stop = this.every(TEST_STEP_MS, () => {
      this.hasTested = true;
      const isOver = ++steps > TEST_STEPS;
      if (isOver) stop();
      this.setState({ progress: isOver ? undefined : steps / TEST_STEPS });
    });
  };
}
