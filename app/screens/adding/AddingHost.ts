import type { ControlRow } from '../../core/home/deviceTypes';
import type { Room } from '../common/rooms/roomList';

/** What finding a device and taking it into the network need to know. */
export type SearchHost = {
  /** What the page lists, and may have added. */
  kind: 'light' | 'curtain' | 'sensor' | 'any';
  /** The one appearance that is wanted, in place of all of that kind. */
  only?: number;
  /** From this signal on a device counts as held to the phone, in dBm; `SCAN_NEARBY_RSSI_AVERAGE` unless told. */
  closeFrom?: number;
  /** What was held to the phone stands behind the devices that are ready, and not before them. */
  listsCloseLast?: boolean;
  /** The answer to a touch counts whatever address it names, and that is the device to be added. */
  followsTouch?: boolean;
};

/** The page whose devices are added, renamed and deleted. */
export type AddingHost = SearchHost & {
  tag: 'Page2' | 'Page3' | 'Page4' | 'RoomDevice' | 'MainPage';
  /** The rooms to choose from, in the order of their tabs. A page of any kind offers no choice. */
  rooms(): readonly Room[];
  /** The one on show. */
  room(): Room;
  /** Has another room on show: a new one, where its first device is. */
  showRoom?(roomId: number): void;
  /** Builds the list anew. */
  refresh(): void;
  /** A new device has confirmed its name and its room. */
  settled?(): void;
  /** The search has heard a battery device, which the home knows by now. */
  batteryFound?(btAddr: string): void;
  /** Lets the user sort the rows; absent where they keep their order. */
  sort?(): void;
  /** Opens the management of the rooms. */
  manageRooms?(): void;
  /** Has another device take over the settings of one that can't be reached; that stands in place of "Edit". */
  replace?(row: ControlRow): void;
};
