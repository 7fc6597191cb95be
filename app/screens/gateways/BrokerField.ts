import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import type { Screen } from '../../core/screen/Screen';
import { GateWayUtil } from '../../devices/GateWayUtil';
import type { AddressText } from '../../platform/mesh/contract';
import { BrokerVerdict, offerBroker } from '../common/gateway/broker';
import { DeviceValues } from '../common/reading/DeviceValues';
import { hearDevice } from '../common/reading/hearDevice';

const MQTT_PORT = '1883';

/** The host of a gateway's broker as a field: it shows what the gateway has until the user types. */
export class BrokerField {
  private readonly values: DeviceValues<{ host: string }>;

  constructor(
    private readonly screen: Screen<object>,
    private readonly btAddr: AddressText,
  ) {
    this.values = new DeviceValues(screen, {}, ['host']);
  }

  ask() {
    hearDevice(this.screen, this.btAddr, appEvents, {
      gate_way_setting: ({ data }) => {
        if (data[0] === GateWayUtil.MQTT_ADDR_RESP) this.values.read({ host: GateWayUtil.readWifiServer(data)?.host });
      },
    });
    GateWayUtil.getWifiServer(this.btAddr);
  }

  type = (host: string) => this.values.choose({ host });

  /** As it stands in the field. */
  get text() {
    return this.values.now.host ?? '';
  }

  get host() {
    return this.text.trim();
  }

  /** The user has named a host that the gateway isn't known to have. */
  get isNew() {
    return this.host !== '' && 'host' in this.values.asChosen;
  }

  /** Why it can't be sent, if it can't. */
  get fault() {
    return GateWayUtil.fitsMessage(this.host) ? undefined : I18n.t('host_too_long');
  }

  /** Sends it while the user waits, and gives the gateway's `BrokerVerdict`; nothing when it stays silent. */
  async send(type: number) {
    const { screen, btAddr, host } = this;
    let verdict: number | undefined;
    async function write() {
      verdict = await offerBroker(screen, btAddr, { host, port: MQTT_PORT, type });
      return verdict === BrokerVerdict.TAKEN;
    }
    await this.values.save(screen, [{ of: this.isNew ? ['host'] : [], write }]);
    return verdict;
  }
}
