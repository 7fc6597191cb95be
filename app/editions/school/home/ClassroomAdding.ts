import { Cell } from '../../../core/Cell';
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { listenAll } from '../../../core/screen/listenAll';
import type { Navigation } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm } from '../../../devices/confirmed';
import { EducateUtil } from '../../../devices/EducateUtil';
import { EnergyUtil } from '../../../devices/lamps/EnergyUtil';
import { switchRow } from '../../../devices/rowControl';
import { toDevice } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { findUnit, getvAddr } from '../../../mesh/units/lookups';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { SearchHost } from '../../../screens/adding/AddingHost';
import { AddingPage, type FoundDevice, type NewDevice } from '../../../screens/adding/AddingPage';
import { DeviceAdd } from '../../../screens/adding/joining/DeviceAdd';
import { DeviceSearch } from '../../../screens/adding/search/DeviceSearch';
import { isOutsideDemo } from '../../../screens/common/guards';
import { groupsWrite } from '../../../screens/common/writes/membership';
import { deviceNameWrite } from '../../../screens/common/writes/names';
import { waitFor } from '../../../screens/common/writes/waitFor';
import { currentClassroom } from '../classroom';
import { reportedLamps } from '../places';
import { programSwitch } from '../programSwitch';

const { APPEARANCE_GENERIC_LIGHT_SOURCE: LAMP, APPEARANCE_MOTORIZED_SWITCH: PANEL } = constant;

/** The lamps of a classroom hang close together. */
const searchFor = (only: number): SearchHost => ({
  kind: 'light',
  only,
  closeFrom: EducateUtil.SCAN_NEARBY_RSSI_AVERAGE,
  listsCloseLast: true,
  followsTouch: true,
});

/** A lamp that is in the network, and has no place yet. */
export type Placing = { btAddr: string; isOn: boolean; free: readonly number[]; place?: number };

/** Adds one device at a time: a lamp, which then gets its place, or the wall switch, which gets the scenes. */
export class ClassroomAdding extends AddingPage<SearchHost> {
  readonly search = new DeviceSearch(this, undefined, device => this.device.start(device));
  readonly placing = new Cell<Placing | undefined>(undefined);

  private readonly device = new DeviceAdd(this, device => this.settle(device));
  /** The empty place that the user has pressed. */
  private wanted?: number;
  /** How many units there were when the user put off placing the lamp. */
  private postponedAt?: number;
  /** The lamp has not confirmed its place. */
  private isSilent = false;

  constructor(navigation: Navigation) {
    super(searchFor(LAMP), navigation);
  }

  mounted() {
    listenAll(this, appEvents, {
      scan_data: found => {
        this.search.hear(found);
        this.device.hear(found);
      },
      touch_status: report => this.device.touched(report),
      add_single_device: btAddr => this.device.finished(btAddr),
      devices_change: () => this.device.offerName(),
      join_mesh: () => this.forget(),
      create: change => change === HomeChange.DEMO && this.forget(),
    });
  }

  get isBusy() {
    return this.state.dialog !== undefined || this.placing.value !== undefined;
  }

  get isForLamp() {
    return this.host.only === LAMP;
  }

  // Finding

  addLamp = (place: number) => {
    this.wanted = place;
    // The one that still waits comes first, unless it can't be placed.
    if (this.postponedAt !== undefined && !this.isSilent) {
      this.postponedAt = undefined;
      this.device.offerName();
    }
    if (!this.placing.value) this.lookFor(LAMP);
  };

  addWallSwitch = () => this.lookFor(PANEL);

  private lookFor(apperance: number) {
    if (!isOutsideDemo()) return;
    if (!currentClassroom()) return toastShort(I18n.t('toast4'));
    this.postponedAt = undefined;
    this.params = searchFor(apperance);
    this.search.start('nearby');
  }

  /** What has yet to be touched doesn't listen. */
  blink = (device: FoundDevice) => {
    if (!device.isClose) this.search.blink(device);
  };

  searchByLabel = () => {
    this.close();
    this.navigation.navigate('ScanDeviceByQR', { tag: 'MainEducatePage', callback: found => this.takeLabelled(found) });
  };

  private takeLabelled(found: ScanDataEntry) {
    if (found.apperance === this.host.only) return this.device.start(found);
    ZiRuzUdi.scanStopDevice();
    this.open({ kind: 'otherPage', apperance: found.apperance });
  }

  // Settling

  private settle({ btAddr, pid, cid }: NewDevice) {
    const net = currentClassroom();
    if (!net) return;
    if (MeshUtil.getApperance(cid, pid) === PANEL) {
      this.forget();
      programSwitch(this, btAddr);
      return;
    }
    if (this.postponedAt === constant.ALL_DEVICES_UNITS.length) return;
    this.postponedAt = undefined;
    const lamps = reportedLamps(net);
    const isFree = (place: number) => (lamps.get(place)?.controlId ?? btAddr) === btAddr;
    const free = [...EducateUtil.lightNames().keys()].filter(isFree);
    const ifFree = (wish?: number) => free.find(place => place === wish);
    // The other lamps report one by one after the phone's return.
    if (this.placing.value?.btAddr === btAddr)
      return this.changePlacing({ free, place: ifFree(this.placing.value.place) });
    toDevice(btAddr, address => EnergyUtil.setSetting(address, EnergyUtil.POWER_EDUCATE), getvAddr);
    this.isSilent = false;
    this.placing.set({ btAddr, isOn: findUnit(btAddr, 0)?.onOff ?? false, free, place: ifFree(this.wanted) });
  }

  private changePlacing(change: Partial<Placing>) {
    if (this.placing.value) this.placing.set({ ...this.placing.value, ...change });
  }

  choosePlace = (place: number) => this.changePlacing({ place });

  /** Lets the user see which lamp it is. */
  switchNewLamp = () => {
    if (!this.placing.value) return;
    const { btAddr, isOn } = this.placing.value;
    switchRow({ controlId: btAddr, index: 0, isGroup: false }, !isOn);
    this.changePlacing({ isOn: !isOn });
  };

  /** The name tells the phone where the lamp stands; the group is what scenes and the wall switch command. */
  confirmPlace = async () => {
    const { btAddr, place } = this.placing.value ?? {};
    if (!btAddr || place === undefined) return toastShort(I18n.t('toast9'));
    const writes = [deviceNameWrite(btAddr, EducateUtil.lightNames()[place]), groupsWrite(btAddr, 0, { set: [place] })];
    this.isSilent = !(await waitFor(this, watched => confirm(writes, watched)));
    if (this.isSilent) toastShort(I18n.t('toast29'));
    else this.forget();
  };

  /** The lamp asks again once a device comes or goes, and not whenever one is switched. */
  postponePlacing = () => {
    this.postponedAt = constant.ALL_DEVICES_UNITS.length;
    this.placing.set(undefined);
  };

  private forget() {
    this.device.forget();
    this.placing.set(undefined);
    this.wanted = undefined;
  }
}
