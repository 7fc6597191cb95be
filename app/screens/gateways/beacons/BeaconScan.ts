import type { Ending } from '../../../core/Life';
import { Screen } from '../../../core/screen/Screen';
import type { AddressText } from '../../../platform/mesh/contract';
import { Beacons } from './Beacons';

/** Nobody knows when the last device has answered. */
const REFRESH_MS = 2000;

type State = { isRefreshing: boolean };

/** Lists which devices are beacons and which are not. */
export class BeaconScan extends Screen<undefined, State> {
  state: State = { isRefreshing: false };

  readonly beacons = new Beacons();

  private cancelEnd?: Ending;

  mounted() {
    this.beacons.open(this);
  }

  refresh = () => {
    this.setState({ isRefreshing: true });
    this.beacons.scan();
    this.cancelEnd?.();
    this.cancelEnd = this.after(REFRESH_MS, () => this.setState({ isRefreshing: false }));
  };

  /** Without a device, one is chosen there. */
  configure = (btAddr?: AddressText) => this.navigation.navigate('BeaconConfig', { btAddr });
}
