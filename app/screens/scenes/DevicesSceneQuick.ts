/*
 * Lets the user tick devices in a chooser, then applies the choice by route: `type` 0 edits the
 * current net's quick list, `router` 0 changes an existing scene, and the rest hands the chosen
 * refs on to `SceneDetails`. The two edits merge through `changed`, so entries the chooser did not
 * touch survive. An existing scene is not stored here: its new member list waits in `members`
 * until unmounting passes it to the route's callback.
 */
import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet, editNet } from '../../core/home/homes';
import type { QuickEntry } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import type { SceneMember } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { isInMesh } from '../common/guards';
import type { ChooserTable } from '../common/targets/chooserTable';
import { TargetChooser } from '../common/targets/TargetChooser';
import { refOf, targetKey } from '../common/targets/targets';
import { waitFor } from '../common/writes/waitFor';
import { dropMembers, leaversOf } from './dropMembers';
import { withBlades } from './sceneItems';

type Params = Routes['DevicesSceneQuick'];
type State = { failed: readonly ControlRow[] };

/**
 * `kinds` and `inOneList` are set apart: with only IS_CURTAIN_TAB_SHOW on, curtains are offered
 * too, but not in one list with the lights.
 */
function tableFor(params: Params): ChooserTable {
  const { LIGHT_TYPE, CURTAIN_TYPE, IS_THEME_COMMERCE, IS_CURTAIN_TAB_SHOW } = constant;
  const kinds = IS_THEME_COMMERCE || IS_CURTAIN_TAB_SHOW ? [LIGHT_TYPE, CURTAIN_TYPE] : [LIGHT_TYPE];
  const tabs = { kinds, inOneList: IS_THEME_COMMERCE };
  if (params.type === 0) return { ...tabs, roomTick: 'apart', allTick: 'apart', chosen: currentNet()?.quick };
  return { ...tabs, allTick: 'target', ...(params.router === 0 ? { chosen: params.data } : { needsChoice: true }) };
}

const quickOf = ({ controlId, index, isGroup, apperanceType, name }: ControlRow): QuickEntry => ({
  controlId,
  type: isGroup ? 'group' : apperanceType,
  name,
  index,
});

/** The list as it was, less what the user has unticked and with what they have ticked. What wasn't on offer stays. */
function changed<Entry extends SceneMember>(
  entries: readonly Entry[],
  [before, now]: [before: readonly ControlRow[], now: readonly ControlRow[]],
  entryOf: (row: ControlRow) => Entry,
) {
  const [had, has] = [before, now].map(rows => new Set(rows.map(targetKey)));
  // With entries A, B, C, before A, B and now B, D, A goes because it was on offer and is no
  // longer ticked, while C stays because it never was. D is appended below, giving B, C, D. Kept
  // entries are the old objects, not rebuilt from their rows.
  const kept = entries.filter(entry => has.has(targetKey(entry)) || !had.has(targetKey(entry)));
  const known = new Set(kept.map(targetKey));
  return [...kept, ...now.filter(row => !known.has(targetKey(row))).map(entryOf)];
}

/** Chooses the quick controls of the home tab, or the members of a scene. */
export class DevicesSceneQuick extends Screen<Params, State> {
  state: State = { failed: [] };

  readonly chooser = new TargetChooser(tableFor(this.params));

  /** For the scene's own screen. Once units have left the scene, it has to know, also when the user backs out. */
  private members?: SceneMember[];

  mounted() {
    this.chooser.open(this);
  }

  unmounted() {
    const { params } = this;
    // The callback gets undefined if no save got as far as setting `members`.
    if (params.type === 1 && params.router === 0) params.callback(this.members);
  }

  confirm = () => {
    const { params, chooser } = this;
    if (!currentNet()) return;
    if (params.type === 0) this.saveQuick();
    else if (params.router === 0) this.saveScene(params.sceneId, params.data);
    else {
      const { sceneId, name, icon } = params;
      this.navigation.replace('SceneDetails', { sceneId, name, icon, devices: chooser.chosen.map(refOf) });
    }
  };

  private saveQuick() {
    const { startTargets, targets } = this.chooser;
    editNet(net => {
      net.quick = changed(net.quick, [startTargets, targets], quickOf);
    });
    appEvents.emit('create', HomeChange.QUICK_CONTROLS);
    this.navigation.goBack();
  }

  private async saveScene(sceneId: number, members: readonly SceneMember[]) {
    const net = currentNet();
    const { chosen, removed } = this.chooser;
    const leavers = net && leaversOf(net, sceneId, removed, chosen);
    let failed: readonly ControlRow[] = [];
    // The mesh is needed only when units have to leave; other changes go straight to the merge.
    if (leavers?.units.length) {
      if (!isInMesh()) return;
      const wait = { tip: 'loading_tip2', count: leavers.units.flatMap(withBlades).length } as const;
      const outcome = await waitFor(this, watched => dropMembers(sceneId, leavers, watched), wait);
      // With an unknown outcome `members` is left as it was and the screen stays open.
      if (!outcome.isKnown) return;
      failed = outcome.failed;
    }
    // Only removed rows count as "before", so other members stay. Failed rows are put back into
    // "now": with A and B removed and A failed, B goes and A remains a member.
    this.members = changed(members, [removed, [...chosen, ...failed]], refOf);
    if (failed.length === 0) return this.finish();
    // The screen stays open to show the failures; `members` is already set, so leaving by any
    // route still reports the units that left.
    this.setState({ failed });
    toastShort(I18n.t('scene_fail_toast'));
  }

  finish = () => this.navigation.goBack();

  closeFailed = () => this.setState({ failed: [] });
}
