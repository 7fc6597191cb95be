import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { LiveTargets } from '../common/live/LiveTargets';
import type { LiveRow } from '../common/live/liveRows';

/** A lamp that was just switched on has yet to tell its level, and 0 would leave it dark. */
const lit = (row: LiveRow) =>
  row.onOff && row.level === 0 && row.apperanceType !== constant.CURTAIN_TYPE ? { ...row, level: 100 } : row;

/** The targets of a custom key, which the user brings into the state that the key is to recall. */
export class SwitchChooseDetails extends Screen<Routes['SwitchChooseDetails']> {
  state = {};

  readonly list = new LiveTargets(this, {
    router: 'SwitchChooseDetails',
    order: (one, other) => Number(one.isGroup) - Number(other.isGroup),
  });

  mounted() {
    this.list.open(this.params.chooseData);
  }

  /** Goes back past the chooser, to the key. */
  confirm = () => {
    const { apperanceType, key } = this.params;
    appEvents.emit('switch_choose_details', { data: this.list.captured.map(lit), apperanceType });
    this.navigation.goBackFrom(key);
  };
}
