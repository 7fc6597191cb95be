// Complete: a request stays here also while nobody makes it.

import * as v from 'valibot';
import { goodOnes, orElse, text } from '../../platform/shapes';
import { filledText } from '../request';
import { endpoint } from './endpoint';

/**
 * Root of every path below except `/health`. Paths that hang directly from it mostly name a record
 * by its own uid, as in `/meshs/:meshUid`, and then take no `homeUid`; those that start from
 * `HOME` look a record up within one home. The two forms need different values, so swapping one
 * constant for the other also changes what callers must pass.
 */
const HOMES = '/api-home/v5/homes';
/**
 * `as const` keeps the literal type. Without it the constant would widen to `string`, `endpoint`
 * would find no `:names` in its type, and a call that forgets `homeUid` would still compile. At
 * run time the value is escaped, so 'a/b' becomes `a%2Fb` and stays one segment. An empty uid
 * would leave `/api-home/v5/homes/`, which is the address of the whole collection; `endpoint`
 * recognises the empty segment and sends nothing.
 */
const HOME = `${HOMES}/:homeUid` as const;
/**
 * A device is found by its home and its `bdAddr`; the mesh that it belongs to isn't part of the
 * path. The colons in an address such as AA:BB:CC:DD:EE:FF do no harm, because a placeholder is
 * only recognised where a colon follows a slash. The sensor paths can't be built on this constant:
 * they go through `/devices/bdAddr`, without `/meshs`.
 */
const DEVICE = `${HOME}/meshs/devices/bdAddr/:bdAddr` as const;
/**
 * Needs three values, and the types ask for all of them because the literal type runs through
 * `HOME` and `DEVICE`. Home 'a/b', device AA:BB:CC:DD:EE:FF and unit 2 give
 * `/api-home/v5/homes/a%2Fb/meshs/devices/bdAddr/AA:BB:CC:DD:EE:FF/units/unit/2`. Requests about
 * the units of a whole home, such as `deviceUnitList`, start from `HOME` instead.
 */
const UNIT = `${DEVICE}/units/unit/:unit` as const;

/**
 * The uid is the one field that a new home can't do without: it fills `:homeUid` in the later
 * paths, and with an empty one `endpoint` sends nothing. Other fields of the reply are not passed
 * on, since `v.object` keeps only the entries that it names.
 */
const madeHome = v.object({ uid: filledText });
/**
 * Both identifiers are required because the paths use both: some take `:meshUid`, others
 * `:meshId`. The list below spreads these entries, so a field that is made compulsory here also
 * becomes compulsory for each listed mesh.
 */
const madeMesh = v.object({ uid: filledText, meshId: filledText });
/**
 * Reads the list entry by entry, so that one unreadable mesh doesn't cost the others. An entry
 * needs `uid`, `meshId` and `name`; a missing `pwd` becomes an empty text and the mesh stays. The
 * result can thus be shorter than what the server sent, which is why `meshList` counts the raw
 * array: of three entries, one without a `meshId`, two come back with a `count` of 3. A `meshs`
 * that is null or absent counts as 0.
 */
const meshes = goodOnes(v.object({ ...madeMesh.entries, name: text, pwd: orElse(text, '') }));
/** `count` is that of all the home's meshes, also of those whose entries can't be read. */
const meshList = v.pipe(
  v.object({ meshs: v.nullish(v.array(v.unknown()), []) }),
  v.transform(({ meshs }) => ({ meshs: v.parse(meshes, meshs), count: meshs.length })),
);

