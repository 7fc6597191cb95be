import { constant } from '../../../core/constant';
import { isAddingAll, isOrvine } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { isRoom, isWholeHome } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toastShort } from '../../../core/screen/ToastUtil';
import { FreshUIUtil } from '../../../devices/sync/FreshUIUtil';
import { tellRooms } from '../../../devices/sync/storedNames';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { type HomePage, isReal } from '../HomePage';

const SETTLE_MS = 1000;

const { NONE, ADD, ADD_ALL, SAVE_GROUP, GIVE_ROOMS } = LoadingKind;

/** Where names stand in the network's table, a device that comes into a group has to be told the group's. */
function tellName(groupId: number, groups: readonly number[]) {
  const net = currentNet();
  const isInTable = isOrvine() || constant.IS_PING_TYPE_NORMAL;
  if (!net || !isInTable) return;
  const room = net.rooms.find(({ roomId }) => !isWholeHome(roomId) && groups.includes(roomId));
  if (isRoom(groupId)) {
    if (room && constant.IS_ADD_SINGLE_DEVICE) MeshUtil.updateGroupName(room.roomId, room.name, false);
    return;
  }
  const group = net.groups.find(entry => entry.groupId === groupId);
  if (group) MeshUtil.updateGroupName(groupId, group.name, false);
}

/** Says how an add ended, and has a new device learn the names of its network and its room. */
export function greetAddedDevices(home: HomePage) {
  let isNetworkNameDue = false;
  let cancelGroups = () => {};

  // Adding may begin in a network whose last work was deleting.
  home.listen(appEvents, 'loading', kind => {
    if (kind !== ADD && kind !== ADD_ALL) return;
    constant.DELETE_BTADDR = '';
    constant.DELETE_ALL_BTADDR = [];
    constant.IS_SYNC_GROUP_NAME = true;
    constant.IS_CHECK_SUPPORT_STORAGE = false;
  });

  listenAll(
    home,
    meshEvents,
    {
      onDeviceAddStatus({ status, addr }) {
        const kind = constant.LOADING_TYPE;
        // A device that was on its way when adding all was stopped still has to get its room.
        if (!isAddingAll()) appEvents.emit('loading', NONE);
        if (status !== 0) {
          toastShort(I18n.t('toast8'));
          appEvents.emit('add_single_device', '0');
          return;
        }
        tellRooms(true);
        constant.IS_CHECK_SUPPORT_STORAGE = false;
        if (kind !== ADD_ALL && kind !== GIVE_ROOMS) {
          constant.IS_ADD_SINGLE_DEVICE = true;
          isNetworkNameDue = true;
        }
        toastShort(I18n.t('toast18'));
        appEvents.emit('add_single_device', addr);
      },

      allDevices() {
        if (isNetworkNameDue) MeshUtil.updateMeshName(constant.USING_NAME);
        isNetworkNameDue = false;
      },

      onGroupStatus({ status, groupId, deviceBean }) {
        if (!isAddingAll() && status === 0) {
          tellName(groupId & 0xff, deviceBean.unitInfoList[0]?.groupList ?? []);
          constant.IS_ADD_SINGLE_DEVICE = false;
        }
        if (!isAddingAll() && constant.LOADING_TYPE !== SAVE_GROUP) appEvents.emit('loading', NONE);
        cancelGroups();
        cancelGroups = home.after(SETTLE_MS, FreshUIUtil.getAllDevicesGroupStatus);
      },
    },
    isReal,
  );
}
