/*
 * Lets the user choose the targets of a timer with a `TargetChooser` and passes the choice on.
 * Opened from `EditTimer` it starts empty and leads on to `TimerDetails`; opened from
 * `TimerDetails` it starts with the rows given and answers through the callback.
 */
import { constant } from '../../core/constant';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { roomsBySort } from '../common/targets/chooserTable';
import { TargetChooser } from '../common/targets/TargetChooser';
import { isRoomRow, roomKindOf } from '../common/targets/targets';
import { targetOf } from './actions';

const { LIGHT_TYPE, CURTAIN_TYPE } = constant;

/** With just so many rooms and groups no further room is taken. */
const ROOM_LIMIT = 6;

/** Which rooms, groups and units a timer acts on. */
export class TimerChangeDevice extends Screen<Routes['TimerChangeDevice']> {
  state = {};

  private readonly given = this.params.tag === 'TimerDetails' ? this.params.data : [];
  private readonly kinds = constant.IS_CURTAIN_TAB_SHOW ? [LIGHT_TYPE, CURTAIN_TYPE] : [LIGHT_TYPE];

  readonly chooser: TargetChooser = new TargetChooser({
    kinds: this.kinds,
    rooms: roomsBySort,
    inEachRoom: true,
    roomTick: 'target',
    allTick: 'apart',
    roomClears: 'units',
    chosen: this.given,
    needsChoice: true,
    // Units are not refused at the limit: with six rooms or groups chosen, a seventh room is
    // turned down, but a unit is not.
    refuses: row => isRoomRow(row) && this.isFull && 'timer_room_limit',
  });

  private get isFull() {
    return this.chooser.targets.filter(({ isGroup }) => isGroup).length === ROOM_LIMIT;
  }

  mounted() {
    this.chooser.open(this);
  }

  confirm = () => {
    const { params, navigation } = this;
    // A theme without a tab for curtains can't untick them.
    const hidden = this.given.filter(row => !this.kinds.some(kind => kind === roomKindOf(row)));
    const targets = [...this.chooser.targets, ...hidden];
    if (params.tag === 'EditTimer') {
      // The key of this screen goes along so that `done` in `TimerDetails` can go back from here,
      // not just from itself.
      return navigation.navigate('TimerDetails', { devices: targets.map(targetOf), key: navigation.key });
    }
    params.callback(targets);
    navigation.goBack();
  };
}
