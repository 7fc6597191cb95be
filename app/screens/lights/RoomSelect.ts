import { currentNet } from '../../core/home/homes';
import type { RoomEntry } from '../../core/home/homeTypes';
import { isWholeHome, roomsOfKind } from '../../core/home/rooms';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';

type State = {
  rooms: readonly Pick<RoomEntry, 'roomId' | 'name'>[];
  /** 0 while none is chosen. */
  chosen: number;
};

/** Chooses a room for a device. The caller stores it. */
export class RoomSelect extends Screen<Routes['RoomSelect'], State> {
  state: State = { rooms: [], chosen: 0 };

  mounted() {
    const net = currentNet();
    if (!net) return;
    const rooms = roomsOfKind(net, this.params.apperanceType).filter(({ roomId }) => !isWholeHome(roomId));
    const present = rooms.find(({ roomId }) => roomId === Number(this.params.roomId));
    this.setState({ rooms, chosen: present?.roomId ?? 0 });
  }

  choose = (chosen: number) => this.setState({ chosen });

  finish = () => {
    this.params.callback(this.state.chosen);
    this.navigation.goBack();
  };
}
