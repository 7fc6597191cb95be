import type { ControlRow } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import type { NetEntry } from '../../core/home/homeTypes';
import { isOffline } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { isInMesh } from '../../screens/common/guards';
import { WHOLE_HOME } from '../../screens/common/rooms/roomList';
import type { ChooserTable } from '../../screens/common/targets/chooserTable';
import { TargetChooser } from '../../screens/common/targets/TargetChooser';
import { distinct, unitsOf } from '../../screens/common/targets/targets';
import { changeMemberships } from '../../screens/common/writes/membership';
import { waitFor } from '../../screens/common/writes/waitFor';
import { isInRoom, placing, plainGroups, roomUnits } from './rooms';

type State = {
  /** The units that never confirmed their room. */
  failed: readonly ControlRow[];
};

const allUnits = (net: NetEntry) =>
  distinct(roomUnits(net, WHOLE_HOME)).map(unit => ({ ...unit, group: plainGroups(unit) }));

/** Whatever can be reached and isn't in the room yet, by the room that it is in. */
const outsideOf = (roomId: number): ChooserTable => ({
  units: allUnits,
  offers: unit => !isOffline(unit) && !isInRoom(unit, roomId),
  mixesKinds: true,
  inEachGroup: true,
  listsHomeless: true,
  homelessUnder: ({ isGroup, group }) => (isGroup || group.length === 0 ? 'not_configured' : 'room0'),
});

/** Brings devices and groups that are in the network already into a room. */
export class CommerceAddMeshDevices extends Screen<Routes['CommerceAddMeshDevices'], State> {
  state: State = { failed: [] };

  readonly chooser = new TargetChooser(outsideOf(this.params.roomId));

  mounted() {
    this.chooser.open(this);
  }

  confirm = async () => {
    const { chosen } = this.chooser;
    if (chosen.length === 0) return this.navigation.goBack();
    const net = currentNet();
    if (!net || !isInMesh()) return;
    const groupIds = chosen.flatMap(row => (row.isGroup ? [row.controlId] : []));
    const changeOf = (unit: ControlRow) =>
      placing(
        unit,
        this.params.roomId,
        groupIds.filter(id => unit.group.includes(id)),
      );
    // Also those without power: their groups would stay behind with them unnoticed.
    const units = unitsOf(chosen, allUnits(net)).filter(unit => !isInRoom(unit, this.params.roomId));
    const failed = await waitFor(this, watched => changeMemberships(units, changeOf, watched), {
      tip: 'loading_tip4',
      count: units.length,
    });
    // They are still listed and ticked: another "Confirm" tries just them.
    if (failed.length > 0) return this.setState({ failed });
    this.navigation.goBack();
    toastShort(I18n.t('toast28'));
  };

  closeFailed = () => this.setState({ failed: [] });
}
