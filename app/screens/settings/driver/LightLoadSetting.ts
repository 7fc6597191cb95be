import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet } from '../../../core/home/homes';
import { isRoom } from '../../../core/home/rooms';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { setLoad } from '../../common/writes/loads';

/** Says which further outputs of a driver are mere loads: those belong to no room, and no list shows them. */
export class LightLoadSetting extends Screen<Routes['LightLoadSetting']> {
  state = {};

  private readonly units = currentNet()?.devices.filter(({ btAddr }) => btAddr === this.params.btAddr) ?? [];
  private readonly outputs = this.units.filter(({ index }) => index !== constant.UNIT0);

  /** Whether an output is a load, by the index of its unit. */
  private readonly values = new DeviceValues<Record<number, boolean>>(
    this,
    Object.fromEntries(this.outputs.map(({ index, isLoad = false }) => [index, isLoad])),
    this.outputs.map(({ index }) => index),
  );

  get rows() {
    return this.outputs.map(({ index, name }) => ({ unitIndex: index, name, isLoad: this.values.now[index] ?? false }));
  }

  mark = (unitIndex: number, isLoad: boolean) => this.values.choose({ [unitIndex]: isLoad });

  save = async () => {
    if (isDemo()) return;
    const first = this.units.find(({ index }) => index === constant.UNIT0);
    const roomId = first?.group.find(id => id !== 0 && isRoom(id)) ?? 0;
    const steps = this.rows.map(({ unitIndex: index, isLoad }) => ({
      of: [index],
      write: () => setLoad({ controlId: this.params.btAddr, index }, isLoad, roomId),
    }));
    if (await this.values.save(this, steps)) this.navigation.goBack();
  };
}
