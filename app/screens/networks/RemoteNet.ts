import { RemoteUtil } from '../../cloud/RemoteUtil';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';

type Entry = { name: string; password: string; netId: number; isChecked: boolean };

type State = { entries: readonly Entry[]; showsTip: boolean };

const SAMPLES = ['room1', 'room2', 'room3'] as const;

/** Picks one of three sample networks. No screen leads here: a remote control's network is taken over in `AddHome`. */
export class RemoteNet extends Screen<undefined, State> {
  state: State = {
    entries: SAMPLES.map(key => ({ name: I18n.t(key), password: '', netId: 0, isChecked: true })),
    showsTip: true,
  };

  closeTip = () => this.setState({ showsTip: false });

  listenToRemote = () => {
    RemoteUtil.scanShareHome();
    this.closeTip();
  };

  toggle(pressed: Entry) {
    const entries = this.state.entries.map(entry => ({ ...entry, isChecked: entry === pressed && !entry.isChecked }));
    this.setState({ entries });
  }

  confirm = () => {
    const chosen = this.state.entries.filter(({ isChecked }) => isChecked).at(-1);
    if (!chosen) return toastShort(I18n.t('toast9'));
    const { name, password, netId } = chosen;
    appEvents.emit('remote_net_info', { name, password, netId });
    this.navigation.goBack();
  };
}
