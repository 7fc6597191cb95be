import { appEvents, type ServerCopy } from '../core/events';
import { DeviceUnitApi } from './DeviceUnitApi';
import { GroupApi } from './GroupApi';

/** Repeats a change of the home on the customer's own server. Nobody waits for it. */
function repeat(copy: ServerCopy) {
  switch (copy.change) {
    case 'unitGroups':
      return DeviceUnitApi.updateDeviceUnitGroups(copy.btAddr, copy.unit, copy.groups);
    case 'unitJoins':
      return DeviceUnitApi.createDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId);
    case 'unitLeaves':
      return DeviceUnitApi.deleteDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId);
    case 'groupName':
      return GroupApi.updateGroup(copy.groupId, { name: copy.name });
    case 'groupGone':
      return GroupApi.deleteGroup(copy.groupId);
  }
}

appEvents.addListener('server_copy', repeat);
