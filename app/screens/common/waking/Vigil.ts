import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { Life } from '../../../core/Life';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { initSyncControl } from '../../../mesh/units/units';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';

export type WakeReport = MeshEvents['onLowPowerDeviceFound'];

/** A screen, or work that outlives one, that needs the device. */
export type Watcher = {
  /** `isNews`: it was asleep until now. */
  found?(report: WakeReport, isNews: boolean): void;
  changed?(): void;
};

/** Often enough to keep a device from falling asleep. */
const PING_MS = 25_000;
/** So many rounds after its last answer a device is left alone, to spare its battery. */
const ROUNDS = 10;

const vigils = new Map<AddressText, Vigil>();

// Whoever is left in another network can't be reached any more.
appEvents.addListener('join_mesh', () => {
  for (const vigil of vigils.values()) vigil.end();
});

/** Keeps one battery device awake for all who need it, and sends it to sleep when the last of them has gone. */
export class Vigil extends Life {
  static over(btAddr: AddressText) {
    const vigil = vigils.get(btAddr) ?? new Vigil(btAddr);
    vigils.set(btAddr, vigil);
    return vigil;
  }

  isAwake = false;
  /** What the device said of itself when it last woke or was pinged. */
  report?: WakeReport;
  /** Otherwise it is left to fall asleep by itself. */
  endsInSleep = false;

  private readonly watchers = new Set<Watcher>();
  private endPinging = () => {};

  private constructor(private readonly btAddr: AddressText) {
    super();
    this.listen(meshEvents, 'onLowPowerDeviceFound', report => report.btAddr === btAddr && this.found(report));
    // It tells its new version only when it next wakes.
    this.listen(appEvents, 'firmware_installed', image => {
      if (!this.report || image.btAddr !== btAddr) return;
      const { appId: appid, versionMajor: verMajor, versionMinor: verMinor } = image;
      this.report = { ...this.report, appid, verMajor, verMinor };
    });
    this.untilEnd(() => vigils.delete(btAddr));
  }

  /** The result lets go. */
  hold(watcher: Watcher = {}) {
    this.watchers.add(watcher);
    return () => {
      this.watchers.delete(watcher);
      if (this.watchers.size > 0 || vigils.get(this.btAddr) !== this) return;
      if (this.endsInSleep) LowPowerUtil.setLowPowerSleep(this.btAddr);
      // What its firmware lacks no longer counts.
      initSyncControl(constant.ALL_DEVICES_UNITS);
      this.end();
    };
  }

  /** The device has answered a question. */
  renew() {
    this.endPinging();
    let rounds = 0;
    this.endPinging = this.every(PING_MS, () => {
      if (++rounds < ROUNDS) return LowPowerUtil.pingLowPower(this.btAddr);
      this.endPinging();
      this.setAwake(false);
    });
    this.setAwake(true);
  }

  private found(report: WakeReport) {
    const isNews = !this.isAwake;
    this.report = report;
    LowPowerUtil.syncLowPowerTime(this.btAddr);
    if (isNews) this.renew();
    for (const watcher of [...this.watchers]) watcher.found?.(report, isNews);
  }

  private setAwake(isAwake: boolean) {
    if (isAwake === this.isAwake) return;
    this.isAwake = isAwake;
    for (const watcher of [...this.watchers]) watcher.changed?.();
  }
}
