import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { findServices } from '../../platform/internet/services';
import { BrokerVerdict } from '../common/gateway/broker';
import { isInMesh } from '../common/guards';
import { BrokerField } from './BrokerField';

const NO_SERVER_TYPE = -1;

type State = { found: readonly string[] };

/** Gives a bridge its broker: one that the local network offers, or one that is typed. */
export class GateWayServerSetting extends Screen<Routes['GateWayServerSetting'], State> {
  state: State = { found: [] };

  readonly broker: BrokerField = new BrokerField(this, this.params.btAddr);

  mounted() {
    this.broker.ask();
    this.untilEnd(findServices('mqtt', 'tcp', host => this.list(host)));
  }

  private list(host: string) {
    const { found } = this.state;
    if (!found.includes(host)) this.setState({ found: [...found, host] });
  }

  get canConfirm() {
    return this.broker.host !== '' && !this.broker.fault;
  }

  confirm = async () => {
    if (!this.canConfirm || !isInMesh()) return;
    const isTaken = (await this.broker.send(NO_SERVER_TYPE)) === BrokerVerdict.TAKEN;
    toastShort(I18n.t(isTaken ? 'toast28' : 'toast29'));
    if (isTaken) this.navigation.goBack();
  };
}
