/*
 * Holds the units with their latest readings and works out the location from them. The units come
 * from the first device list, or from the store until that arrives. A report waits, then `hear`
 * replaces the reading of its unit and `locate` turns the whole list into new state. On leaving,
 * the readings go back to the store.
 */
import type { ControlRow } from '../../../core/home/deviceTypes';
import { Screen } from '../../../core/screen/Screen';
import { beaconUnits } from '../../../core/stored';
import { meshEvents } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { followUnits } from '../../common/reading/followUnits';
import { type HeardUnit, inPlaces, type Location, locate } from './zones';

/** How long a report waits before it counts. */
const HOLD_MS = 4000;

type State = Location & { isLocation: boolean };

/** Tells where the phone is, by the lamp that it hears best. */
export class BeaconLocation extends Screen<undefined, State> {
  state: State = { ...locate([]), isLocation: true };

  private units: HeardUnit[] = [];
  /** Where the first unit of each device stands: that one takes its readings. */
  private readonly places = new Map<ControlRow['controlId'], number>();
  /**
   * Later lists are ignored, since taking them would throw away the readings gathered so far.
   */
  private isListed = false;

  mounted() {
    followUnits(this, 'all_devices', rows => this.takeFirstList(rows));
    // If the list has already come during `followUnits`, the stored units must not replace it.
    if (!this.isListed) this.keep(beaconUnits.read() ?? []);
    this.listen(meshEvents, 'onHomeidDeviceFound', report => {
      // The switch is checked on arrival, not after the wait, so a report already held still
      // counts once locating is off.
      if (this.state.isLocation) this.after(HOLD_MS, () => this.hear(report));
    });
  }

  unmounted() {
    // An empty list would overwrite the units stored earlier.
    if (this.units.length > 0) beaconUnits.write(this.units);
  }

  private takeFirstList(rows: readonly ControlRow[]) {
    if (this.isListed) return;
    this.isListed = true;
    this.keep(inPlaces(rows));
    beaconUnits.write(this.units);
    this.setState(locate(this.units));
  }

  private keep(units: HeardUnit[]) {
    this.units = units;
    this.places.clear();
    for (const [place, { controlId }] of units.entries()) {
      // With units of one device at 4 and 5, its address leads to 4.
      if (!this.places.has(controlId)) this.places.set(controlId, place);
    }
  }

  private hear({ btAddr, rssi }: MeshEvents['onHomeidDeviceFound']) {
    const place = this.places.get(btAddr);
    if (place === undefined) return;
    // The entry is replaced rather than changed, so a row can tell by identity that its unit is
    // new. An unchanged reading needs no new location unless none has been found yet.
    if (this.units[place].rssi !== rssi) this.units[place] = { ...this.units[place], rssi };
    else if (this.state.nearest) return;
    this.setState(locate(this.units));
  }

  turn = (isLocation: boolean) => this.setState({ isLocation });
}
