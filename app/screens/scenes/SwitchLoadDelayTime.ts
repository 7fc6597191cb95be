import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';

type State = { delayTime: number };

/** The delay of a member of a scene that has no colours. Its fade passes through as it is. */
export class SwitchLoadDelayTime extends Screen<Routes['SwitchLoadDelayTime'], State> {
  state: State = { delayTime: this.params.delayTime };

  unmounted() {
    const { controlId, isGroup, unitIndex, time, callback } = this.params;
    callback({ controlId, isGroup, unitIndex, transitionTime: time, delayTime: this.state.delayTime });
  }

  edit = () =>
    this.navigation.navigate('EditTime', {
      title: I18n.t('scene_delay_time'),
      transitionTime: this.state.delayTime,
      tag: 'SwitchLoadDelayTime',
      callback: delayTime => this.setState({ delayTime }),
    });
}
