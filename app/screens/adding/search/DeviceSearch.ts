import { constant } from '../../../core/constant';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { toastLong, toastShort } from '../../../core/screen/ToastUtil';
import { controlScanDevices, ScanUtil } from '../../../devices/ScanUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import type { SearchHost } from '../AddingHost';
import type { AddingPage, FoundDevice, Search } from '../AddingPage';
import { ScanTipsUtil } from '../ScanTipsUtil';
import type { RelayLink } from './RelayLink';

/** How long a device is listened to before its distance is judged. */
const JUDGE_MS = 3000;
/** Themes that list only so many new lamps take the strongest after this time. */
const LIMIT_MS = 10_000;
/** How long new devices are looked for without leaving the network. */
const RELAY_MS = 5000;

const byStrength = (a: ScanDataEntry, b: ScanDataEntry) => (b.rssi ?? 0) - (a.rssi ?? 0);

/** Looks for new devices and lets the user choose one. */
export class DeviceSearch {
  way: Search['way'] = 'nearby';

  /** By address, in the order in which they were found. */
  private devices = new Map<AddressText, FoundDevice>();
  /** What was heard of devices close to the phone since they were last judged, in dBm. */
  private readonly signals = new Map<AddressText, number[]>();
  private readonly timers: (() => void)[] = [];

  constructor(
    private readonly page: AddingPage<SearchHost>,
    /** Without it there is only the nearby way. */
    private readonly relay: RelayLink | undefined,
    private readonly add: (device: FoundDevice, way: Search['way']) => void,
  ) {}

  start(way: Search['way']) {
    this.way = way;
    constant.IS_SYNC_ALL_GROUP_NAME = constant.JOIN_MESH === 0;
    this.page.open({ kind: 'search', way, found: [], isOver: false, isLinked: false }, () => this.leave());
    this.listen();
  }

  /** Begins anew and forgets what was found. */
  listen = () => {
    this.stopTimers();
    this.devices.clear();
    this.signals.clear();
    this.page.change('search', { found: [], chosen: undefined, isOver: false });
    if (this.way === 'plain') return ScanUtil.scanDevice();
    if (this.way === 'relay') {
      this.relay?.close();
      ScanUtil.scanDevice();
      this.timers.push(this.page.after(RELAY_MS, () => this.link()));
      return;
    }
    ScanUtil.scanDeviceByNearby(true);
    this.timers.push(this.page.every(JUDGE_MS, () => this.judge()));
    if (this.page.host.kind === 'light' && constant.SCAN_DEVICE_NUM_THEME_UID.includes(constant.THEME_UID)) {
      this.timers.push(this.page.after(LIMIT_MS, () => this.limit()));
    }
  };

  hear(report: ScanDataEntry) {
    const { btAddr, rssi = 0, type, apperance } = report;
    const search = this.page.dialogOf('search');
    // What has to be touched tells its kind only then.
    const isNameless = apperance === 0 && type !== ProfileConstant.ZQ_TOUCH_DEVICE_TYPE_DISCOVERABLE;
    if (!search || search.isOver || !(isNameless || ScanTipsUtil.isWanted(this.page.host, apperance))) return;
    if (type === ProfileConstant.ZQ_TOUCH_DEVICE_TYPE_NEARBY) {
      if (rssi < 0) this.signals.set(btAddr, [...(this.signals.get(btAddr) ?? []), rssi]);
      return;
    }
    const known = this.devices.get(btAddr);
    this.devices.set(btAddr, known ? { ...known, rssi } : { ...report, isClose: false, isLit: false });
    // Reports come several times a second, and their strength isn't shown.
    if (!known) this.show();
  }

  private show() {
    const all = [...this.devices.values()];
    const close = all.filter(({ isClose }) => isClose);
    const ready = all.filter(({ isClose }) => !isClose);
    this.page.change('search', { found: this.page.host.listsCloseLast ? [...ready, ...close] : [...close, ...ready] });
  }

  /** What was held to the phone has to be touched before it can be added. */
  private judge() {
    const { closeFrom = constant.SCAN_NEARBY_RSSI_AVERAGE } = this.page.host;
    for (const [btAddr, signals] of this.signals) {
      const known = this.devices.get(btAddr);
      const rssi = ScanUtil.averageRssi(signals);
      if (!known && rssi < closeFrom) continue;
      const nameless = { btAddr, rssi, pid: 0, cid: 0, apperance: 0, level: 0, isLit: false };
      const type = ProfileConstant.ZQ_TOUCH_DEVICE_TYPE_NEARBY;
      this.devices.set(btAddr, { ...nameless, ...known, type, isClose: true });
    }
    if (this.signals.size > 0) this.show();
    this.signals.clear();
  }

  private limit() {
    this.judge();
    ScanUtil.scanDeviceByNearby(false);
    this.end(constant.SCAN_DEVICE_NUM);
  }

  /** The first device passes on what the phone has to say to the others. */
  private link() {
    ZiRuzUdi.API_scan_discoverable_dev(false);
    this.end();
    const [relay] = this.page.dialogOf('search')?.found ?? [];
    if (relay) this.relay?.open(relay.btAddr);
  }

  private end(count?: number) {
    this.stopTimers();
    const strongest = [...this.devices.values()].sort(byStrength).slice(0, count);
    this.devices = new Map(strongest.map(device => [device.btAddr, device]));
    this.show();
    this.page.change('search', { isOver: true });
  }

  private stopTimers() {
    for (const stop of this.timers.splice(0)) stop();
  }

  choose(btAddr: AddressText) {
    const isCurtain = this.devices.get(btAddr)?.apperance === constant.APPEARANCE_MOTORIZED_CURTAINS;
    if (isCurtain && this.way === 'plain') return toastLong(I18n.t('scan_device_tips1'));
    const isChosen = this.page.dialogOf('search')?.chosen === btAddr;
    this.page.change('search', { chosen: isChosen ? undefined : btAddr });
  }

  /** Lights a device up, or darkens it again, so that the user sees which one it is. */
  blink(device: FoundDevice) {
    const { btAddr } = device;
    const isLit = !device.isLit;
    if (this.way === 'nearby') controlScanDevices(btAddr, isLit);
    else if (!this.relay?.light(btAddr, isLit)) return toastShort(I18n.t('disconnect'));
    this.devices.set(btAddr, { ...device, isLit });
    this.show();
  }

  confirm = () => {
    const device = this.devices.get(this.page.dialogOf('search')?.chosen ?? '');
    if (!device) return toastShort(I18n.t('toast9'));
    if (this.way === 'relay' && !this.relay?.invite(device.btAddr)) return toastShort(I18n.t('disconnect'));
    this.stopTimers();
    this.page.dismiss();
    this.add(device, this.way);
  };

  /** Nothing was chosen. */
  private leave() {
    this.stopTimers();
    if (this.way === 'nearby') return ScanUtil.scanStopDevice();
    if (this.way === 'plain') return ZiRuzUdi.scanStopDevice();
    ZiRuzUdi.API_scan_discoverable_dev(false);
    this.relay?.close();
  }
}
