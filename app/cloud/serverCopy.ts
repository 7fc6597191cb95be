/*
 * Listens for server_copy events and sends each change through the matching unit or group call.
 * Changes that carry a btAddr go through inTurn under that address; group changes are sent at
 * once.
 */
import { appEvents, type ServerCopy } from '../core/events';
import { type CloudHome, cloudHome } from './cloudHome';
import { DeviceUnitApi } from './DeviceUnitApi';
import { GroupApi } from './GroupApi';
import { inTurn } from './inTurn';

function send(copy: ServerCopy, home: CloudHome) {
  switch (copy.change) {
    case 'unitGroups':
      return DeviceUnitApi.updateDeviceUnitGroups(copy.btAddr, copy.unit, copy.groups, home);
    case 'unitJoins':
      return DeviceUnitApi.createDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId, home);
    case 'unitLeaves':
      return DeviceUnitApi.deleteDeviceUnitGroup(copy.btAddr, copy.unit, copy.groupId, home);
    case 'groupName':
      return GroupApi.updateGroup(copy.groupId, { name: copy.name }, home);
    case 'groupGone':
      return GroupApi.deleteGroup(copy.groupId);
  }
}

/** Repeats a change of the current home on the customer's own server. Nobody waits for it. */
function repeat(copy: ServerCopy) {
  // Taken when the event arrives, not inside the callback, so a send that runs later is still
  // given the home of that moment.
  const home = cloudHome();
  return 'btAddr' in copy ? inTurn(copy.btAddr, () => send(copy, home)) : send(copy, home);
}

appEvents.addListener('server_copy', repeat);
