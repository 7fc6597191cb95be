import { appEvents } from '../../core/events';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { LiveTargets } from '../common/live/LiveTargets';
import { valuesOf } from './actions';

/** The user brings the targets of a timer into the state that it is to set. */
export class TimerDetails extends Screen<Routes['TimerDetails']> {
  state = {};

  readonly list = new LiveTargets(this, { router: 'TimerDetails' });

  mounted() {
    this.list.open(this.params.devices.map(valuesOf));
  }

  // The chooser that has opened this screen may still lie below it.
  choose = () =>
    this.navigation.push('TimerChangeDevice', {
      tag: 'TimerDetails',
      data: this.list.rows.value,
      callback: targets => this.list.show(targets),
    });

  done = () => {
    const { key } = this.params;
    appEvents.emit('change_timer_devices', this.list.captured);
    if (key) this.navigation.goBackFrom(key);
    else this.navigation.goBack();
  };
}
