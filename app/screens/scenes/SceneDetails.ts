/*
 * Lets the members of a scene be edited as live rows and then stores them. Mounting fills the list
 * from the members in the route or, without those, from the stored scene, whose units then go to
 * `showScene`. Edits come back from the settings pages through callbacks into the list. `save`
 * hands `storeScene` a reader of fresh rows and `settle`, which prepares the units and may wait.
 * What comes out decides whether the screen leaves or shows the failed rows; `isStoring` and
 * `isWaiting` govern the back press meanwhile.
 */
import { constant } from '../../core/constant';
import { durationText } from '../../core/durationText';
import { currentNet } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import { byKey } from '../../core/indexed';
import { Loading } from '../../core/screen/Loading';
import type { Routes } from '../../core/screen/routes';
import type { SceneMember } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { ensureCommands } from '../../devices/expectedState';
import { isInMesh, isReachable } from '../common/guards';
import { LiveTargets } from '../common/live/LiveTargets';
import type { GivenTarget, LiveRow } from '../common/live/liveRows';
import { sceneIn } from '../common/scenes/scenes';
import { refOf, targetKey } from '../common/targets/targets';
import { type Watched, waitFor } from '../common/writes/waitFor';
import { hasBlades, rowsFor, timesOf } from './sceneItems';
import { showScene } from './showScene';
import { storeScene, unitsToStore } from './storeScene';

type State = { failed: readonly LiveRow[] };

const hasColours = ({ isHsl, isCtl }: LiveRow) => isHsl || isCtl;

function timesText(row: LiveRow) {
  const { transitionTime, delayTime } = timesOf(row);
  const delay = `${I18n.t('scene_delay_time')}: ${durationText(delayTime)}`;
  // A fade of 0 is left out, so such a row shows its delay alone.
  return transitionTime > 0 ? `${delay} · ${I18n.t('switch_light_time')}: ${durationText(transitionTime)}` : delay;
}

/** The members of a scene as live controls: what they show at "Done" is what the scene recalls. */
export class SceneDetails extends Screen<Routes['SceneDetails'], State> {
  state: State = { failed: [] };

  readonly list = new LiveTargets(this, {
    router: 'SceneDetails',
    way: 'follows',
    colourRoute: constant.THEME_UID === constant.ROBOT_THEME_UID ? 'RobotColorControl' : 'ColorControl',
    openBlades: row => this.openSettings(row),
    more: { text: timesText, open: row => this.openSettings(row) },
  });

  /** The members come from the chooser: "Done" then leads to the home page. */
  private hasChosen = this.params.devices !== undefined;
  /**
   * Set for the whole of a save: it turns away a second "Done" and makes `backPressed` return
   * true, except during the wait in `settle`.
   */
  private isStoring = false;
  /** Lamps are still taking the scene: nothing is stored yet. */
  private isWaiting = false;
  /** For a scene that was stored before: the lamps show it while it is edited. */
  private settleScene?: ReturnType<typeof showScene>;

  mounted() {
    this.list.open(this.rowsFor(this.params.devices ?? this.storedItems));
    // Needs the list opened first, as the units come from its rows. For chosen members
    // `settleScene` stays undefined, which `settle` relies on to tell the two cases apart.
    if (!this.hasChosen) this.settleScene = showScene(this, this.params, unitsToStore(this.list.rows.value));
  }

  private get storedItems() {
    return sceneIn(currentNet(), this.params.sceneId)?.item ?? [];
  }

  /** Half a scene is of no use to anybody. */
  backPressed() {
    return this.isStoring && !this.isWaiting;
  }

  private rowsFor(members: readonly GivenTarget[]) {
    const net = currentNet();
    return net ? rowsFor(net, members) : [];
  }

  choose = () => {
    const { sceneId, name } = this.params;
    const data = this.list.rows.value.map(refOf);
    const callback = (members?: SceneMember[]) => {
      if (!members) return;
      this.hasChosen = true;
      // A member the scene already has comes back as its stored item, a new one as the chooser
      // gave it. With A and B stored and B and C chosen, the list shows the stored B and the given
      // C.
      const stored = byKey(this.storedItems, targetKey);
      this.list.show(this.rowsFor(members.map(member => stored.get(targetKey(member)) ?? member)));
    };
    this.navigation.navigate('DevicesSceneQuick', { type: 1, router: 0, sceneId, name, data, callback });
  };

  /** Every member has a delay, and is given it where its other values are set. */
  private openSettings(row: LiveRow) {
    // Rows with colours branch off before the reachability check, which therefore covers just the
    // rest.
    if (hasColours(row)) return this.list.openColours(row);
    if (!isReachable(row)) return;
    const { controlId, index: unitIndex, isGroup, name } = row;
    const { transitionTime: time, delayTime } = timesOf(row);
    if (hasBlades(row)) {
      this.navigation.navigate('CurtainControl', {
        item: { ...row, delayTime },
        tag: 'SceneDetails',
        callback: ({ delayTime }) => this.list.keep(row, { delayTime }),
      });
    } else {
      // `SwitchLoadDelayTime` calls back when it unmounts, edited or not, so `keep` may get the
      // delay the row had already. Of the values passed, the delay alone is taken.
      const callback = ({ delayTime }: { delayTime: number }) => this.list.keep(row, { delayTime });
      this.navigation.navigate('SwitchLoadDelayTime', {
        controlId,
        unitIndex,
        isGroup,
        name,
        time,
        delayTime,
        callback,
      });
    }
  }

  private settle = async (units: readonly LiveRow[]) => {
    await ensureCommands(units, this.settleScene !== undefined);
    // Without `settleScene`, or when it resolves to nothing, the defaults mean no silent units and
    // no wait.
    const { silent = [], left = 0 } = (await this.settleScene?.(units)) ?? {};
    if (left > 0) {
      Loading.progress.set(undefined);
      Loading.endsWithin(left);
      this.isWaiting = true;
      await new Promise<void>(resolve => this.after(left, resolve));
      this.isWaiting = false;
    }
    return silent;
  };

  save = async () => {
    if (this.isStoring || !currentNet() || !isInMesh()) return;
    const { sceneId, name, icon } = this.params;
    // Refreshes before each read, so that the count below and `storeScene` work from current rows,
    // not from those at the press of "Done".
    const rowsNow = () => {
      this.list.refresh();
      return this.list.rows.value;
    };
    const store = (watched: Watched) => storeScene({ sceneId, name, icon }, rowsNow, this.settle, watched);
    this.isStoring = true;
    const { failed, isKnown } = await waitFor(this, store, {
      tip: 'loading_tip2',
      count: unitsToStore(rowsNow()).length,
    });
    // Cleared before the outcome is shown, so that "Done" works again if the screen stays.
    this.isStoring = false;
    this.setState({ failed });
    // With no failures but `isKnown` false, neither branch runs and the screen stays open.
    if (failed.length > 0) toastShort(I18n.t('scene_fail_toast'));
    else if (isKnown) this.leave();
  };

  leave = () => {
    if (this.hasChosen) this.navigation.popToTop();
    else this.navigation.goBack();
  };

  closeFailed = () => this.setState({ failed: [] });
}
