import { isJoined } from '../../../core/home/reach';
import { MeshStatus } from '../../../core/meshStatus';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { HomePage } from '../HomePage';

/** In the editions a phone announces itself as soon as it has joined; elsewhere it does after the first pause. */
export function announceAtOnce(home: HomePage) {
  home.listen(meshEvents, 'onMeshStatus', status => {
    if (status === MeshStatus.JOINED) MeshUtil.phoneInMesh();
  });
  if (isJoined()) MeshUtil.phoneInMesh();
}
