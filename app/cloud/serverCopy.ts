import { constant } from '../core/constant';
import { appEvents, type ServerCopy } from '../core/events';
import { DeviceUnitApi } from './DeviceUnitApi';
import { GroupApi } from './GroupApi';
import { inTurn } from './inTurn';

function send(copy: ServerCopy, homeUid: string) {
  switch (copy.change) {
    case 'unitGroups':
      return DeviceUnitApi.updateDeviceUnitGroups(copy.btAddr, copy.unit, copy.groups, homeUid);
    case 'unitJoins':
      return DeviceUnitApi.createDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId, homeUid);
    case 'unitLeaves':
      return DeviceUnitApi.deleteDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId, homeUid);
    case 'groupName':
      return GroupApi.updateGroup(copy.groupId, { name: copy.name }, homeUid);
    case 'groupGone':
      return GroupApi.deleteGroup(copy.groupId);
  }
}

/** Repeats a change of the current home on the customer's own server. Nobody waits for it. */
function repeat(copy: ServerCopy) {
  const { UUID } = constant;
  return 'btAddr' in copy ? inTurn(copy.btAddr, () => send(copy, UUID)) : send(copy, UUID);
}

appEvents.addListener('server_copy', repeat);
