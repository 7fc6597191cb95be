import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet } from '../../../core/home/homes';
import { groupsIn, isRoom } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirmAll } from '../../../devices/confirmed';
import { groupsWrite } from '../../common/writes/membership';
import { editEntry } from '../../common/writes/storedUnit';
import { waitFor } from '../../common/writes/waitFor';

type LoadUnitRow = { unitIndex: number; name: string; isInitLoad: boolean; isLoad: boolean };

/** Says which further outputs of a driver are mere loads: those belong to no room, and no list shows them. */
export class LightLoadSetting extends Screen<Routes['LightLoadSetting'], { rows: readonly LoadUnitRow[] }> {
  state = {
    rows: this.entries()
      .filter(({ index }) => index !== constant.UNIT0)
      .map(({ index, name, isLoad = false }): LoadUnitRow => ({ unitIndex: index, name, isLoad, isInitLoad: isLoad })),
  };

  private entries() {
    return currentNet()?.devices.filter(({ btAddr }) => btAddr === this.params.btAddr) ?? [];
  }

  mark(unitIndex: number, isLoad: boolean) {
    this.setState({ rows: this.state.rows.map(row => (row.unitIndex === unitIndex ? { ...row, isLoad } : row)) });
  }

  save = async () => {
    if (isDemo() || !currentNet()) return;
    const { btAddr } = this.params;
    const first = this.entries().find(({ index }) => index === constant.UNIT0);
    const roomId = first?.group.find(id => id !== 0 && isRoom(id)) ?? 0;
    const changed = this.state.rows.filter(row => row.isLoad !== row.isInitLoad);
    const groupOf = ({ isLoad }: LoadUnitRow) => (isLoad ? [] : groupsIn(constant.LIGHT_TYPE, roomId));
    const writeOf = (row: LoadUnitRow) => groupsWrite(btAddr, row.unitIndex, { set: groupOf(row) });
    const onConfirmed = (row: LoadUnitRow) => this.store(row, groupOf(row));
    const silent = await waitFor(this, watched => confirmAll(changed, writeOf, { ...watched, onConfirmed }), {
      count: changed.length,
    });
    if (silent.length > 0) toastShort(I18n.t('toast29'));
    else this.navigation.goBack();
  };

  private store({ unitIndex, isLoad }: LoadUnitRow, group: number[]) {
    editEntry({ controlId: this.params.btAddr, index: unitIndex }, { group, isLoad });
    this.setState({
      rows: this.state.rows.map(row => (row.unitIndex === unitIndex ? { ...row, isInitLoad: isLoad } : row)),
    });
  }
}
