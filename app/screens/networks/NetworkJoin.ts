import { isSharedHome } from '../../core/cloudUse';
import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { currentHome } from '../../core/home/homes';
import type { HomeEntry } from '../../core/home/homeTypes';
import { MeshStatus } from '../../core/meshStatus';
import { listenAll } from '../../core/screen/listenAll';
import type { Screen } from '../../core/screen/Screen';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import type { TextKey } from '../../i18n/en';
import { type GroupName, GroupUtil } from '../../mesh/groupNames';
import { askAgain, askToJoin, joinHome, leaveNetwork, settleIn, takeIds } from '../../mesh/joinHome';
import { MeshUtil } from '../../mesh/MeshUtil';
import { meshEvents } from '../../platform/mesh';

/** A network has so long to let the phone in, and then to tell the names of its rooms. */
const JOIN_MS = 10_000;
const NAMES_MS = 30_000;

type GroupNames = { groupList: readonly GroupName[] };

type Outcome = { joined: () => void; refused: (why: TextKey) => void };

/**
 * Joins networks that aren't stored yet. Such a network becomes the current one as soon as it lets the phone in, because
 * what devices report is stored under the current one. When it refuses the phone, that returns to the home before.
 */
export class NetworkJoin {
  private running?: { home: HomeEntry; isIn: boolean; cancelTimeout: () => void };
  /** The phone has left its home for a network that refused it. */
  private isAway = false;

  constructor(
    private readonly screen: Screen<undefined, object>,
    private readonly outcome: Outcome,
  ) {}

  mounted() {
    listenAll(this.screen, meshEvents, {
      onMeshStatus: status => this.meshStatusChanged(status),
      groupNameManagementGet: names => this.namesArrived(names),
      allStoreGroupNames: names => this.namesArrived(MeshPrivateUtil.syncGroupsName(names)),
    });
  }

  start(home: HomeEntry) {
    if (this.running?.isIn) this.store();
    else this.end();
    const cancelTimeout = this.screen.after(JOIN_MS, () => this.refuse('toast3'));
    this.running = { home, isIn: false, cancelTimeout };
    askToJoin(home);
    constant.LOGIN_MESH = 1;
    appEvents.emit('add_mesh', 1);
  }

  /** The user tries no further, or leaves the screen. */
  stop() {
    if (this.running?.isIn) this.store();
    else if (this.running) this.giveUp();
    if (!this.isAway) return;
    this.isAway = false;
    const home = currentHome();
    if (home) joinHome(home);
  }

  private meshStatusChanged(status: number) {
    if (!this.running || this.running.isIn) return;
    if (status === MeshStatus.JOINED) this.letIn(this.running);
    else if (status === MeshStatus.FAILED) this.refuse('toast3');
    else if (status === MeshStatus.WRONG_PASSWORD) this.refuse('toast15');
  }

  private letIn(running: NonNullable<typeof this.running>) {
    running.isIn = true;
    settleIn(running.home);
    running.cancelTimeout();
    running.cancelTimeout = this.screen.after(NAMES_MS, () => this.finish());
  }

  private namesArrived(names: GroupNames) {
    // Before the phone is in, names still come from the network that it has left.
    if (this.running?.isIn) this.finish(names);
  }

  private finish(names?: GroupNames) {
    this.store(names);
    MeshUtil.getAllDevices();
    this.outcome.joined();
  }

  private refuse(why: TextKey) {
    this.giveUp();
    this.outcome.refused(why);
  }

  /** The joined network becomes a home. Names that come later are left to the home tab. */
  private store(names?: GroupNames) {
    const home = this.end();
    if (!home) return;
    const { accessMode, netData } = home;
    (constant.IS_THEME_COMMERCE ? GroupUtil : MeshUtil).groupNames(names ?? null, {
      ...netData[0],
      accessMode,
      themeUid: constant.MESH_THEME_UID,
    });
    takeIds();
    // Its devices know that it is shared, also where the cloud was silent.
    const stored = currentHome();
    if (stored && isSharedHome()) askAgain(stored);
    this.isAway = false;
    constant.LOGIN_MESH = 0;
    appEvents.emit('create', HomeChange.ENTERED);
  }

  private giveUp() {
    this.end();
    this.isAway = true;
    leaveNetwork();
  }

  private end() {
    const { home, cancelTimeout } = this.running ?? {};
    cancelTimeout?.();
    this.running = undefined;
    return home;
  }
}
