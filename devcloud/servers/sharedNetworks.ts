import * as v from 'valibot';
import { type Mesh, newMeshId, newUid } from '../records';
import { bodyOf, type Call, filled, macText, queryOf, type Routes, refuse, whole } from '../route';

const USER_SCENES = 256;

const identity = { deviceUid: filled, homeMeshUid: filled };

const look = {
  name: v.string(),
  appearanceType: v.optional(v.string()),
  level: v.optional(v.number()),
  transitionTime: v.optional(v.number()),
  delayTime: v.optional(v.number()),
};

const Item = v.variant('destType', [
  v.looseObject({ destType: v.literal('group'), groupId: v.union([whole, filled]), ...look }),
  v.looseObject({ destType: v.literal('unit'), bdAddr: macText, unit: whole, ...look }),
]);

const meshOf = ({ records }: Call, uid: string) =>
  records.meshes.find(mesh => mesh.uid === uid) ?? refuse('homeMesh not found');

const sceneOf = ({ scenes }: Mesh, id: number | string) =>
  scenes.find(scene => scene.sceneId === Number(id)) ?? refuse('homeScene not found');

function freeSceneId({ scenes }: Mesh) {
  const taken = new Set(scenes.map(scene => scene.sceneId));
  for (let id = 1; id < USER_SCENES; id++) if (!taken.has(id)) return id;
  refuse('homeScene full');
}

function tell({ notify }: Call, mesh: Mesh, fromPhone: string, action: string, sceneId: number) {
  notify({ meshUid: mesh.uid, fromPhone, message: { error: '', resourceType: 'homeScene', action, sceneId } });
}

/** The networks that the configuration server shares among phones. They need no account: the uid is the key. */
export const sharedNetworks: Routes = {
  'POST /v4/homeMeshLocation': call => {
    bodyOf(call, { deviceUid: filled, location: v.string() });
    const place = { uid: newUid(), meshId: newMeshId(call.records) };
    call.records.places.push(place);
    return place;
  },

  'POST /v4/homeMesh': call => {
    const { records } = call;
    const { deviceUid, homeLocationMeshUid, meshId, themeUid, ...given } = bodyOf(call, {
      deviceUid: filled,
      name: filled,
      pwd: v.string(),
      homeLocationMeshUid: filled,
      meshId: filled,
      themeUid: v.union([v.string(), whole]),
      accessMode: v.literal('anonymous'),
    });
    const place = records.places.find(({ uid }) => uid === homeLocationMeshUid);
    if (place?.meshId !== meshId) refuse('homeMeshLocation not found');
    records.places = records.places.filter(other => other !== place);
    const uid = newUid();
    records.meshes.push({ ...given, uid, meshId, themeUid: String(themeUid), scenes: [], devices: [] });
    return { uid };
  },

  'PUT /v4/homeMesh': call => {
    const { uid, name } = bodyOf(call, { deviceUid: filled, uid: filled, name: filled });
    meshOf(call, uid).name = name;
  },

  'GET /v4/homeMesh/meshId/:meshId': ({ records, params }) => {
    const { uid, name, themeUid, accessMode } =
      records.meshes.find(mesh => mesh.meshId === params.meshId) ?? refuse('homeMesh not found');
    return { uid, name, themeUid, accessMode };
  },

  'POST /v4/homeDevice': call => {
    const device = { bdAddr: macText, appId: whole, pid: whole, cid: whole, units: whole, name: v.string() };
    const { bdAddr, homeMeshUid } = bodyOf(call, { ...device, ...identity });
    const { devices } = meshOf(call, homeMeshUid);
    if (devices.includes(bdAddr)) refuse('homeDevice exists');
    devices.push(bdAddr);
  },

  'DELETE /v4/homeDevice/bdAddr/:bdAddr': call => {
    const { bdAddr, meshId: meshUid } = queryOf(call, { bdAddr: macText, homeUid: v.string(), meshId: filled });
    const mesh = meshOf(call, meshUid);
    mesh.devices = mesh.devices.filter(other => other !== bdAddr);
  },

  'GET /v4/homeScene': call => ({ homeSceneS: meshOf(call, queryOf(call, identity).homeMeshUid).scenes }),

  'GET /v4/homeScene/sceneId/:id': call => {
    const mesh = meshOf(call, queryOf(call, identity).homeMeshUid);
    return { items: sceneOf(mesh, call.params.id).items ?? [] };
  },

  'POST /v4/homeScene': call => {
    const given = bodyOf(call, { sceneId: v.optional(whole), ...identity });
    const mesh = meshOf(call, given.homeMeshUid);
    const { sceneId = freeSceneId(mesh) } = given;
    if (mesh.scenes.some(scene => scene.sceneId === sceneId)) refuse('homeScene exists');
    mesh.scenes.push({ sceneId, name: '', icon: 0, sort: 0 });
    tell(call, mesh, given.deviceUid, 'create', sceneId);
    return { sceneId };
  },

  /** Keeps the fields that it doesn't carry. */
  'PUT /v4/homeScene': call => {
    const { deviceUid, homeMeshUid, ...change } = bodyOf(call, {
      sceneId: whole,
      name: v.exactOptional(filled),
      icon: v.exactOptional(whole),
      sort: v.exactOptional(whole),
      items: v.exactOptional(v.array(Item)),
      ...identity,
    });
    const mesh = meshOf(call, homeMeshUid);
    Object.assign(sceneOf(mesh, change.sceneId), change);
    tell(call, mesh, deviceUid, 'update', change.sceneId);
  },

  'DELETE /v4/homeScene/sceneId/:id': call => {
    const { deviceUid, homeMeshUid } = queryOf(call, identity);
    const mesh = meshOf(call, homeMeshUid);
    const scene = sceneOf(mesh, call.params.id);
    mesh.scenes = mesh.scenes.filter(other => other !== scene);
    tell(call, mesh, deviceUid, 'delete', scene.sceneId);
  },
};
