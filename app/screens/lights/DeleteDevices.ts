import { forgetDevice } from '../../cloud/forgetDevice';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { UnitKind } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import { LoadingKind } from '../../core/screen/loadingKinds';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { sourceAddress } from '../../mesh/vendor/source';
import type { MeshEvents } from '../../platform/mesh/contract';
import { hasOwnRecord, unitRows } from '../common/rooms/roomList';
import type { ChooserTable } from '../common/targets/chooserTable';
import { TargetChooser } from '../common/targets/TargetChooser';
import { reportedUnits, wholeHomeOf } from '../common/targets/targets';

/** So long after the last answer no other one will come. */
const SILENCE_MS = 5000;

/** The more devices there are, the wider their answers are spread, and the longer a deleted one may still be reported. */
const paces = [
  { from: 150, spread: 32, ms: 40_000 },
  { from: 100, spread: 16, ms: 22_000 },
  { from: 50, spread: 8, ms: 15_000 },
  { from: 0, spread: 4, ms: 10_000 },
];

type State = { isAsking: boolean };

const isDemo = () => constant.MESH_DEMO === 1;

const addressOf = ({ controlId }: ControlRow) => String(controlId);

/** The loads of a panel can only be deleted with it, and the units of a device all go together. */
const choiceOf = (kind: UnitKind): ChooserTable => ({
  kinds: [kind],
  units: net => (isDemo() ? reportedUnits(net) : unitRows(net, wholeHomeOf(kind))),
  offers: unit => unit.apperanceType === kind && !(kind === constant.LIGHT_TYPE && hasOwnRecord(unit)),
  folds: () => false,
  allTick: 'rows',
  keyOf: addressOf,
  needsChoice: true,
});

/** Deletes many devices at once. */
export class DeleteDevices extends Screen<Routes['DeleteDevices'], State> {
  state: State = { isAsking: false };

  readonly chooser = new TargetChooser(choiceOf(this.params.type));

  /** Addresses of the devices that have yet to say that they are gone. */
  private leaving = new Set<string>();
  private stopWaiting = () => {};

  mounted() {
    this.chooser.open(this);
    this.listen(appEvents, 'delete_all_device', report => this.answered(report));
  }

  backPressed() {
    return this.leaving.size > 0;
  }

  ask = () => this.setState({ isAsking: true });
  close = () => this.setState({ isAsking: false });

  delete() {
    this.close();
    const rows = this.chooser.chosen;
    const reachable = rows.filter(({ isLine }) => isLine === 1 && !isDemo());
    this.leaving = new Set(reachable.map(addressOf));
    const others = new Set(rows.map(addressOf).filter(btAddr => !this.leaving.has(btAddr)));
    others.forEach(forgetDevice);
    if (this.leaving.size === 0) return this.finish();

    const [{ spread, ms }] = paces.filter(({ from }) => this.leaving.size >= from);
    constant.DELETE_ALL_TIME = ms;
    constant.LOADING_TIME = ms;
    appEvents.emit('loading', LoadingKind.DELETE_MANY);
    for (const btAddr of this.leaving) MeshUtil.deleteAllDevice(btAddr, spread);
    this.stopWaiting = this.after(SILENCE_MS, () => this.giveUp());
  }

  private answered(report: MeshEvents['onDeviceDeleted']) {
    const btAddr = sourceAddress(report);
    if (report.status !== 0 || !this.leaving.delete(btAddr)) return;
    forgetDevice(btAddr);
    this.stopWaiting();
    if (this.leaving.size === 0) this.finish();
    else this.stopWaiting = this.after(SILENCE_MS, () => this.giveUp());
  }

  private finish() {
    this.endWaiting('toast28');
    this.navigation.goBack();
  }

  /** The others are still in the network, and in the list. */
  private giveUp() {
    constant.DELETE_ALL_BTADDR = constant.DELETE_ALL_BTADDR.filter(btAddr => !this.leaving.has(btAddr));
    this.leaving.clear();
    this.endWaiting('toast7');
  }

  private endWaiting(result: TextKey) {
    appEvents.emit('loading', LoadingKind.NONE);
    // From now on, the home tab hears of late ones.
    constant.LOADING_TYPE = LoadingKind.NONE;
    toastShort(I18n.t(result));
    MeshUtil.getAllDevices();
  }
}
