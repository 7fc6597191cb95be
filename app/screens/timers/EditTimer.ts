/*
 * Holds a draft of a timer, its time and actions, until it is written. The draft starts from a
 * stored timer or from the values given for a new one. Other screens bring their changes back
 * through callbacks or the `change_timer_devices` event. Saving and deleting both pass through
 * `write`, which lets one change run at a time, shows the result in a toast and leaves the screen
 * if there was no fault.
 */
import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import type { TimerAction, TimerTime } from '../../core/home/timerTypes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { isInMesh } from '../common/guards';
import { isBuiltIn } from '../common/scenes/scenes';
import { waitFor } from '../common/writes/waitFor';
import { sceneOf, switchingOf, targetOf, targetsOf, withScene, withTargets } from './actions';
import { keeperOf } from './keepers/keeperOf';
import type { Fault } from './keepers/TimerKeeper';

export type EditTimerState = {
  time: TimerTime;
  actions: readonly TimerAction[];
  /** The user has tried to save it without. */
  lacksActions?: boolean;
  asksToDelete: boolean;
};

const NO_SCENE = -1;

function startOf(params: Routes['EditTimer']) {
  if (!('timer' in params)) return { time: params.time, actions: params.actions };
  const { hour, minute, days, actions } = params.timer;
  return { time: { hour, minute, days }, actions };
}

/** A timer as a whole: the last step of a new one, and where a stored one is changed or deleted. */
export class EditTimer extends Screen<Routes['EditTimer'], EditTimerState> {
  state: EditTimerState = { ...startOf(this.params), asksToDelete: false };

  readonly stored = 'timer' in this.params ? this.params.timer : undefined;
  private readonly keeper = keeperOf(this.params);
  private isWriting = false;

  mounted() {
    // For a gateway, level, hue and temperature are taken from the rows too. An action of the mesh
    // can hold only on and off.
    const stateOf = this.params.gateway ? targetOf : switchingOf;
    this.listen(appEvents, 'change_timer_devices', rows =>
      this.setActions(withTargets(this.state.actions, rows, stateOf)),
    );
  }

  private setActions(actions: readonly TimerAction[]) {
    this.setState({ actions, lacksActions: false });
    // An opener that gave a callback learns of each change at once, without waiting for a save.
    if ('callback' in this.params) this.params.callback(actions);
  }

  changeTime = () => {
    // A new timer came here with its time already chosen, so this goes back. A stored one opens
    // `AddTimer` with a callback that changes the draft.
    if (!this.stored) return this.navigation.goBack();
    this.navigation.navigate('AddTimer', { time: this.state.time, callback: time => this.setState({ time }) });
  };

  chooseTargets = () => {
    // Targets in the draft go straight to their states. Without any, they are chosen first, and
    // the chooser then leads on to `TimerDetails` itself.
    const devices = targetsOf(this.state.actions);
    if (devices.length > 0) this.navigation.navigate('TimerDetails', { devices });
    else this.navigation.navigate('TimerChangeDevice', { tag: 'EditTimer' });
  };

  chooseScene = () => {
    const scenes = [...(currentNet()?.scene ?? []), ...(this.params.gateway?.scenes ?? [])];
    // `every` is also true for an empty list, so having no scenes ends in the same toast as having
    // only built-in ones.
    if (scenes.every(isBuiltIn)) return toastShort(I18n.t('toast22'));
    this.navigation.navigate('SwitchChooseScene', {
      sceneId: sceneOf(this.state.actions)?.sceneId ?? NO_SCENE,
      callback: sceneId => this.setActions(withScene(this.state.actions, sceneId)),
    });
  };

  save = () => {
    const { time, actions } = this.state;
    if (actions.length === 0) return this.refuseEntry({ lacksActions: true });
    this.write(() => this.keeper.save({ id: this.stored?.id, ...time, actions }, this));
  };

  delete = () => {
    const { stored } = this;
    this.setState({ asksToDelete: false });
    if (stored) this.write(() => this.keeper.delete(stored, this));
  };

  private async write(change: () => Promise<Fault>) {
    // A gateway is asked over the local network
    if (this.isWriting || !(this.params.gateway || isInMesh())) return;
    this.isWriting = true;
    const fault = await waitFor(this, async () => {
      const fault = await change();
      toastShort(I18n.t(fault ?? 'toast28'));
      // The list has to know also when this screen has been left meanwhile.
      if (!fault) appEvents.emit('update_timers', 0);
      return fault;
    });
    this.isWriting = false;
    if (fault) return;
    // With a `key` in the params, the way back starts from the screen that it names instead of
    // this one.
    if ('key' in this.params) this.navigation.goBackFrom(this.params.key);
    else this.navigation.goBack();
  }
}
