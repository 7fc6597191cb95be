import { constant } from '../../../core/constant';
import { isAddingAll } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { groupsIn } from '../../../core/home/rooms';
import { unitKey } from '../../../core/home/unitKey';
import { LoadStatus, MeshStatus } from '../../../core/meshStatus';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { Loading } from '../../../core/screen/Loading';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { EnergyUtil } from '../../../devices/lamps/EnergyUtil';
import { ScanUtil } from '../../../devices/ScanUtil';
import { MeshPrivateUtil } from '../../../devices/sync/MeshPrivateUtil';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { editEntry } from '../../common/writes/storedUnit';
import { type HomePage, isReal } from '../HomePage';

/** So long after the last sign of a device, adding is over. */
const END_MS = 15_000;
/** A device that hasn't taken its groups by then is told again. */
const SILENCE_MS = 3000;

const { SWITCH_TYPE } = constant;
const { NONE, ADD_ALL, GIVE_ROOMS } = LoadingKind;

/** New units are in no group, or, when devices of the network have added them, among the lamps whatever they are. */
const isWithoutRoom = ({ apperanceType, group }: DeviceUnit) =>
  apperanceType !== constant.GATE_WAY &&
  (group.length === 0 || (group.includes(0) && !groupsIn(apperanceType, 0).includes(0)));

function unitsWithoutRoom() {
  const loads = currentNet()?.devices.filter(({ isLoad }) => isLoad) ?? [];
  const loadKeys = new Set(loads.map(({ btAddr, index }) => unitKey({ controlId: btAddr, index })));
  return constant.ALL_DEVICES_UNITS.filter(unit => isWithoutRoom(unit) && !loadKeys.has(unitKey(unit)));
}

/** A panel goes where its relays go, though it keeps that in its storage. */
function placePanel(controlId: string, index: number) {
  const group = groupsIn(SWITCH_TYPE, constant.ADD_ALL_ROOM_ID);
  StorageUtil.updateSwitchGroups(controlId, index, group);
  editEntry({ controlId, index, apperanceType: SWITCH_TYPE }, { group });
}

/** While all devices around are being added, gives each its room, and ends the work when no more come. */
export function fillRoom(home: HomePage) {
  let isAdding = false;
  let cancelEnd = () => {};
  let cancelRepeat = () => {};
  const told = new Set<string>();

  function pause() {
    cancelRepeat();
    told.clear();
  }

  function goOn() {
    cancelEnd();
    if (!isAddingAll()) return;
    cancelEnd = home.after(END_MS, end);
    if (Loading.tip.value && constant.LOADING_TYPE === GIVE_ROOMS) Loading.endsWithin(END_MS);
  }

  function stopAdding() {
    if (!isAdding) return;
    isAdding = false;
    if (constant.IS_SCAN_DEVICE) ScanUtil.scanStopDevice();
    else ZiRuzUdi.addAllDeviceStop();
  }

  function letGo() {
    constant.ADD_ALL_ROOM_ID = -1;
    constant.ADD_ALL_ROOM_NAME = '';
    cancelEnd();
    pause();
    if (home.state.dialog === 'flashing') home.setState({ dialog: undefined });
  }

  /** The phone has gone into another network, which gets nothing of what was meant for this one. */
  function giveUp() {
    if (!isAddingAll()) return;
    letGo();
    if (constant.IS_SCAN_DEVICE) ScanUtil.scanDeviceByNearby(false);
    stopAdding();
    appEvents.emit('loading', NONE);
  }

  function end() {
    const { ADD_ALL_ROOM_ID: roomId, ADD_ALL_ROOM_NAME: roomName, THEME_UID } = constant;
    letGo();
    stopAdding();
    appEvents.emit('loading', NONE);

    MeshUtil.updateMeshName(currentNet()?.name ?? '');
    StorageUtil.updateThemeUid();
    if (THEME_UID === constant.ORVINE_THEME_UID) MeshUtil.updateGroupName(roomId, roomName, false);
    if (constant.ENERGY_THEME_UID.includes(THEME_UID)) {
      EnergyUtil.setSetting(constant.BROADCAST_ADDR, EnergyUtil.POWER_SELF);
    }
    MeshPrivateUtil.isSupportStorage();
  }

  function giveRooms() {
    cancelRepeat();
    const units = unitsWithoutRoom();
    for (const { controlId, index, apperanceType, unitCount, pid, cid } of units) {
      const key = unitKey({ controlId, index });
      if (told.has(key)) continue;
      told.add(key);
      MeshUtil.addDeviceGroups(controlId, index, groupsIn(apperanceType, constant.ADD_ALL_ROOM_ID));
      if (index === 0 && DeviceFunctionByPidCidUtil.isSwitchWithLoad(pid, cid)) placePanel(controlId, unitCount);
    }
    if (units.length === 0) return;
    cancelRepeat = home.after(SILENCE_MS, () => {
      told.clear();
      MeshUtil.getAllDevices();
    });
  }

  home.untilEnd(() => {
    constant.ADD_ALL_ROOM_ID = -1;
  });

  listenAll(home, appEvents, {
    loading(kind) {
      if (kind === ADD_ALL) isAdding = true;
      else if (kind === GIVE_ROOMS) stopAdding();
      else return;
      goOn();
    },
    join_mesh: giveUp,
  });

  listenAll(
    home,
    meshEvents,
    {
      onMeshStatus(status) {
        if (status === MeshStatus.LEFT) pause();
      },
      load(status) {
        if (status === LoadStatus.PING_STARTED || status === LoadStatus.PING_FINISHED) goOn();
      },
      onGroupStatus: goOn,
      allDevices() {
        if (!isAddingAll()) return;
        if (isAdding) AddAllUtil.addAllDevices();
        giveRooms();
      },
    },
    isReal,
  );
}
