import type { ControlRow } from '../../../core/home/deviceTypes';
import { Screen } from '../../../core/screen/Screen';
import { drawCurtain, moveCurtain, stopCurtain } from '../../../devices/curtainControl';
import { dimRow, switchRow } from '../../../devices/rowControl';
import { canSend } from '../guards';
import { openBlades, openColours, openPanel, openRoomColours, openSensor } from '../openRow';
import type { RoomActions } from './RoomPage';
import type { Room, RoomList } from './roomList';

/** A screen that lists the devices of a room: what their cards do. */
export abstract class RoomScreen<Params, State extends object> extends Screen<Params, State> implements RoomActions {
  /** Its route, by which other screens know where they were opened. */
  abstract readonly tag: 'Page2' | 'Page3' | 'Page4' | 'RoomDevice';
  /** The room on show. */
  abstract readonly room: Room;
  /** What it lists. */
  abstract readonly list: RoomList;
  abstract openMenu: (row: ControlRow) => void;

  /** The tab that lists such devices, unless they are opened from the screen of a room. */
  private from<Tag extends string>(tab: Tag) {
    return this.tag === 'RoomDevice' ? this.tag : tab;
  }

  // Of one device or group

  switchLight = (row: ControlRow) => {
    if (canSend(row)) switchRow(row, !row.onOff);
  };
  dimLight = dimRow;
  openColours = (row: ControlRow) => openColours(this.navigation, row, this.room.roomId, this.from('Page2'));
  openPanel = (row: ControlRow) => openPanel(this.navigation, row, this.from('Page2'));
  openSensor = (row: ControlRow) => openSensor(this.navigation, row, this.room.roomId);

  moveCurtain = moveCurtain;
  drawCurtain = drawCurtain;
  stopCurtain = stopCurtain;
  openBlades = (row: ControlRow) => openBlades(this.navigation, row, this.from('Page3'));

  // Of the whole room

  get wholeRoom() {
    const { isLine } = this.list.state;
    return { controlId: this.room.roomId, index: 0, isGroup: true as const, isLine };
  }
  switchAll = (on: boolean) => {
    if (canSend(this.wholeRoom)) switchRow(this.wholeRoom, on);
  };
  dimAll = (percent: number, isFinal: boolean) => dimRow(this.wholeRoom, percent, isFinal);
  openAllColours = (isHsl: boolean) => {
    if (canSend(this.wholeRoom)) openRoomColours(this.navigation, this.room, isHsl, this.from('Page2'));
  };
}
