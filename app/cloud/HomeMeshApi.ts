// Complete: a request stays here also while nobody makes it.

import { constant } from '../core/constant';
import { HomeApiV5 } from './api/HomeApiV5';
import type { CloudServer } from './cloudHome';

/** The homes of the account and their mesh networks. */
export const HomeMeshApi = {
  // Goes out as a POST, which is not repeated once it has left the phone. When nothing comes back,
  // the home may still have been created.
  createHome: (name: string) => HomeApiV5.homeCreate({}, { name }),
  getHome: (homeUid: string) => HomeApiV5.homeGet({ homeUid }),
  updateHome: (homeUid: string, body: { name?: string; description?: string; location?: string }) =>
    HomeApiV5.homeUpdate({ homeUid }, body),
  deleteHome: (homeUid: string, server?: CloudServer) => HomeApiV5.homeNoOwnerDelete({ homeUid }, {}, server),

  // The default home is read at each call, so it follows a change of the current home.
  createMesh: (meshId: string, name: string, pwd: string, homeUid = constant.UUID) =>
    HomeApiV5.meshCreate({ homeUid }, { meshId, name, pwd }),
  // The uid goes into both path and query, escaped in each: "a/b" gives
  // homes/a%2Fb/meshs?homeUid=a%2Fb.
  getHomeMeshList: (homeUid: string, server?: CloudServer) => HomeApiV5.homeMeshList({ homeUid }, { homeUid }, server),
  updateMesh: (meshUid: string, body: { name?: string; sort?: number }) => HomeApiV5.meshUpdate({ meshUid }, body),
  updateMeshName: (meshUid: string, name: string) => HomeApiV5.meshUpdate({ meshUid }, { name }),
  deleteMesh: (homeUid: string, meshId: string, server?: CloudServer) =>
    HomeApiV5.meshDelete({ homeUid, meshId }, undefined, server),
};
