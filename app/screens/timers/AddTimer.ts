import type { TimerAction, Weekdays } from '../../core/home/timerTypes';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';

export type AddTimerState = {
  hour: number;
  minute: number;
  /** Absent until the user has chosen. */
  days?: Weekdays;
  /** The user has tried to go on without. */
  lacksDays?: boolean;
  asksToLeave: boolean;
};

const timeOf = (date: Date) => ({ hour: date.getHours(), minute: date.getMinutes() });

/** When a timer runs. */
export class AddTimer extends Screen<Routes['AddTimer'], AddTimerState> {
  state: AddTimerState = { ...('time' in this.params ? this.params.time : timeOf(new Date())), asksToLeave: false };

  /** What the editor of a new timer has got so far. */
  private actions: readonly TimerAction[] = [];

  chooseRepeat = () =>
    this.navigation.navigate('TimerRepeat', { callback: days => this.setState({ days, lacksDays: false }) });

  next = () => {
    const { params, navigation } = this;
    const { hour, minute, days } = this.state;
    if (!days) return this.refuseEntry({ lacksDays: true });
    const time = { hour, minute, days };
    if ('time' in params) {
      params.callback(time);
      return navigation.goBack();
    }
    const callback = (actions: readonly TimerAction[]) => {
      this.actions = actions;
    };
    navigation.navigate('EditTimer', { ...params, time, actions: this.actions, key: navigation.key, callback });
  };

  askToLeave = () => this.setState({ asksToLeave: true });
  stay = () => this.setState({ asksToLeave: false });

  leave = () => {
    this.stay();
    this.navigation.goBack();
  };

  backPressed() {
    const isNew = !('time' in this.params);
    if (isNew) this.askToLeave();
    return isNew;
  }
}
