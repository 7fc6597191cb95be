import { BleUtil } from '../../../../core/ble/BleUtil';
import { constant } from '../../../../core/constant';
import { currentNet } from '../../../../core/home/homes';
import type { RoomEntry } from '../../../../core/home/homeTypes';
import { roomsOfKind } from '../../../../core/home/rooms';
import { Screen } from '../../../../core/screen/Screen';

type State = { rooms: readonly RoomEntry[] };

/** Chooses the room whose sensors are to be watched. */
export class OrvineSensorRoom extends Screen<undefined, State> {
  state: State = { rooms: [] };

  mounted() {
    const net = currentNet();
    if (net) this.setState({ rooms: roomsOfKind(net, constant.LIGHT_TYPE).sort(BleUtil.dataSort) });
  }

  open = ({ roomId, name }: RoomEntry) => this.navigation.navigate('OrvineSensorDetails', { roomId, roomName: name });
}
