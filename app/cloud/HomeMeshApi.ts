import { constant } from '../core/constant';
import { RestClient } from './RestClient';
import { address } from './request';

/** A mesh network of a home in the cloud. */
export type CloudMesh = { uid: string; meshId: string; name: string; pwd: string };

const homes = '/api-home/v5/homes';
const home = (homeUid: string) => homes + address`/${homeUid}`;

/** The homes of the account and their mesh networks. */
export const HomeMeshApi = {
  createHome: (name: string) => RestClient.post<{ uid: string }>(homes, { name }),
  deleteHome: (homeUid: string) => RestClient.delete(`${home(homeUid)}/noOwner`, {}),

  /** Has the cloud allot the id of a new mesh. */
  createMeshId: () => RestClient.post<{ meshId: string }>('/home-api/v1/meshId'),
  /** Adds a mesh to the current home. */
  createMesh: (meshId: string, name: string, pwd: string) =>
    RestClient.post<{ uid: string; meshId: string }>(`${home(constant.UUID)}/meshs`, { meshId, name, pwd }),
  updateMeshName: (meshUid: string, name: string) => RestClient.put(homes + address`/meshs/${meshUid}`, { name }),
  getHomeMeshList: (homeUid: string) => RestClient.get<{ meshs: CloudMesh[] }>(`${home(homeUid)}/meshs`, { homeUid }),
};
