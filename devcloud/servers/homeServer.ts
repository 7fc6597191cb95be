import * as v from 'valibot';
import { userOf } from '../accounts';
import { type Group, newMeshId, newUid } from '../records';
import { bodyOf, type Call, filled, macText, type Routes, refuse, whole } from '../route';

const HOMES = '/api-home/v5/homes';
const HOME = `${HOMES}/:homeUid`;
const DEVICE = `${HOME}/meshs/devices/bdAddr/:bdAddr`;
const UNIT = `${DEVICE}/units/unit/:unit`;
const GROUP = `${HOME}/groups/groupId/:groupId`;

const REMOTE_THEME = '13';

const product = { name: v.string(), pid: whole, cid: whole, appId: whole, version: v.exactOptional(v.string()) };

function homeOf(call: Call, uid = call.params.homeUid) {
  const user = userOf(call);
  return call.records.homes.find(home => home.uid === uid && home.owner === user) ?? refuse('home not found');
}

const deviceOf = (call: Call) =>
  homeOf(call).devices.find(({ bdAddr }) => bdAddr === call.params.bdAddr) ?? refuse('device not found');

const unitOf = (call: Call) =>
  deviceOf(call).unitList.find(({ unit }) => unit === Number(call.params.unit)) ?? refuse('unit not found');

const groupOf = (call: Call) =>
  homeOf(call).groups.find(({ groupId }) => groupId === Number(call.params.groupId)) ?? refuse('group not found');

function addGroup(call: Call, group: Group) {
  const { groups } = homeOf(call);
  if (groups.some(({ groupId }) => groupId === group.groupId)) refuse('group exists');
  groups.push(group);
}

const remove = <Entry>(list: Entry[], entry: Entry) => void list.splice(list.indexOf(entry), 1);

/** The API server v5: the homes of an account with their meshes, devices, units, rooms and groups. */
export const homeServer: Routes = {
  'GET /health': () => ({}),

  'POST /home-api/v1/meshId': call => {
    userOf(call);
    return { meshId: newMeshId(call.records) };
  },

  [`POST ${HOMES}`]: call => {
    const home = { uid: newUid(), owner: userOf(call), ...bodyOf(call, { name: filled }), devices: [], groups: [] };
    call.records.homes.push(home);
    return { uid: home.uid };
  },
  [`DELETE ${HOME}/noOwner`]: call => {
    const { records } = call;
    const home = homeOf(call);
    remove(records.homes, home);
    records.meshes = records.meshes.filter(mesh => mesh.homeUid !== home.uid);
  },

  [`POST ${HOME}/meshs`]: call => {
    const homeUid = homeOf(call).uid;
    const given = bodyOf(call, { meshId: filled, name: filled, pwd: v.string() });
    const { meshes } = call.records;
    if (meshes.some(({ meshId }) => meshId === given.meshId)) refuse('mesh exists');
    const uid = newUid();
    meshes.push({ ...given, uid, homeUid, themeUid: REMOTE_THEME, accessMode: 'anonymous', scenes: [], devices: [] });
    return { uid, meshId: given.meshId };
  },
  [`GET ${HOME}/meshs`]: call => {
    const home = homeOf(call);
    const meshes = call.records.meshes.filter(mesh => mesh.homeUid === home.uid);
    return { meshs: meshes.map(({ uid, meshId, name, pwd }) => ({ uid, meshId, name, pwd })) };
  },
  [`DELETE ${HOME}/meshs/meshId/:meshId`]: call => {
    const home = homeOf(call);
    const { meshes } = call.records;
    const mesh = meshes.find(({ homeUid, meshId }) => homeUid === home.uid && meshId === call.params.meshId);
    remove(meshes, mesh ?? refuse('mesh not found'));
  },
  [`PUT ${HOMES}/meshs/:meshUid`]: call => {
    const mesh = call.records.meshes.find(({ uid }) => uid === call.params.meshUid) ?? refuse('mesh not found');
    homeOf(call, mesh.homeUid ?? '');
    mesh.name = bodyOf(call, { name: filled }).name;
  },

  [`POST ${HOME}/meshs/devices`]: call => {
    const { devices } = homeOf(call);
    const device = bodyOf(call, { bdAddr: macText, meshId: filled, units: whole, ...product });
    if (devices.some(({ bdAddr }) => bdAddr === device.bdAddr)) refuse('device exists');
    devices.push({ ...device, unitList: [] });
  },
  [`PUT ${DEVICE}`]: call => void Object.assign(deviceOf(call), bodyOf(call, product)),
  [`DELETE ${DEVICE}`]: call => remove(homeOf(call).devices, deviceOf(call)),

  [`POST ${DEVICE}/units`]: call => {
    const { unitList } = deviceOf(call);
    const given = bodyOf(call, { unit: whole, appearanceType: filled, name: v.string(), visible: v.boolean() });
    if (unitList.some(({ unit }) => unit === given.unit)) refuse('unit exists');
    unitList.push({ ...given, groupIds: [] });
  },
  [`PUT ${UNIT}`]: call => void Object.assign(unitOf(call), bodyOf(call, { name: v.string() })),

  [`POST ${UNIT}/groups`]: call => {
    const { groupIds } = unitOf(call);
    const { groupId } = bodyOf(call, { groupId: whole });
    if (groupIds.includes(groupId)) refuse('unit group exists');
    groupIds.push(groupId);
  },
  [`PUT ${UNIT}/groups`]: call => void Object.assign(unitOf(call), bodyOf(call, { groupIds: v.array(whole) })),
  [`DELETE ${UNIT}/groups/groupId/:groupId`]: call => {
    const unit = unitOf(call);
    unit.groupIds = unit.groupIds.filter(id => id !== Number(call.params.groupId));
  },

  [`POST ${HOME}/groups`]: call =>
    addGroup(call, bodyOf(call, { groupId: whole, name: filled, sort: whole, groupType: v.literal('lightGroupType') })),
  [`POST ${HOME}/groups/group`]: call =>
    addGroup(call, bodyOf(call, { groupId: whole, name: filled, parentGroupId: whole })),
  [`PUT ${GROUP}`]: call => void Object.assign(groupOf(call), bodyOf(call, { name: filled })),
  [`DELETE ${GROUP}`]: call => remove(homeOf(call).groups, groupOf(call)),
};
