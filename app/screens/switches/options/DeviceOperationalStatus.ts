/*
 * Asks a device for its operating status on mounting and keeps the answer as state for the view.
 * The listener is set before the question goes out, so that a quick answer is heard. An answer
 * that can't be read leaves the state as it was.
 */
import { appEvents } from '../../../core/events';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { hearDevice } from '../../common/reading/hearDevice';

/** The times are in seconds, and unknown while the device sleeps. */
type State = { awake?: number; total?: number; presses: readonly number[] };

/** How much a battery device has been used. */
export class DeviceOperationalStatus extends Screen<Routes['DeviceOperationalStatus'], State> {
  state: State = { presses: [] };

  mounted() {
    const { btAddr, pid, cid } = this.params;
    hearDevice(this, btAddr, appEvents, {
      low_power_operating_status: ({ data }) => {
        const status = LowPowerUtil.readOperatingStatus(data);
        if (!status) return;
        const { presses } = status;
        // Without a button count from the product, all reported presses stay. With 4 buttons and 6
        // reported counts, the first 4 stay; other devices get an empty list.
        const keys = is.isPowerSwitch(pid, cid) ? is.getSwitchButtons(pid, cid) || presses.length : 0;
        this.setState({ ...status, presses: presses.slice(0, keys) });
      },
    });
    LowPowerUtil.getLowPowerOperatingStatus(btAddr);
  }
}
