import { mayChangeHome } from '../../../cloud/mayChangeHome';
import { isDemo } from '../../../core/constant/modes';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { storedHomePosition } from '../../common/homePosition';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { WHOLE_HOME } from '../../common/rooms/roomList';
import { sunTrackerWrite } from '../../common/settings/brandWrites';
import { LiveChanges } from '../../common/writes/LiveChanges';
import { removeDevice } from '../../common/writes/removeDevices';
import { writeAll } from '../../common/writes/writeAll';
import { type MoreValues, readOut } from './readout';

type State = {
  /** A motor doesn't tell its direction: this is what was chosen here last. */
  isReversed: boolean;
  dialog?: 'direction' | 'chaseSpeed' | 'delete';
};

/** The less common settings and the facts of one device. `moreRows` says which of them show, and what each does. */
export class SwitchAndSensorMoreSetting extends Screen<Routes['SwitchAndSensorMoreSetting'], State> {
  state: State = { isReversed: false };

  readonly values = new DeviceValues<MoreValues>(this);
  readonly changes = new LiveChanges(this.values);
  readonly product = [this.params.pid, this.params.cid] as const;

  mounted() {
    readOut(this);
  }

  open = (dialog: State['dialog']) => this.setState({ dialog });
  close = () => this.open(undefined);

  /** The motor knows only "the other way", so either choice turns it round. */
  chooseDirection(isReversed: boolean) {
    MeshUtil.changeCurtainDir(this.params.btAddr);
    this.setState({ isReversed });
  }

  sendLocation = () => {
    const { btAddr } = this.params;
    if (!storedHomePosition()) return toastShort(I18n.t('rhythm_toast1'));
    writeAll(this, [sunTrackerWrite(btAddr, LightUtil.LOCATION_RET, () => LightUtil.setLightLocation(btAddr))]);
  };

  /** A chase begins only when its speed is chosen. */
  switchChase = (isChasing: boolean) => {
    if (isChasing) this.values.choose({ isChasing, chaseSpeed: 0 });
    else this.chase(false, 0);
  };

  setChaseSpeed(chaseSpeed: number) {
    this.close();
    this.chase(true, chaseSpeed);
  }

  private chase(isChasing: boolean, chaseSpeed: number) {
    const { btAddr } = this.params;
    const send = () => LightUtil.setChaseMode(btAddr, isChasing, chaseSpeed);
    this.changes.make({ isChasing, chaseSpeed }, sunTrackerWrite(btAddr, LightUtil.DEMO_RET, send));
  }

  /** Lamps and curtains are deleted from their lists, and a convertible panel only as a panel. */
  get canBeDeleted() {
    const { tag } = this.params;
    return tag === 'SwitchSetting' || (tag !== 'DeviceSetting' && !is.isSwitchSensorChangePid(...this.product));
  }

  askToDelete = async () => {
    if (!isDemo() && (await mayChangeHome())) this.open('delete');
  };

  delete = async () => {
    const { btAddr, key } = this.params;
    this.close();
    if (!(await removeDevice(this, btAddr))) return;
    // The lamps keep the hours in which they listen to this sensor
    if (is.isSensor(...this.product)) MeshUtil.sensorMotionActiveLimitGroupDel(WHOLE_HOME, btAddr, 0);
    this.navigation.goBackFrom(key);
  };
}
