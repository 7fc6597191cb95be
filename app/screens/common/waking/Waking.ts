import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { isJoined } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import type { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { DeviceFunctionUtil } from '../../../mesh/DeviceFunctionUtil';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import { isInMesh } from '../guards';
import { Vigil, type WakeReport } from './Vigil';

const ASK_MS = 1000;
/** A device that is taken to be awake may have fallen asleep: after so many questions the user is asked too. */
const QUESTIONS_BEFORE_PROMPT = 3;
/** Enough for the next screen to open. */
const HAND_OVER_MS = 3000;

/** A controller is only looked at: the user is asked when a row needs it, and nothing sends it to sleep. */
export type SleeperKind = 'panel' | 'sensor' | 'controller';

type Wishes = {
  /**
   * The screen's question, which is sent every second until the screen calls `answered`. Without one the device is
   * pinged until it tells who it is.
   */
  ask?(): void;
  /** The device has told who it is: when it woke, and after each ping. */
  onFound?(report: WakeReport): void;
};

/** "61725 1.8" */
export const versionOf = ({ appid, verMajor, verMinor }: WakeReport) => `${appid} ${verMajor}.${verMinor}`;

export const featuresOf = ({ appid, verMajor, verMinor }: WakeReport) =>
  DeviceFunctionUtil.getDeviceFunction(appid, verMajor, verMinor);

/** A screen's side of waking a battery device. `WakePrompt` draws it. Before `start` it does nothing. */
export class Waking {
  kind: SleeperKind = 'panel';
  isPrompting = false;

  /** The user is to wake the device, now or once the phone is back in the network. */
  private isWanted = false;
  private vigil?: Vigil;
  private ask = () => {};
  private endAsking = () => {};

  constructor(private readonly screen: Pick<Screen, 'redraw' | 'listen' | 'every' | 'untilEnd'>) {}

  get isAwake() {
    return this.vigil?.isAwake ?? false;
  }

  /** What the device has told this screen, or one below it. */
  get report() {
    return this.vigil?.report;
  }

  /** Empty until the device has told it. */
  get version() {
    return this.report ? versionOf(this.report) : '';
  }

  start(btAddr: AddressText, kind: SleeperKind, { ask, onFound }: Wishes = {}) {
    const vigil = Vigil.over(btAddr);
    const ping = () => LowPowerUtil.pingLowPower(btAddr);
    let isFirstReport = !vigil.report;
    this.vigil = vigil;
    this.kind = kind;
    this.ask = ask ?? ping;
    vigil.endsInSleep ||= kind !== 'controller';
    const letGo = vigil.hold({
      found: (report, isNews) => {
        if (kind !== 'controller') this.adaptTo(report, isFirstReport);
        isFirstReport = false;
        if (!ask) this.answered();
        else if (isNews) this.keepAsking();
        this.close();
        onFound?.(report);
      },
      changed: () => {
        // A device that was awake before the screen opened doesn't tell who it is unasked.
        if (vigil.isAwake && !vigil.report) ping();
        this.prompt(!vigil.isAwake && kind !== 'controller');
        if (!vigil.isAwake && !ask) this.keepAsking();
      },
    });
    this.screen.untilEnd(letGo);
    const followNetwork = () => this.isWanted && this.isPrompting !== isJoined() && this.prompt(true);
    this.screen.listen(meshEvents, 'onMeshStatus', followNetwork);
    this.screen.listen(appEvents, 'mesh_status', followNetwork);
    this.prompt(!vigil.isAwake && kind !== 'controller');
    this.keepAsking();
  }

  /** The answer to the screen's question has come: pings take the question's place. */
  answered() {
    if (!this.vigil) return;
    this.endAsking();
    this.vigil.renew();
    this.close();
  }

  /** For what can't be done while the device sleeps: asks the user to wake it, unless it is awake or has no battery. */
  needsAwake() {
    if (!this.vigil || this.isAwake) return true;
    this.prompt(true);
    return false;
  }

  /** The device stays awake until the work is over, even when the screen is gone by then. */
  async during<Result>(work: Promise<Result>) {
    const letGo = this.vigil?.hold();
    try {
      return await work;
    } finally {
      letGo?.();
    }
  }

  /** Before another screen for the same device takes the place of this one. */
  handOver() {
    this.vigil?.after(HAND_OVER_MS, this.vigil.hold());
  }

  confirm = () => {
    this.keepAsking();
    if (this.kind !== 'controller') this.close();
  };

  close = () => this.prompt(false);

  private prompt(isWanted: boolean) {
    this.isWanted = isWanted;
    // For an update the phone leaves the network itself
    this.isPrompting = isWanted && !constant.IS_UPDATE && isInMesh();
    this.screen.redraw();
  }

  private keepAsking() {
    let questions = 0;
    const wasAwake = this.isAwake;
    this.endAsking();
    this.endAsking = this.screen.every(ASK_MS, () => {
      if (++questions === QUESTIONS_BEFORE_PROMPT && wasAwake) this.prompt(true);
      this.ask();
    });
    this.ask();
  }

  /** No device report lists a battery device: only now is it known which formats its firmware takes. */
  private adaptTo(report: WakeReport, isFirstReport: boolean) {
    const features = featuresOf(report);
    DeviceFunctionUtil.IS_SYNC_CONTROL &&= features.includes(DeviceFunctionUtil.SYNC_CONTROL);
    if (this.kind === 'sensor') {
      DeviceFunctionUtil.IS_ONE_CMD_MULTI_DEVICES &&= features.includes(DeviceFunctionUtil.ONE_CMD_MULTI_DEVICES);
    }
    if (isFirstReport && report.profileVer === 0) toastShort(I18n.t('firmware_ota_tips1'));
  }
}