/** The current generation of the home resources. Each function takes the values of its path, then its body or query. */
export const HomeApiV5 = {
  health: endpoint('GET', '/health'),

  // Homes
  homeCreate: endpoint('POST', HOMES, madeHome),
  homeUpdate: endpoint('PUT', HOME),
  homeGet: endpoint('GET', HOME),
  homeCustomerGet: endpoint('GET', `${HOME}/customer`),
  homeWithOwnerDeleteSendCaptcha: endpoint('GET', `${HOME}/deleteWithOwner/captcha`),
  homeNoOwnerDelete: endpoint('DELETE', `${HOME}/noOwner`),
  homeWithOwnerDelete: endpoint('DELETE', `${HOME}/withOwner`),
  homeGetByDevice: endpoint('GET', `${HOME}/bdAddr/:bdAddr`),
  getHomeConfigByDevice: endpoint('GET', `${HOMES}/config/:homeUid/bdAddr/:bdAddr`),

  // Meshes
  meshCreate: endpoint('POST', `${HOME}/meshs`, madeMesh),
  homeMeshList: endpoint('GET', `${HOME}/meshs`, meshList),
  meshUpdate: endpoint('PUT', `${HOMES}/meshs/:meshUid`),
  homeMeshGet: endpoint('GET', `${HOMES}/meshs/:meshUid`),
  meshGetByParam: endpoint('GET', `${HOME}/meshs/meshId/:meshId`),
  meshDelete: endpoint('DELETE', `${HOME}/meshs/meshId/:meshId`),
  meshListByParam: endpoint('GET', `${HOMES}/meshs/meshId/:meshId`),

  // Air systems
  airSystemCreate: endpoint('POST', `${HOME}/airSystems`),
  airSystemList: endpoint('GET', `${HOME}/airSystems`),
  airSystemUpdate: endpoint('PUT', `${HOMES}/airSystems/:uid`),
  airSystemGet: endpoint('GET', `${HOMES}/airSystems/:uid`),
  airSystemDelete: endpoint('DELETE', `${HOMES}/airSystems/:uid`),
  airSystemControl: endpoint('PUT', `${HOMES}/airSystems/:uid/control`),
  airSystemGetByParam: endpoint('GET', `${HOME}/airSystems/index/:index/systemType/:systemType`),
  airSystem2Create: endpoint('POST', `${HOME}/airSystem2s`),
  airSystem2List: endpoint('GET', `${HOME}/airSystem2s`),
  airSystem2Update: endpoint('PUT', `${HOME}/airSystem2s/name/:name`),
  airSystem2GetByParam: endpoint('GET', `${HOME}/airSystem2s/name/:name`),
  airSystem2Delete: endpoint('DELETE', `${HOME}/airSystem2s/name/:name`),
  airSystem2Get: endpoint('GET', `${HOMES}/airSystem2s/:uid`),
  airSystem2DeviceCreate: endpoint('POST', `${HOME}/airSystem2s/name/:name/devices`),
  airSystem2DeviceUpdate: endpoint('PUT', `${HOME}/airSystem2s/name/:name/devices/index/:index`),
  airSystem2DeviceGetByParam: endpoint('GET', `${HOME}/airSystem2s/name/:name/devices/index/:index`),
  airSystem2DeviceDelete: endpoint('DELETE', `${HOME}/airSystem2s/name/:name/devices/index/:index`),
  airSystem2DeviceControl: endpoint('PUT', `${HOME}/airSystem2s/name/:name/devices/index/:index/control`),
  airSystem2DeviceGet: endpoint('GET', `${HOMES}/airSystem2s/devices/:uid`),
  airSystem2DeviceList: endpoint('GET', `${HOME}/airSystem2s/devices`),
  airSystem2DeviceViewGet: endpoint('GET', `${HOMES}/airSystem2s/deviceViews/:uid`),
  airSystem2DeviceViewGetByParam: endpoint('GET', `${HOME}/airSystem2s/name/:name/deviceViews/index/:index`),
  airSystem2DeviceViewList: endpoint('GET', `${HOME}/airSystem2s/deviceViews`),

  // Devices and their buttons
  deviceCreate: endpoint('POST', `${HOME}/meshs/devices`),
  deviceList: endpoint('GET', `${HOME}/meshs/devices`),
  deviceUpdate: endpoint('PUT', DEVICE),
  deviceGetByParam: endpoint('GET', DEVICE),
  deviceDeleteByParam: endpoint('DELETE', DEVICE),
  deviceButtonCreate: endpoint('POST', `${DEVICE}/buttons`),
  deviceButtonUpdate: endpoint('PUT', `${DEVICE}/buttons/index/:index/action/:action`),
  deviceButtonGetByParam: endpoint('GET', `${DEVICE}/buttons/index/:index/action/:action`),
  deviceButtonDeleteByParam: endpoint('DELETE', `${DEVICE}/buttons/index/:index/action/:action`),
  deviceButtonCMDUpdate: endpoint('PUT', `${DEVICE}/buttons/index/:index/action/:action/cmds`),
  deviceButtonList: endpoint('GET', `${HOME}/meshs/devices/buttons`),

  // Units and the groups that they are in
  deviceUnitCreate: endpoint('POST', `${DEVICE}/units`),
  deviceUnitUpdate: endpoint('PUT', UNIT),
  deviceUnitGetByParam: endpoint('GET', UNIT),
  deviceUnitDelete: endpoint('DELETE', UNIT),
  deviceUnitsDelete: endpoint('PUT', `${HOME}/meshs/devices/units/delete`),
  deviceUnitList: endpoint('GET', `${HOME}/meshs/devices/units`),
  deviceUnitGroupCreate: endpoint('POST', `${UNIT}/groups`),
  deviceUnitGroupUpdate: endpoint('PUT', `${UNIT}/groups`),
  deviceUnitGroupList: endpoint('GET', `${HOME}/meshs/devices/units/groups`),
  deviceUnitGroupDeleteByParam: endpoint('DELETE', `${UNIT}/groups/groupId/:groupId`),

  // Rooms and groups
  groupCreate: endpoint('POST', `${HOME}/groups`),
  groupList: endpoint('GET', `${HOME}/groups`),
  groupGroupCreate: endpoint('POST', `${HOME}/groups/group`),
  groupUpdate: endpoint('PUT', `${HOME}/groups/groupId/:groupId`),
  groupGetByParam: endpoint('GET', `${HOME}/groups/groupId/:groupId`),
  groupDeleteByParam: endpoint('DELETE', `${HOME}/groups/groupId/:groupId`),
  groupVersionCreate: endpoint('POST', `${HOME}/groups/groupId/:groupId/version`),
  groupVersionUpdate: endpoint('PUT', `${HOME}/groups/groupId/:groupId/version`),
  groupVersionGetByParam: endpoint('GET', `${HOME}/groups/groupId/:groupId/version`),
  groupVersionDeleteByParam: endpoint('DELETE', `${HOME}/groups/groupId/:groupId/version`),
  groupVersionList: endpoint('GET', `${HOME}/groups/version`),

  // Rhythms, scenes and sensors
  rhythmCreate: endpoint('POST', `${HOME}/rhythms`),
  rhythmList: endpoint('GET', `${HOME}/rhythms`),
  rhythmUpdate: endpoint('PUT', `${HOMES}/rhythms/:uid`),
  rhythmDelete: endpoint('DELETE', `${HOMES}/rhythms/:uid`),
  sceneCreate: endpoint('POST', `${HOME}/scenes`),
  sceneList: endpoint('GET', `${HOME}/scenes`),
  sceneUpdate: endpoint('PUT', `${HOME}/scenes/sceneId/:sceneId`),
  sceneGetByParam: endpoint('GET', `${HOME}/scenes/sceneId/:sceneId`),
  sceneDeleteByParam: endpoint('DELETE', `${HOME}/scenes/sceneId/:sceneId`),
  sceneItemUpdate: endpoint('PUT', `${HOME}/scenes/sceneId/:sceneId/items`),
  deviceSensorCreate: endpoint('POST', `${HOME}/devices/bdAddr/:bdAddr/sensors`),
  deviceSensorUpdate: endpoint('PUT', `${HOMES}/devices/sensors/:uid`),
  sensorGet: endpoint('GET', `${HOMES}/devices/sensors/:uid`),
  sensorDelete: endpoint('DELETE', `${HOMES}/devices/sensors/:uid`),
  deviceSensorList: endpoint('GET', `${HOME}/devices/sensors`),
  sortsUpdate: endpoint('PUT', `${HOME}/sorts`),

  // Automatic scenes and gateways
  advanceSceneDetailCreate: endpoint('POST', `${HOME}/advanceSceneDetail`),
  advanceSceneDetailGetByParam: endpoint('GET', `${HOME}/advanceSceneDetail`),
  advanceSceneDetailGet: endpoint('GET', `${HOMES}/advanceSceneDetail/:uid`),
  advanceSceneDetailGetByDevice: endpoint('GET', `${HOME}/advanceSceneDetail/bdAddr/:bdAddr`),
  advanceSceneSimpleCreate: endpoint('POST', `${HOME}/advanceSceneSimple`),
  advanceSceneSimpleGetByParam: endpoint('GET', `${HOME}/advanceSceneSimple`),
  advanceSceneSimpleGet: endpoint('GET', `${HOMES}/advanceSceneSimple/:uid`),
  advanceSceneSimpleGetByDevice: endpoint('GET', `${HOME}/advanceSceneSimple/bdAddr/:bdAddr`),
  homeGatewayList: endpoint('GET', `${HOME}/gateway`),
};
