import { Cell } from '../../../core/Cell';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import type { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { switchRow } from '../../../devices/rowControl';
import type { TextKey } from '../../../i18n/en';
import { canSend } from '../guards';
import type { ChooserTable } from './chooserTable';
import { type KindList, listedRows, listOffer, type Offer, type Section } from './sections';
import { Ticks } from './Ticks';
import { roomKindOf, type TargetRef, targetKey, unitsOf } from './targets';

type Listing = Offer & { scenes: readonly SceneEntry[]; tab: number };

const tabNames: Record<string, TextKey> = { light: 'bottom2', curtain: 'bottom3', sensor: 'bottom4' };

/** Tells the user of a refusal, if there is one. */
function isRefused(refusal: TextKey | false | undefined) {
  if (refusal) toastShort(I18n.t(refusal));
  return !!refusal;
}

/**
 * Chooses units, groups and rooms, or a scene. A screen describes it in a table, opens it when it is mounted, draws it
 * with `ChooserPage` and in the end reads what was chosen.
 */
export class TargetChooser {
  /** What is listed. A tick leaves it alone, so that only the rows that it changes are drawn again. */
  readonly listing: Cell<Listing>;
  /** Counts the changes of the choice. */
  readonly changes = new Cell(0);
  /** The user has ticked or unticked something. */
  isTouched = false;

  private readonly ticks: Ticks;
  /** The ticks as they were given, to tell what the user has changed. */
  private readonly start: Ticks;
  /** The keys of the targets that were given by name. */
  private readonly named = new Set<string>();
  private readonly seen = new Set<string>();
  private sceneId?: number;

  constructor(readonly table: ChooserTable = {}) {
    this.ticks = new Ticks(table);
    this.start = new Ticks(table);
    this.sceneId = table.scenes?.chosen;
    const tab = this.sceneId === undefined ? 0 : this.tabs.length - 1;
    this.listing = new Cell<Listing>({ units: [], lists: [], scenes: [], tab });
    if (typeof table.chosen === 'object') this.name(table.chosen);
  }

  /** Lists the network, and follows it as long as the screen lives. */
  open(screen: Pick<Screen, 'listen'>) {
    // The last of the lists that go out after every report and every change of the demo home.
    screen.listen(appEvents, 'groups_info', () => this.refresh());
    this.refresh();
  }

  refresh() {
    const net = currentNet();
    if (!net) return;
    const ticked = new Set([...this.ticks.keys, ...this.start.keys]);
    const offer = listOffer(net, this.table, { ticked, named: this.named });
    const { chosen, scenes } = this.table;
    if (typeof chosen === 'function') this.tickNewRows(offer.lists.flatMap(listedRows), chosen);
    const own = scenes ? net.scene.filter(({ sceneId }) => sceneId < constant.SCENE_ALL_ON) : [];
    this.listing.set({ ...offer, scenes: own, tab: this.listing.value.tab });
    this.changed();
  }

  private give(key: string) {
    this.ticks.keys.add(key);
    this.start.keys.add(key);
  }

  private name(targets: readonly TargetRef[]) {
    for (const key of targets.map(targetKey)) {
      this.named.add(key);
      this.give(key);
    }
  }

  private tickNewRows(rows: readonly ControlRow[], isChosen: (row: ControlRow) => boolean) {
    for (const row of rows) {
      const key = this.ticks.keyOf(row);
      if (!this.seen.has(key) && isChosen(row)) this.give(key);
      this.seen.add(key);
    }
  }

  /** Ticks targets that became known late, such as those that a device was asked for. */
  preselect(targets: readonly TargetRef[]) {
    this.name(targets);
    this.refresh();
  }

  /** The choice has been carried out, as far as it could be: the chooser begins anew from the network as it is now. */
  restart() {
    for (const keys of [this.ticks.keys, this.start.keys, this.named, this.seen]) keys.clear();
    this.refresh();
  }

  private changed() {
    this.changes.set(this.changes.value + 1);
  }

  // Tabs

  /** Their names; one alone is not shown. */
  get tabs(): TextKey[] {
    const { kinds = [constant.LIGHT_TYPE], inOneList, parts, scenes } = this.table;
    const names = (inOneList || parts ? kinds.slice(0, 1) : kinds).map(kind => tabNames[kind]);
    return scenes ? [...names, 'scene_txt'] : names;
  }

  showTab = (tab: number) => {
    this.listing.set({ ...this.listing.value, tab });
    this.changed();
  };

  get isSceneTab() {
    return !!this.table.scenes && this.listing.value.tab === this.tabs.length - 1;
  }

  private get lists() {
    return this.listing.value.lists;
  }

  /** The lists of the tab on show. */
  get shownLists(): readonly KindList[] {
    if (this.isSceneTab) return [];
    const { tab } = this.listing.value;
    return this.table.inOneList ? this.lists : this.lists.slice(tab, tab + 1);
  }

  /** No tab has anything to choose. */
  get isEmpty() {
    return this.listing.value.scenes.length === 0 && this.lists.every(({ all, sections }) => !all && !sections.length);
  }

  // Choosing

  private listOf = (row: ControlRow) => this.lists.find(({ kind }) => kind === roomKindOf(row)) ?? this.lists[0];

  isRowChosen = (row: ControlRow) => this.ticks.hasRow(row, this.listOf(row));
  isSectionChosen = (section: Section, list: KindList) => this.ticks.hasSection(section, list);
  isAllChosen = (list: KindList) => this.ticks.hasAll(list);

  private toggle(target: ControlRow | undefined, isChosen: boolean, set: (isOn: boolean) => void) {
    if (!isChosen && target && isRefused(this.table.refuses?.(target))) return;
    set(!isChosen);
    this.isTouched = true;
    this.changed();
  }

  toggleRow(row: ControlRow) {
    this.toggle(row, this.isRowChosen(row), isOn => this.ticks.setRow(row, this.listOf(row), isOn));
  }

  toggleSection(section: Section, list: KindList) {
    this.toggle(section.room, this.isSectionChosen(section, list), isOn => this.ticks.setSection(section, list, isOn));
  }

  toggleAll(list: KindList) {
    this.toggle(list.all, this.isAllChosen(list), isOn => this.ticks.setAll(list, isOn));
  }

  toggleScene({ sceneId }: SceneEntry) {
    this.toggle(undefined, sceneId === this.sceneId, isOn => {
      this.sceneId = isOn ? sceneId : undefined;
    });
  }

  /** Whether a row's picture can be pressed. */
  canIdentify = ({ apperanceType }: ControlRow) =>
    this.table.identify !== false && apperanceType !== constant.SENSOR_TYPE && apperanceType !== constant.SWITCH_TYPE;

  /** Shows the user which one a row is. */
  identify(row: ControlRow) {
    if (!canSend(row)) return;
    if (this.table.identify) this.table.identify(row);
    else switchRow(row, !row.onOff);
  }

  // The result

  /** Every listed unit and group. */
  get rows() {
    return this.lists.flatMap(listedRows);
  }

  /** All that can be ticked: the rows, the rooms and the whole home. */
  get offered() {
    const rooms = this.lists.flatMap(({ all, sections }) => [all, ...sections.map(({ room }) => room)]);
    return [...rooms.filter(room => room !== undefined), ...this.rows];
  }

  /** The ticked units and groups, also those that a ticked room or "All devices" stands for. */
  get chosen() {
    return this.lists.flatMap(list => this.ticks.rows(list));
  }

  /** The choice in as few targets as can be: a ticked room, or the whole home, in place of its rows. */
  get targets() {
    return this.lists.flatMap(list => this.ticks.targets(list));
  }

  /** The same as it was at the start. */
  get startTargets() {
    return this.lists.flatMap(list => this.start.targets(list));
  }

  private difference(ticks: Ticks, other: Ticks) {
    return this.lists.flatMap(list => ticks.rows(list).filter(row => !other.hasRow(row, list)));
  }

  /** The rows that the user has ticked since the start. */
  get added() {
    return this.difference(this.ticks, this.start);
  }

  /** The rows that the user has unticked. */
  get removed() {
    return this.difference(this.start, this.ticks);
  }

  /** The offered units that rows stand for. */
  unitsOf(rows: readonly ControlRow[]) {
    return unitsOf(rows, this.listing.value.units);
  }

  /** The ticked scene. It is the choice while `isSceneTab`. */
  get scene() {
    return this.listing.value.scenes.find(({ sceneId }) => sceneId === this.sceneId);
  }

  /** How many things are chosen, as limits and devices count them. */
  get count() {
    if (this.isSceneTab) return this.scene ? 1 : 0;
    return ((this.table.roomTick ?? 'rows') === 'rows' ? this.chosen : this.targets).length;
  }

  /** Whether the choice can be taken; the user is told why not. */
  isValid() {
    const { needsChoice, limit } = this.table;
    if (needsChoice && this.count === 0) return !isRefused('toast9');
    return this.isSceneTab || !isRefused(limit?.(this.targets));
  }
}
