import { Cell } from '../../../core/Cell';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import { getBtAddr } from '../../../mesh/units/lookups';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import { followUnits } from '../../common/reading/followUnits';
import { BeaconMode, checkBeacon } from './beaconCommands';

/** A device that can be a beacon, as the row of its first unit. */
export type BeaconNode = { btAddr: AddressText; unit: ControlRow; isOn: boolean };

/** The lamps and curtains that have answered a beacon check, whoever has sent it. */
export class Beacons {
  /** In the order in which they told their present state. */
  readonly nodes = new Cell<readonly BeaconNode[]>([]);

  private readonly answered = new Map<AddressText, BeaconNode>();
  private units = new Map<ControlRow['controlId'], ControlRow>();

  /** Asks all devices, and listens as long as the screen lives. */
  open(screen: Pick<Life, 'listen'>) {
    followUnits(screen, 'all_devices', rows => {
      this.units = new Map([...rows].reverse().map(row => [row.controlId, row]));
    });
    screen.listen(meshEvents, 'onBeaconCheck', ({ addr, mode }) => this.hear(getBtAddr(addr), mode !== BeaconMode.OFF));
    this.scan();
  }

  scan = () => {
    this.answered.clear();
    this.nodes.set([]);
    checkBeacon();
  };

  private hear(btAddr: AddressText, isOn: boolean) {
    const unit = this.units.get(btAddr);
    if (!unit || this.answered.get(btAddr)?.isOn === isOn) return;
    this.answered.delete(btAddr);
    this.answered.set(btAddr, { btAddr, unit, isOn });
    this.nodes.set([...this.answered.values()]);
  }
}
