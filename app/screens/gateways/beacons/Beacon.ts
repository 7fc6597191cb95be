import { Screen } from '../../../core/screen/Screen';

/** Leads to what lamps can do as beacons. */
export class Beacon extends Screen {
  state = {};

  openScan = () => this.navigation.navigate('BeaconScan');
  openLocation = () => this.navigation.navigate('BeaconLocation');
}
