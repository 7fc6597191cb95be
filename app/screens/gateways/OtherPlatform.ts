import { isLoggedIn } from '../../cloud/account';
import { HttpUtils } from '../../cloud/HttpUtils';
import { mayChangeHome } from '../../cloud/mayChangeHome';
import { RemoteUtil } from '../../cloud/RemoteUtil';
import { isRemoteTheme } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import { currentNet } from '../../core/home/homes';
import { Screen } from '../../core/screen/Screen';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import type { AddressText } from '../../platform/mesh/contract';
import { followGateways } from '../common/gateway/followGateways';
import { type GatewayKind, kindOfProduct } from '../common/gateway/gatewayKinds';
import { GatewaySearch } from './GatewaySearch';

export type Tile = { btAddr: AddressText; kind: GatewayKind; isLine: boolean };

type State = { tiles: readonly Tile[]; asksForLogin: boolean };

const TILES = ['wifi', 'platform'] as const;

/** A device that has left may be reported for a while. */
const isLeaving = (btAddr: AddressText) =>
  btAddr === constant.DELETE_BTADDR || constant.DELETE_ALL_BTADDR.includes(btAddr);

function tileOf(btAddr: AddressText, { pid, cid }: { pid: number; cid: number }, isLine: boolean): Tile[] {
  const kind = kindOfProduct(pid, cid);
  return kind ? [{ btAddr, kind, isLine }] : [];
}

/** The gateways that connect the network to other platforms, and the way to its first one. */
export class OtherPlatform extends Screen<undefined, State> {
  state: State = { tiles: [], asksForLogin: false };

  readonly search = new GatewaySearch(this, 'around', btAddr => this.added(btAddr));

  private online: readonly DeviceUnit[] = [];
  private hasAdded = false;

  mounted() {
    this.show();
    this.listen(appEvents, 'delete_gateway', btAddr => {
      this.online = this.online.filter(({ controlId }) => controlId !== btAddr);
      this.show();
    });
    followGateways(this, gateways => {
      this.online = gateways.filter(({ controlId }) => !isLeaving(controlId));
      // Nobody knows with which report the new gateway is ready for it.
      if (this.hasAdded) StorageUtil.updateThemeUid();
      this.show();
    });
  }

  blurred() {
    this.hasAdded = false;
  }

  /** Of several gateways for one tile it shows the last, and one that is online before any that isn't. */
  private show() {
    const net = currentNet();
    if (!net) return;
    const gateways = [
      ...net.devices.flatMap(entry => tileOf(entry.btAddr, entry, false)),
      ...this.online.flatMap(unit => tileOf(unit.controlId, unit, true)),
    ];
    const tiles = TILES.flatMap(tile => gateways.filter(({ kind }) => kind.tile === tile).slice(-1));
    this.setState({ tiles });
    if (tiles.some(({ kind }) => kind.tile === 'platform')) this.search.close();
  }

  open({ btAddr, kind, isLine }: Tile) {
    this.navigation.navigate('GateWaySetting', { btAddr, gateWayType: kind.type, isLine });
  }

  // Adding

  get canAdd() {
    return this.state.tiles.length === 0 && RemoteUtil.SET_DATA_TRANSMIT_BY_BLE && !!currentNet();
  }

  add = () => {
    if (isRemoteTheme() && !isLoggedIn()) this.setState({ asksForLogin: true });
    else this.startSearch();
  };

  startSearch = async () => {
    this.closeHint();
    if (await mayChangeHome()) this.search.start();
  };

  logIn = () => {
    this.closeHint();
    this.navigation.navigate('Login');
  };

  closeHint = () => this.setState({ asksForLogin: false });

  private added(btAddr: AddressText) {
    this.hasAdded = true;
    if (isRemoteTheme()) HttpUtils.bindGateWay(btAddr);
  }
}
