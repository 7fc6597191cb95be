import type { Reply } from '../../../cloud/request';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { followGateways } from '../../../screens/common/gateway/followGateways';
import { isOutsideDemo } from '../../../screens/common/guards';
import { GatewaySearch } from '../../../screens/gateways/GatewaySearch';
import { currentClassroom, shownClassroom } from '../classroom';
import { accepted, SchoolUtil } from './SchoolUtil';

type State = {
  /** Until the cloud has answered, a gateway is taken to be there and out of reach. */
  status: 'none' | 'online' | 'offline';
  btAddr: string;
};

/** Ties the classroom to its room in the school cloud, and adds and binds its gateway. */
export class EducateGateway extends Screen<Routes['EducateGateway'], State> {
  state: State = { status: 'offline', btAddr: '' };

  readonly search = new GatewaySearch(this, 'nearby', btAddr => this.added(btAddr));
  /** Nothing where the current home is none. */
  readonly classroomName = shownClassroom()?.name;

  private inMesh?: readonly DeviceUnit[];
  private room?: Promise<string | undefined>;
  private isRoomRequested = false;
  /** The gateway that was added here, until the cloud has bound it. */
  private toBind?: string;
  private binding?: Promise<boolean>;
  /** The cloud may still name what was deleted here. */
  private readonly deleted = new Set<string>();
  /** Only the last look-up counts, and none once the screen has gone. */
  private lookUps = 0;
  private isOpen = true;

  mounted() {
    this.listen(appEvents, 'delete_gateway', btAddr => this.forget(btAddr));
    if (currentClassroom()) followGateways(this, gateways => this.hear(gateways));
  }

  unmounted() {
    this.isOpen = false;
  }

  /** The list comes anew with every lamp that switches. */
  private hear(gateways: readonly DeviceUnit[]) {
    const addresses = (list?: readonly DeviceUnit[]) => list?.map(({ controlId }) => controlId).join();
    const present = gateways.filter(({ controlId }) => !this.deleted.has(controlId));
    const isChanged = addresses(present) !== addresses(this.inMesh);
    this.inMesh = present;
    if (isChanged) this.lookUp();
  }

  private added(btAddr: string) {
    this.deleted.delete(btAddr);
    this.toBind = btAddr;
    if (this.unitAt(btAddr)) this.lookUp();
  }

  private forget(btAddr: string) {
    const { isHomekitGateway } = DeviceFunctionByPidCidUtil;
    this.deleted.add(btAddr);
    this.show(currentClassroom()?.devices.find(({ pid, cid }) => isHomekitGateway(pid, cid))?.btAddr);
  }

  private unitAt = (btAddr?: string) => this.inMesh?.find(({ controlId }) => controlId === btAddr);

  private show(btAddr = '') {
    this.setState({ status: this.unitAt(btAddr) ? 'online' : btAddr ? 'offline' : 'none', btAddr });
  }

  // The cloud

  private take<Fields>(reply: Reply<Fields> | undefined) {
    return this.isOpen ? accepted(reply) : undefined;
  }

  private async lookUp() {
    const lookUp = ++this.lookUps;
    this.room ??= this.findRoom();
    const roomUid = await this.room;
    if (!roomUid) {
      this.room = undefined;
      return;
    }
    this.binding ??= this.bindAdded(roomUid);
    const isBound = await this.binding;
    this.binding = undefined;
    if (!isBound) return;
    const reply = await SchoolUtil.getGateway(this.params.schoolUid, roomUid);
    if (lookUp !== this.lookUps) return;
    if (!reply) return void this.take(reply);
    // Where the list is refused, the mesh alone tells.
    const bound = (reply.gateways ?? []).map(({ bdAddr }) => bdAddr);
    const known = [this.inMesh?.[0]?.controlId ?? '', ...bound];
    this.show(known.filter(btAddr => !this.deleted.has(btAddr)).at(-1));
  }

  /** The server doesn't say why it refuses a look-up: the room is then made, once. */
  private async findRoom() {
    const { schoolUid } = this.params;
    const { netId = '', name = '' } = currentClassroom() ?? {};
    const found = await SchoolUtil.getRoom(schoolUid, netId);
    if (!found?.error || this.isRoomRequested) return this.take(found)?.uid;
    this.isRoomRequested = true;
    return this.take(await SchoolUtil.createRoom(schoolUid, netId, name))?.uid;
  }

  /** False when that failed: the gateway isn't shown then, and the user's next press tries again. */
  private async bindAdded(roomUid: string) {
    const gateway = this.unitAt(this.toBind);
    if (!gateway) return true;
    if (!accepted(await SchoolUtil.bindGateway(gateway.controlId, roomUid))) return false;
    this.toBind = undefined;
    return true;
  }

  /** Leads to the gateway, or to a new one. Where the cloud has yet to tell, it is asked again. */
  add = () => {
    const { status, btAddr } = this.state;
    const btVersion = this.unitAt(btAddr)?.version ?? '';
    const gateway = { name: this.params.name, isLine: status === 'online', btAddr, btVersion };
    if (btAddr) this.navigation.navigate('EducateGatewaySetting', gateway);
    else if (status === 'none' && !this.toBind) this.search.start();
    else if (!isOutsideDemo()) return;
    else if (currentClassroom()) this.lookUp();
    else toastShort(I18n.t('toast4'));
  };
}
