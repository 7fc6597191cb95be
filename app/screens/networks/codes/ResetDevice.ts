import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText } from '../../../platform/mesh/contract';
import { ScanScreen } from '../../common/scanning/ScanScreen';
import { advertiseReset, readLabel } from './deviceLabel';

type State = {
  /** The device that the user is asked about. */
  btAddr?: AddressText;
};

/** Resets the devices whose labels the user scans. From the first one on, the phone is out of its network. */
export class ResetDevice extends ScanScreen<undefined, State> {
  state: State = {};

  private stopAdvertising?: () => void;

  unmounted() {
    if (!this.stopAdvertising) return;
    this.stopAdvertising();
    ZiRuzUdi.joinNet();
  }

  protected take(text: string) {
    const btAddr = readLabel(text);
    if (btAddr) this.setState({ btAddr });
    else this.refuse();
  }

  close = () => this.setState({ btAddr: undefined });

  reset = () => {
    const { btAddr } = this.state;
    if (!btAddr) return;
    this.close();
    this.stopAdvertising?.();
    ZiRuzUdi.exitNet();
    this.stopAdvertising = advertiseReset(this, btAddr);
  };
}
