import { appEvents, type ServerCopy } from '../core/events';
import { DeviceUnitApi } from './DeviceUnitApi';
import { GroupApi } from './GroupApi';
import { inTurn } from './inTurn';

function send(copy: ServerCopy) {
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

/** Repeats a change of the home on the customer's own server. Nobody waits for it. */
const repeat = (copy: ServerCopy) => ('btAddr' in copy ? inTurn(copy.btAddr, () => send(copy)) : send(copy));

appEvents.addListener('server_copy', repeat);
