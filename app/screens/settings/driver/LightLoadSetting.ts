import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet, editNet } from '../../../core/home/homes';
import { groupsIn, isRoom } from '../../../core/home/rooms';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';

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

  save = () => {
    if (isDemo() || !currentNet()) return;
    const { btAddr } = this.params;
    const first = this.entries().find(({ index }) => index === constant.UNIT0);
    const roomId = first?.group.find(id => id !== 0 && isRoom(id)) ?? 0;
    for (const { unitIndex, isLoad } of this.state.rows.filter(row => row.isLoad !== row.isInitLoad)) {
      const group = isLoad ? [] : groupsIn(constant.LIGHT_TYPE, roomId);
      MeshUtil.addDeviceGroups(btAddr, unitIndex, group);
      editNet(({ devices }) => {
        const entry = devices.find(device => device.btAddr === btAddr && device.index === unitIndex);
        if (entry) Object.assign(entry, { group, isLoad });
      });
    }
    this.navigation.goBack();
  };
}
