/*
 * Lets the user choose devices of one kind and removes them in one batch. The chooser keeps the
 * ticks, ask and close drive the question, and delete turns the chosen rows into addresses, waits
 * for removeDevices and tells the outcome. The addresses that come back are those that stay: with
 * none left the screen closes, otherwise it remains open for another try.
 */
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import type { UnitKind } from '../../core/home/homeTypes';
import { groupsIn } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { hasOwnRecord, unitRows } from '../common/rooms/roomList';
import type { ChooserTable } from '../common/targets/chooserTable';
import { TargetChooser } from '../common/targets/TargetChooser';
import { removeDevices } from '../common/writes/removeDevices';
import { waitFor } from '../common/writes/waitFor';

type State = { isAsking: boolean };

const addressOf = ({ controlId }: ControlRow) => String(controlId);

/** The loads of a panel can only be deleted with it, and the units of a device all go together. */
const choiceOf = (kind: UnitKind): ChooserTable => ({
  kinds: [kind],
  units: net => unitRows(net, groupsIn(kind, 0)[0]),
  // The test for an own record holds for lights alone; a curtain is offered whether it has one or
  // not.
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

  private isDeleting = false;

  mounted() {
    this.chooser.open(this);
  }

  /**
   * True holds the back press, so the screen can't be left while devices are being removed.
   */
  backPressed() {
    return this.isDeleting;
  }

  ask = () => this.setState({ isAsking: true });
  close = () => this.setState({ isAsking: false });

  async delete() {
    this.close();
    // Two chosen units of one lamp share an address, and the Set makes them one removal and one in
    // the count.
    const addresses = [...new Set(this.chooser.chosen.map(addressOf))];
    this.isDeleting = true;
    const staying = await waitFor(this, ({ onProgress }) => removeDevices(addresses, { onProgress, isBatch: true }), {
      count: addresses.length,
    });
    this.isDeleting = false;
    // Those that didn't answer are still in the list, and ticked.
    toastShort(I18n.t(staying.length > 0 ? 'toast7' : 'toast28'));
    if (staying.length === 0) this.navigation.goBack();
  }
}
