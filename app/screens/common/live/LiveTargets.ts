import { Cell } from '../../../core/Cell';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { isOffline } from '../../../core/home/reach';
import { unitKey } from '../../../core/home/unitKey';
import { byKey } from '../../../core/indexed';
import { keepSame } from '../../../core/keepSame';
import type { LampParams, LampResult } from '../../../core/screen/routeTypes';
import type { Screen } from '../../../core/screen/Screen';
import { type Curtains, drawCurtain, moveCurtain, stopCurtain } from '../../../devices/curtainControl';
import { dimRow, switchRow } from '../../../devices/rowControl';
import type { RowActions } from '../cards/DeviceRow';
import { canSend, isReachable } from '../guards';
import { targetKey } from '../targets/targets';
import {
  captured,
  colourOf,
  extrasOf,
  type GivenTarget,
  knownOf,
  type LiveRow,
  lightOf,
  rowFinder,
  type Values,
  withValues,
} from './liveRows';

/** What a screen says about its list. */
export type LiveTable = {
  /** The screen's route, by which the colour screen knows what to offer. */
  router: string;
  /**
   * What a row shows is what is stored.
   * - `follows`: what the devices do, and given values only while they are offline.
   * - `keeps`, unless told: the same, until the user sets something else, which stays.
   * - `sets`: the given values, until the user sets something else; that is sent too.
   * - `edits`: the same, but nothing is sent.
   */
  way?: 'follows' | 'keeps' | 'sets' | 'edits';
  order?: (a: LiveRow, b: LiveRow) => number;
  /** Told of each row when it first appears. */
  onListed?: (row: LiveRow) => void;
  /** The colour screen of this theme. */
  colourRoute?: 'ColorControl' | 'RobotColorControl';
  /** Gives curtains with blades a button. */
  openBlades?: (row: LiveRow) => void;
  /** A line at the foot of a card that opens more; none where it has no text. */
  more?: { text(row: LiveRow): string | undefined; open(row: LiveRow): void };
};

const FULL = 100;

/**
 * Chosen targets as live controls: the user brings each into the state that a scene, a key, a sensor or a timer is to
 * recall. A screen opens it when it is mounted, draws it with `LivePage`, and at "Done" takes `captured`.
 */
export class LiveTargets implements RowActions {
  readonly rows = new Cell<readonly LiveRow[]>([]);
  readonly openBlades?: RowActions['openBlades'];

  private targets: readonly GivenTarget[] = [];
  /** By key, what holds over anything that the lamps report. Every target that has been listed has an entry. */
  private readonly kept = new Map<string, Values>();

  constructor(
    private readonly screen: Pick<Screen, 'listen' | 'navigation'>,
    readonly table: LiveTable,
  ) {
    this.openBlades = table.openBlades;
  }

  private get way() {
    const { way = 'keeps' } = this.table;
    // The units of the demo home keep less of a colour than is set here.
    return way === 'follows' && isDemo() ? 'keeps' : way;
  }

  /** Lists the targets, and follows the network as long as the screen lives. */
  open(targets: readonly GivenTarget[]) {
    this.screen.listen(appEvents, 'groups_info', () => this.refresh());
    this.show(targets);
  }

  /** Lists other targets, as the chooser hands them back. Those that stay keep their values. */
  show(targets: readonly GivenTarget[]) {
    const before = byKey(this.targets, targetKey);
    const now = byKey(targets, targetKey);
    this.targets = [...now].map(([key, target]) => before.get(key) ?? target);
    for (const key of before.keys()) {
      if (!now.has(key)) this.kept.delete(key);
    }
    this.refresh();
  }

  refresh() {
    const net = currentNet();
    if (!net) return;
    const find = rowFinder(net);
    const known = new Set(this.kept.keys());
    const rows = this.targets.flatMap(target => {
      const row = find(target);
      return row ? [this.rowOf(row, target)] : [];
    });
    const { order, onListed } = this.table;
    const next = keepSame(this.rows.value, order ? rows.sort(order) : rows, unitKey);
    if (next !== this.rows.value) this.rows.set(next);
    for (const row of next) {
      if (!known.has(unitKey(row))) onListed?.(row);
    }
  }

