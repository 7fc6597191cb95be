import { HomeMeshApi } from '../../cloud/HomeMeshApi';
import { constant } from '../../core/constant';
import { editHomes } from '../../core/home/homes';
import type { HomeEntry } from '../../core/home/homeTypes';
import { newHome } from '../../core/home/newHome';
import { SyncStorage } from '../../core/SyncStorage';

const keyOf = ({ uuid, netData: [net] }: HomeEntry) => `${uuid}/${net?.netId}`;

/**
 * Stores the networks of the account's homes that the phone lacks. The ids of all of them come back, or nothing when
 * there is no account or the cloud didn't answer.
 */
export async function readCloudHomes(): Promise<ReadonlySet<string> | undefined> {
  if (constant.HOME_LIST.length === 0) return undefined;
  const themeUid = SyncStorage.getText('themeUid') || constant.THEME_UID;
  const listed: HomeEntry[] = [];
  for (const { uuid } of constant.HOME_LIST) {
    const reply = await HomeMeshApi.getHomeMeshList(uuid);
    if (!reply) return undefined;
    for (const { uid, meshId, name, pwd } of (!reply.error && reply.meshs) || []) {
      const details = { uuid, themeUid, meshUid: uid, accessMode: constant.NET_AUTHORITH_SHARE };
      listed.push(newHome({ netId: meshId, name, password: pwd }, details));
    }
  }
  editHomes(homes => {
    const stored = new Set(homes.map(keyOf));
    homes.push(...listed.filter(home => !stored.has(keyOf(home))));
  });
  return new Set(listed.map(home => String(home.netData[0].netId)));
}
