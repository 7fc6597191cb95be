import * as v from 'valibot';
import { HttpUtils } from '../../cloud/HttpUtils';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { GateWayUtil } from '../../devices/GateWayUtil';
import { gatewayAddress } from '../../devices/gatewayAddress';
import { versionText } from '../../firmware/offers';
import type { TextKey } from '../../i18n/en';
import { MeshUtil } from '../../mesh/MeshUtil';
import { flag, maybe, number } from '../../platform/shapes';
import { BrokerVerdict } from '../common/gateway/broker';
import { followGateways } from '../common/gateway/followGateways';
import { kindOfType } from '../common/gateway/gatewayKinds';
import { isInMesh } from '../common/guards';
import { hearDevice } from '../common/reading/hearDevice';
import { BrokerField } from './BrokerField';

const SERVER_TYPE = 2;
/** Of a slider that was let go. */
const FINAL = 1;

const verdictTexts: Record<number, TextKey | undefined> = {
  [BrokerVerdict.TAKEN]: 'toast28',
  [BrokerVerdict.WRONG_HOST]: 'host_error',
  [BrokerVerdict.WRONG_PORT]: 'port_error',
};

const lanVersion = v.object({
  result: maybe(flag),
  body: maybe(v.object({ majorVersion: number, minorVersion: number })),
});

type State = {
  /** Of the gateway's network side. */
  version?: string;
  /** Its mesh side, while it can be reached. */
  unit?: DeviceUnit;
};

/** The two firmwares of a gateway, its back-light, and in downloaded themes its broker. */
export class GateWayMoreSetting extends Screen<Routes['GateWayMoreSetting'], State> {
  state: State = {};

  readonly kind = kindOfType(this.params.gateWayType);
  readonly showsBroker = !constant.IS_THEME_IMAGE_LOCAL;
  readonly broker: BrokerField = new BrokerField(this, this.params.btAddr);

  mounted() {
    const { btAddr } = this.params;
    this.listen(appEvents, 'gate_way_ota', () => this.askVersion());
    hearDevice(this, btAddr, appEvents, {
      gate_way_setting: ({ data }) => {
        const version = data[0] === GateWayUtil.GET_WIFI_VERSION_RESP && GateWayUtil.readWifiVersion(data);
        if (version) this.setState({ version: versionText(version) });
      },
    });
    this.askVersion();
    if (!this.kind.servesLan) this.broker.ask();
    followGateways(this, units => this.setState({ unit: units.find(({ controlId }) => controlId === btAddr) }));
  }

  private async askVersion() {
    const { btAddr } = this.params;
    if (!this.kind.servesLan) return GateWayUtil.getWifiVersion(btAddr);
    const url = gatewayAddress.url(btAddr, constant.HOMEKIT_UPDATE_PORT, '/api/info/v1/currentVersion');
    const { result, body } = (await HttpUtils.gateWayGet(url, lanVersion)) ?? {};
    if (result && body) this.setState({ version: `${body.majorVersion}.${body.minorVersion}` });
  }

  /** In percent. */
  get backLight() {
    const { unit } = this.state;
    return unit && (unit.onOff ? unit.level : 0);
  }

  setBackLight = (percent: number) => MeshUtil.gatewaySetBgLevel(this.params.btAddr, 0, percent, FINAL);

  /** The product tells the firmware screen how this side is updated. */
  openFirmware = () => {
    const { btAddr } = this.params;
    const { version, unit } = this.state;
    const { pid, cid } = unit ?? currentNet()?.devices.find(entry => entry.btAddr === btAddr) ?? {};
    if (version) this.navigation.navigate('Firmware', { version, btAddr, pid, cid, appId: 0 });
  };

  openBluetoothFirmware = () => {
    const version = this.state.unit?.version;
    if (version) this.navigation.navigate('Firmware', { version, btAddr: this.params.btAddr });
  };

  finish = async () => {
    if (this.broker.fault) return;
    if (this.broker.isNew) {
      if (!isInMesh()) return;
      const verdict = await this.broker.send(SERVER_TYPE);
      if (verdict === undefined) return toastShort(I18n.t('toast29'));
      toastShort(I18n.t(verdictTexts[verdict] ?? 'toast29'));
    }
    this.navigation.goBack();
  };
}