  private rowOf(reported: ControlRow, given: GivenTarget): LiveRow {
    // The fade that a lamp has by itself is none of its target's.
    const row = { ...reported, transitionTime: undefined };
    const key = unitKey(row);
    const follows = this.way === 'follows' || this.way === 'keeps';
    const own = follows ? {} : { ...lightOf(row), ...lightOf(given) };
    const kept = this.kept.get(key) ?? { ...own, ...extrasOf(given) };
    this.kept.set(key, kept);
    if (this.way === 'edits') return withValues({ ...row, isLine: 1 }, kept);
    return withValues(row, follows && isOffline(row) ? { ...lightOf(given), ...kept } : kept);
  }

  /** Keeps values of a target until "Done"; for those that are undefined the device counts again. */
  keep(target: GivenTarget, values: Values) {
    const key = targetKey(target);
    if (!this.kept.has(key)) return;
    this.kept.set(key, knownOf({ ...this.kept.get(key), ...values }));
    this.refresh();
  }

  /** The rows as they are to be stored: of `hue` and `temperature` the one that doesn't apply is -1. */
  get captured(): LiveRow[] {
    return this.rows.value.map(captured);
  }

  /** What the user has set; where the rows follow the devices, these will tell. */
  private set(target: GivenTarget, values: Values) {
    if (this.way !== 'follows') this.keep(target, values);
  }

  private get sends() {
    return this.way !== 'edits';
  }

  // What the cards do

  switchLight = (row: ControlRow) => {
    if (this.sends && !canSend(row)) return;
    const onOff = !row.onOff;
    // What is to come on needs a level: its own, where the device tells that.
    if (this.way === 'keeps') this.set(row, { onOff, level: onOff ? undefined : 0 });
    else this.set(row, onOff && row.level === 0 ? { onOff, level: FULL } : { onOff });
    if (this.sends) switchRow(row, onOff);
  };

  dimLight = (row: ControlRow, level: number, isFinal: boolean) => {
    if (isFinal) this.set(row, { level, onOff: level > 0 });
    if (this.sends) dimRow(row, level, isFinal);
  };

  openColours = (row: LiveRow) => {
    if (!isReachable(row)) return;
    const { controlId, index: unitIndex, isGroup, name, isHsl, isCtl, delayTime, fyrdalSceneMode } = row;
    const lamp: LampParams = {
      controlId,
      unitIndex,
      isGroup,
      name,
      isHsl,
      isCtl,
      item: row,
      router: this.table.router,
      time: row.transitionTime,
      delayTime,
      fyrdalSceneMode,
      callback: result => this.takeColours(row, result),
    };
    this.screen.navigation.navigate(this.table.colourRoute ?? 'ColorControl', lamp);
  };

  private takeColours(row: ControlRow, result: LampResult) {
    if (!this.sends) return;
    const { level } = result;
    this.set(row, { ...colourOf(result), ...(level !== undefined && { level, onOff: level > 0 }) });
    this.keep(row, extrasOf(result));
  }

  moveCurtain = (curtains: Curtains, level: number) => {
    this.set(curtains, { level, onOff: level > 0 });
    if (this.sends) moveCurtain(curtains, level);
  };

  drawCurtain = (curtains: Curtains, isOpen: boolean) => {
    this.set(curtains, { level: isOpen ? FULL : 0, onOff: isOpen });
    if (this.sends) drawCurtain(curtains, isOpen);
  };

  stopCurtain = (curtains: Curtains) => {
    if (!this.sends) return;
    stopCurtain(curtains);
    this.set(curtains, { level: undefined, onOff: undefined });
  };

  // Panels and sensors are no targets.
  openPanel() {}
  openSensor() {}
}
