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
import { lampsWithoutPlace, reportedLamps } from '../places';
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

const recordEnergy = (btAddr: string) =>
  toDevice(btAddr, address => EnergyUtil.setSetting(address, EnergyUtil.POWER_EDUCATE), getvAddr);

/** A lamp that is in the network, and has no place yet. */
export type Placing = {
  btAddr: string;
  isOn: boolean;
  free: readonly number[];
  place?: number;
  /** An empty place offers it before the search for a new lamp. */
  isOffered?: boolean;
};

/** Adds one device at a time: a lamp, which then gets its place, or the wall switch, which gets the scenes. */
export class ClassroomAdding extends AddingPage<SearchHost> {
  readonly search = new DeviceSearch(this, undefined, device => this.device.start(device));
  readonly placing = new Cell<Placing | undefined>(undefined);

  private readonly device = new DeviceAdd(this, device => this.settle(device));
  /** The empty place that the user has pressed. */
  private wanted?: number;
  /** How many units there were when the user put off placing the lamp. */
  private postponedAt?: number;
  /** The lamp that the user has last passed over for a new one. */
  private passedOver?: string;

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
      devices_change: () => {
        this.followPlaces();
        this.device.offerName();
      },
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
    const net = currentClassroom();
    const waiting = net ? lampsWithoutPlace(net).map(({ controlId }) => String(controlId)) : [];
    // Each gets its turn, also behind one that can't be placed.
    const next = waiting[1 + waiting.indexOf(this.passedOver ?? '')] ?? waiting[0];
    if (next) this.askForPlace(next, true);
    else this.lookFor(LAMP);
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
    if (this.placing.value || this.postponedAt === constant.ALL_DEVICES_UNITS.length) return;
    this.postponedAt = undefined;
    this.askForPlace(btAddr);
  }

  private askForPlace(btAddr: string, isOffered = false) {
    if (!isOffered) recordEnergy(btAddr);
    const isOn = findUnit(btAddr, 0)?.onOff ?? false;
    this.placing.set({ btAddr, isOn, free: [], place: this.wanted, isOffered });
    this.followPlaces();
  }

  /** The other lamps report one by one after the phone's return. */
  private followPlaces() {
    const net = currentClassroom();
    const { btAddr, place } = this.placing.value ?? {};
    if (!net || !btAddr) return;
    const lamps = reportedLamps(net);
    const isFree = (each: number) => (lamps.get(each)?.controlId ?? btAddr) === btAddr;
    const free = [...EducateUtil.lightNames().keys()].filter(isFree);
    this.changePlacing({ free, place: free.find(each => each === place) });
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
    const { btAddr, place, isOffered } = this.placing.value ?? {};
    if (!btAddr || place === undefined) return toastShort(I18n.t('toast9'));
    // Only now is it sure that this one is meant.
    if (isOffered) recordEnergy(btAddr);
    // With its name it would count as placed
    const writes = [groupsWrite(btAddr, 0, { set: [place] }), deviceNameWrite(btAddr, EducateUtil.lightNames()[place])];
    if (await waitFor(this, watched => confirm(writes, watched))) this.forget();
    else toastShort(I18n.t('toast29'));
  };

  /**
   * A new lamp asks again once a device comes or goes, and not whenever one is switched. Who doesn't want the one that a
   * place has offered looks for another.
   */
  postponePlacing = () => {
    const { btAddr, isOffered } = this.placing.value ?? {};
    this.placing.set(undefined);
    this.postponedAt = constant.ALL_DEVICES_UNITS.length;
    if (!isOffered) return;
    this.passedOver = btAddr;
    this.device.forget();
    this.lookFor(LAMP);
  };

  private forget() {
    this.device.forget();
    this.placing.set(undefined);
    this.wanted = undefined;
  }
}
