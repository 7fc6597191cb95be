/*
 * Changes the groups that units belong to, and names devices. Setting, adding and deleting one
 * group share `changeGroups`, which takes a function from the old list to the new one, saves the
 * node and answers once per unit found. `delGroupsAll` starts from the group instead and sends no
 * status.
 */
import type { Address, MeshModule } from '../../contract';
import { byte } from '../bytes';
import { REFUSED, refuses } from '../faults';
import { phone } from '../phone';
import { answer, devicesAt, unitsAt, unitsIn } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { deviceBean } from './devices';
import { storingNetwork } from './storage';

function changeGroups(address: Address, index: number, groupId: number, change: (groups: number[]) => number[]) {
  for (const { node, unit } of unitsAt(address, index)) {
    // A refusing device keeps its groups but still answers, with `REFUSED`.
    const status = refuses({ node }) ? REFUSED : 0;
    if (status === 0) unit.groups = change(unit.groups);
    world.save(node);
    scheduler.sendFromDevice('onGroupStatus', { status, groupId, deviceBean: deviceBean(node) });
  }
}

const without = (groups: readonly number[], group: number) => groups.filter(id => id !== byte(group));

export const groups = {
  // The answer has room for one group id: the last of the list, or 0 when the list is empty.
  setGroups: (address, unit, ids) => changeGroups(address, unit, byte(ids.at(-1) ?? 0), () => ids.map(byte)),
  addGroups: (address, unit, group) =>
    changeGroups(address, unit, byte(group), ids => [...without(ids, group), byte(group)]),
  delGroups: (address, unit, group) => changeGroups(address, unit, byte(group), ids => without(ids, group)),
  delGroupsAll(_netId, _unit, group) {
    for (const { node, unit } of unitsIn(group)) {
      unit.groups = without(unit.groups, group);
      world.save(node);
    }
    // Devices with storage are told of the name apart.
    const network = phone.connectedTo();
    if (!network || storingNetwork()) return;
    delete network.groupNames[byte(group)];
    world.save(network);
  },
  deviceNameSet(address, name) {
    for (const node of devicesAt(address)) {
      node.stored.name = name;
      world.save(node);
      answer(node, 'onDeviceNameChanged', { status: 0, name });
    }
  },
} satisfies Partial<MeshModule>;
