import { constant } from '../core/constant';
import { editNet } from '../core/home/homes';
import type { SceneEntry, SceneItem } from '../core/home/homeTypes';
import { HttpUtils } from './HttpUtils';
import { address } from './request';

type CloudItem = Partial<SceneItem> & { destType: string; groupId?: number | string; bdAddr?: string; unit?: number };

type CloudScene = Omit<SceneEntry, 'item'> & { items: CloudItem[] };

function memberOf({ destType, groupId, bdAddr, unit, ...look }: CloudItem): SceneItem {
  const isGroup = destType === 'group';
  const [controlId = '', index = 0] = isGroup ? [groupId] : [bdAddr, unit];
  return { name: '', ...look, controlId, index, isGroup };
}

/** The scenes of a home that is shared through the cloud are kept there: takes them over as they are now. */
export async function loadSharedScenes() {
  const network = constant.MESH_UID;
  const query = address`?deviceUid=${constant.PHONE_IMEI}&homeMeshUid=${network}`;
  const reply = await HttpUtils.newGet<{ homeSceneS: CloudScene[] }>(constant.HOME_SCENE_URL + query);
  // The user may have gone to another home while the answer was on its way.
  if (!reply?.homeSceneS || reply.error || network !== constant.MESH_UID) return;
  const scenes = reply.homeSceneS.map(({ items, ...scene }) => ({ ...scene, item: items.map(memberOf) }));
  editNet(net => {
    net.scene = scenes;
  });
}
