import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import type { RoomEntry } from '../../core/home/homeTypes';
import { isWholeHome, roomIds, roomsOfKind } from '../../core/home/rooms';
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
    // The commerce edition puts every kind where the lamps are.
    const { IS_THEME_COMMERCE, LIGHT_TYPE } = constant;
    const kind = IS_THEME_COMMERCE ? LIGHT_TYPE : this.params.apperanceType;
    const own = IS_THEME_COMMERCE ? roomIds(Number(this.params.roomId))[0] : Number(this.params.roomId);
    const rooms = roomsOfKind(net, kind).filter(({ roomId }) => !isWholeHome(roomId));
    const present = rooms.find(({ roomId }) => roomId === own);
    this.setState({ rooms, chosen: present?.roomId ?? 0 });
  }

  choose = (chosen: number) => this.setState({ chosen });

  finish = () => {
    this.params.callback(this.state.chosen);
    this.navigation.goBack();
  };
}
