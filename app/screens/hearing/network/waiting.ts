import { RemoteUtil } from '../../../cloud/RemoteUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import { LoadStatus, MeshStatus } from '../../../core/meshStatus';
import { Loading } from '../../../core/screen/Loading';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind, loadingKind, outlastsReading } from '../../../core/screen/loadingKinds';
import { toastShort } from '../../../core/screen/ToastUtil';
import { ScanUtil } from '../../../devices/ScanUtil';
import type { TextKey } from '../../../i18n/en';
import { meshEvents } from '../../../platform/mesh';
import type { HomePage } from '../HomePage';

const JOIN_MS = 10_000;
const READ_MS = 30_000;
const CHOSEN_JOIN_MS = 8000;
const SHORT_MS = 5000;

const { NONE, JOIN, DELETE, ADD, ADD_ALL, GIVE_ROOMS } = LoadingKind;

/**
 * The loading overlay, as the app event `loading` asks for it. Whoever shows it may never hear an answer: it always
 * comes down when its time is up, and with the page. What the app is busy with (`LOADING_TYPE`) may outlast it.
 */
export function showWaiting(home: HomePage) {
  /** What the user waits for under the overlay; nothing while it is down. */
  let shown: number | undefined;
  let stopTimer = () => {};

  function hide() {
    stopTimer();
    if (shown !== undefined) Loading.hidden();
    shown = undefined;
  }

  function giveTime(ms: number, after = tellTimeIsUp) {
    stopTimer();
    if (shown !== undefined) Loading.endsWithin(ms);
    stopTimer = home.after(ms, () => {
      const kind = shown;
      hide();
      after(kind);
    });
  }

  function tellTimeIsUp(kind = NONE) {
    const { failed } = loadingKind(kind);
    if (kind === ADD) ScanUtil.scanStopDevice();
    if (kind === DELETE) constant.DELETE_BTADDR = '';
    if (kind === ADD_ALL) home.setState({ dialog: 'flashing' });
    if (failed) toastShort(I18n.t(failed));
  }

  /** While it is up, its text and time stay; a new kind only changes what is told at the end. */
  function show(kind: number, ms: number, tip?: TextKey) {
    constant.LOADING_TYPE = kind;
    const isUp = shown !== undefined;
    shown = kind;
    if (isUp) return;
    Loading.show(tip);
    giveTime(ms);
  }

  listenAll(home, appEvents, {
    loading(kind) {
      if (kind === NONE) return hide();
      const { ms = constant.LOADING_TIME, tip } = loadingKind(kind);
      show(kind, ms, tip);
    },
    // The cloud has found the home, so a join by Bluetooth that comes to nothing is no failure.
    mesh_status(status) {
      if (status === MeshStatus.JOINED && shown === undefined) stopTimer();
    },
    add_mesh() {
      if (shown === undefined) show(JOIN, CHOSEN_JOIN_MS);
    },
  });

  listenAll(home, meshEvents, {
    onMeshStatus(status) {
      if (![JOIN, ADD, ADD_ALL, GIVE_ROOMS].includes(constant.LOADING_TYPE)) constant.LOADING_TYPE = JOIN;
      const kind = constant.LOADING_TYPE;
      switch (status) {
        case MeshStatus.JOINED:
          if (kind === ADD) hide();
          else if (shown !== undefined) giveTime(loadingKind(kind).ms ?? JOIN_MS);
          else stopTimer();
          // It has come back by itself.
          if (home.state.dialog === 'joinFailed') home.setState({ dialog: undefined });
          break;
        case MeshStatus.JOINING:
          if (!RemoteUtil.isRemote()) giveTime(JOIN_MS, () => toastShort(I18n.t('toast5')));
          break;
        case MeshStatus.FAILED:
          // A join that isn't part of adding speaks by its time-out.
          if (kind === JOIN) break;
          hide();
          home.setState({ dialog: 'joinFailed' });
          break;
        case MeshStatus.WRONG_PASSWORD:
          hide();
          if (!constant.LOGIN_MESH) toastShort(I18n.t('toast15'));
          break;
      }
    },

    load(status) {
      if (status === LoadStatus.GO_ON) return hide();
      if (status === LoadStatus.WAIT) {
        if (shown === undefined) show(JOIN, SHORT_MS);
        return;
      }
      // A join that makes progress may go on: the names come next.
      if (shown === JOIN || shown === NONE) giveTime(READ_MS);
      const isOver = status === LoadStatus.PING_FINISHED && !outlastsReading(constant.LOADING_TYPE);
      if (!isOver) return;
      constant.LOADING_TYPE = NONE;
      if (shown !== undefined) shown = NONE;
    },
  });

  home.untilEnd(() => {
    hide();
    constant.LOADING_TYPE = JOIN;
  });
}

/** The names of the network have been read, or can't be: whoever waited for that may go on. */
export function endReading() {
  if (!outlastsReading(constant.LOADING_TYPE)) appEvents.emit('loading', NONE);
}
