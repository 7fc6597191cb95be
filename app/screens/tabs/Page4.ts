import type { ControlRow } from '../../core/home/deviceTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { Navigation } from '../../core/screen/Screen';
import { MeshPrivateUtil } from '../../devices/sync/MeshPrivateUtil';
import { areDevicesKnown } from '../common/guards';
import type { RoomList } from '../common/rooms/roomList';
import { RoomTab } from '../lights/RoomTab';
import { listSensors } from './lists';

/** The sensors, room by room. All that can be done with one is on its own screen. */
export class Page4 extends RoomTab {
  constructor(_: undefined, navigation: Navigation) {
    super('sensor', navigation);
  }

  protected listOf(units: readonly ControlRow[], _groups: readonly ControlRow[], before?: RoomList) {
    return listSensors(units, before);
  }

  protected isSortedByHand() {
    return false;
  }

  openMenu = () => {};

  /** Also one that is offline: it can be renamed and deleted there. */
  openSensor = ({ controlId, index, name, isLine = 0, version = '', pid, cid }: ControlRow) => {
    if (!areDevicesKnown() || !MeshPrivateUtil.isSupportStorage()) return;
    const sensor = { btAddr: String(controlId), unitIndex: index, name, isLine, version };
    // A climate sensor has readings to show, and no modes to set.
    const route = is.isTemperatureHumiditySensor(pid, cid) ? 'EditSensor' : 'EditSensorNew';
    this.navigation.navigate(route, { ...sensor, callback: () => this.refresh() });
  };
}
