import { accepted } from '../../cloud/accepted';
import { HomeApiTable } from '../../cloud/api/HomeApiTable';
import { cloudHome } from '../../cloud/cloudHome';
import { GroupApi } from '../../cloud/GroupApi';
import { HomeMeshApi } from '../../cloud/HomeMeshApi';
import { HttpUtils } from '../../cloud/HttpUtils';
import { uploadDefaultScenes } from '../../cloud/sharedScenes';
import { hasOwnServer } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { editHomes, homeOf } from '../../core/home/homes';
import type { HomeEntry } from '../../core/home/homeTypes';
import { isPlainId, isReservedId, newHome } from '../../core/home/newHome';
import { isJoined } from '../../core/home/reach';
import { lightRoomsOf } from '../../core/home/rooms';
import { I18n } from '../../core/I18n';
import { Screen } from '../../core/screen/Screen';
import { toastLong } from '../../core/screen/ToastUtil';
import type { TextKey } from '../../i18n/en';
import { joinHome } from '../../mesh/joinHome';
import { ZiRuzUdi } from '../../platform/mesh';
import { openHomePage } from '../common/homeRoute';

/** Each request has a time limit of its own; together they stay below. */
const CREATE_MS = 90_000;

type Fields = {
  name: string;
  /** Empty: the server allots one. */
  meshId: string;
  password: string;
};

type State = Fields & { fault?: { field: keyof Fields; text: TextKey } };

/**
 * The customer's own server keeps the rooms too, without their mirrors. False when that failed: after that the others
 * aren't tried.
 */
async function uploadRooms(home: HomeEntry) {
  const there = cloudHome(home.uuid);
  for (const { roomId, name } of lightRoomsOf(home)) {
    const reply = await GroupApi.createGroup({ name, sort: roomId, groupId: roomId }, there);
    if (!reply || reply.error) return false;
  }
  return true;
}

/** Creates a home in the user's account, and enters it. */
export class CreateHome extends Screen<undefined, State> {
  state: State = { name: '', meshId: '', password: '' };

  private isCreating = false;
  /** The phone has left its network for the new one, and returns when nothing comes of that. */
  private hasLeft = false;
  /** Made by an attempt that failed later on; the next one takes it. */
  private homeUid?: string;

  mounted() {
    this.hasLeft = isJoined() && constant.MESH_DEMO === 0;
    if (this.hasLeft) ZiRuzUdi.exitNet();
  }

  unmounted() {
    this.rejoin();
  }

  /** The cloud is making the home: leaving now would lose it. */
  backPressed() {
    return this.isCreating;
  }

  edit(field: keyof Fields, text: string) {
    this.setState({ [field]: text, fault: undefined });
  }

  async create() {
    if (this.isCreating) return;
    const [name, meshId] = [this.state.name.trim(), this.state.meshId.trim()];
    if (!name) return this.refuseEntry({ fault: { field: 'name', text: 'please_input_home_name' } });
    if (!isPlainId(meshId)) return this.refuseEntry({ fault: { field: 'meshId', text: 'home_id_fault' } });
    if (meshId && (isReservedId(meshId) || homeOf(meshId)))
      return this.refuseEntry({ fault: { field: 'meshId', text: 'toast12' } });

    this.isCreating = true;
    const hideLoading = this.showLoading(CREATE_MS, 'loading_tip6');
    try {
      const home = await this.makeInCloud({ name, meshId, password: this.state.password });
      if (home) await this.enter(home);
      else this.rejoin();
    } finally {
      hideLoading();
      this.isCreating = false;
    }
  }

  private async makeInCloud({ name, meshId: typed, password }: Fields): Promise<HomeEntry | undefined> {
    this.homeUid ??= (await accepted(() => HomeMeshApi.createHome(name)))?.uid;
    const uuid = this.homeUid;
    const meshId = uuid && (typed || (await accepted(() => HomeApiTable.meshIdCreate()))?.meshId);
    const mesh = meshId && (await accepted(() => HomeMeshApi.createMesh(meshId, name, password, uuid)));
    if (!mesh) return undefined;

    const details = { uuid, meshUid: mesh.uid, accessMode: constant.NET_AUTHORITH_SHARE, isInAccount: true };
    return newHome({ netId: mesh.meshId, name, password }, details);
  }

  private async enter(home: HomeEntry) {
    this.hasLeft = false;
    editHomes(homes => homes.push(home));
    joinHome(home);
    HttpUtils.getHomeList();
    const isComplete = (await uploadDefaultScenes()) && (!hasOwnServer() || (await uploadRooms(home)));
    openHomePage(this.navigation);
    if (!isComplete) toastLong(I18n.t('check_net'));
  }

  private rejoin() {
    if (this.hasLeft) ZiRuzUdi.joinNet();
    this.hasLeft = false;
  }
}
