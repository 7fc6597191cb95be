import { randomUUID } from 'node:crypto';

type Scene = { sceneId: number; name: string; icon: number; sort: number; items?: object[] };

/** A mesh network: a public one, or one in an account's home. */
export type Mesh = {
  uid: string;
  meshId: string;
  name: string;
  pwd: string;
  /** None for a public network. */
  homeUid?: string;
  themeUid: string;
  accessMode: string;
  scenes: Scene[];
  /** The addresses of the devices that phones have reported. */
  devices: string[];
};

type Unit = { unit: number; name: string; appearanceType: string; visible: boolean; groupIds: number[] };

type Device = { bdAddr: string; meshId: string; name: string; version?: string; unitList: Unit[] };

/** A room, or a group that lies in one. */
export type Group = { groupId: number; name: string; sort?: number; parentGroupId?: number };

export type Home = { uid: string; owner: string; name: string; devices: Device[]; groups: Group[] };

/** All that the cloud holds, as plain data. */
export const emptyRecords = () => ({
  homes: [] as Home[],
  meshes: [] as Mesh[],
  /** The ids that were allotted to public networks which are yet to be entered. */
  places: [] as { uid: string; meshId: string }[],
  shares: [] as { uid: string; config: string }[],
  gateways: [] as { gwBdAddr: string; homeUid: string; meshId: string }[],
  schoolRooms: [] as { uid: string; schoolUid: string; meshId: number; name: string }[],
  schoolGateways: [] as { uid: string; bdAddr: string; roomUid: string }[],
  lastMeshId: 20_000_000,
});

export type Records = ReturnType<typeof emptyRecords>;

export const newUid = () => randomUUID().replaceAll('-', '');

export const newMeshId = (records: Records) => String(++records.lastMeshId);
