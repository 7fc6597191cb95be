import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import type { TextKey } from '../../../i18n/en';
import { getBtAddr } from '../../../mesh/units/lookups';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText, MeshEvents } from '../../../platform/mesh/contract';
import { isInMesh } from '../../common/guards';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { waitFor } from '../../common/writes/waitFor';
import { Beacons } from './Beacons';
import { BeaconMode, checkBeacon, setBeacon } from './beaconCommands';
import { defaultIdentity, FIELDS, frameOf, type Identity, NO_IDENTITY, readFrame, wrongField } from './beaconFrame';

type Setting = Identity & { isOn: boolean };

const UNREAD: Setting = { ...NO_IDENTITY, isOn: true };

type State = {
  /** The device that is configured. */
  btAddr?: AddressText;
  /** While a device is being chosen. */
  chooser?: { ticked?: AddressText };
  fault?: { field: keyof Identity | 'device'; text: TextKey };
};

/** Makes one device advertise as an iBeacon, or stops it. Opened without a device, it takes one after another. */
export class BeaconConfig extends Screen<Routes['BeaconConfig'], State> {
  state: State = { btAddr: this.params.btAddr };

  readonly canChoose = !this.params.btAddr;
  readonly beacons = new Beacons();

  private readonly values = new DeviceValues<Setting>(this);

  mounted() {
    this.listen(meshEvents, 'onBeaconCheck', answer => this.hear(answer));
    if (this.canChoose) this.beacons.open(this);
    else checkBeacon(this.params.btAddr);
  }

  /** The list below lives on the answers. */
  unmounted() {
    checkBeacon(this.params.btAddr);
  }

  private hear({ addr, mode, advData = [] }: MeshEvents['onBeaconCheck']) {
    if (getBtAddr(addr) !== this.state.btAddr) return;
    const isOn = mode !== BeaconMode.OFF;
    const identity = isOn ? readFrame(advData) : NO_IDENTITY;
    if (identity) this.values.read({ ...identity, isOn });
  }

  get setting(): Setting {
    return { ...UNREAD, ...this.values.now };
  }

  change(values: Partial<Setting>) {
    this.values.choose(values);
    this.setState({ fault: undefined });
  }

  fillDefault = () => {
    const { btAddr } = this.state;
    if (btAddr) this.change({ ...defaultIdentity(btAddr), isOn: true });
  };

  clear = () => this.change(NO_IDENTITY);

  // The chooser

  openChooser = () => this.setState({ chooser: { ticked: this.state.btAddr } });

  closeChooser = () => this.setState({ chooser: undefined });

  tick = (btAddr: AddressText) =>
    this.setState({ chooser: { ticked: this.state.chooser?.ticked === btAddr ? undefined : btAddr } });

  takeTicked = () => {
    const { btAddr: before, chooser } = this.state;
    const btAddr = chooser?.ticked;
    if (!btAddr) return;
    // What was read from one device, or typed for it, must not become the identity of the next.
    if (before && before !== btAddr) {
      this.values.read(UNREAD);
      this.values.release('uuid', 'major', 'minor', 'isOn');
    }
    this.setState({ btAddr, chooser: undefined, fault: undefined });
    checkBeacon(btAddr);
  };

  finish = async () => {
    const { btAddr } = this.state;
    const { setting } = this;
    if (!btAddr) return this.refuseEntry({ fault: { field: 'device', text: 'toast9' } });
    const empty = FIELDS.find(({ field }) => !setting[field]);
    if (empty) return this.refuseEntry({ fault: { field: empty.field, text: empty.missing } });
    const wrong = setting.isOn && wrongField(setting);
    if (wrong) return this.refuseEntry({ fault: { field: wrong.field, text: wrong.wrong } });

    if (!isInMesh()) return;
    const frame = setting.isOn ? frameOf(setting) : undefined;
    const isDone = await waitFor(this, () => setBeacon(this, btAddr, frame), { count: 1 });
    toastShort(I18n.t(isDone ? 'toast28' : 'toast29'));
    if (isDone && !this.canChoose) this.navigation.goBack();
  };
}
