import { constant } from '../core/constant';
import { HomeApiV5 } from './api/HomeApiV5';

/** The homes of the account and their mesh networks. */
export const HomeMeshApi = {
  createHome: (name: string) => HomeApiV5.homeCreate({}, { name }),
  getHome: (homeUid: string) => HomeApiV5.homeGet({ homeUid }),
  updateHome: (homeUid: string, body: { name?: string; description?: string; location?: string }) =>
    HomeApiV5.homeUpdate({ homeUid }, body),
  deleteHome: (homeUid: string) => HomeApiV5.homeNoOwnerDelete({ homeUid }, {}),

  createMesh: (meshId: string, name: string, pwd: string, homeUid = constant.UUID) =>
    HomeApiV5.meshCreate({ homeUid }, { meshId, name, pwd }),
  getHomeMeshList: (homeUid: string) => HomeApiV5.homeMeshList({ homeUid }, { homeUid }),
  updateMesh: (meshUid: string, body: { name?: string; sort?: number }) => HomeApiV5.meshUpdate({ meshUid }, body),
  updateMeshName: (meshUid: string, name: string) => HomeApiV5.meshUpdate({ meshUid }, { name }),
  deleteMesh: (homeUid: string, meshId: string) => HomeApiV5.meshDelete({ homeUid, meshId }),
};
