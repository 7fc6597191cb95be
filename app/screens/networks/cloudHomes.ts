import { currentServer } from '../../cloud/cloudHome';
import { HomeMeshApi } from '../../cloud/HomeMeshApi';
import { isRemoteTheme } from '../../core/cloudUse';
import { constant } from '../../core/constant';
import { editHomes, homeOf } from '../../core/home/homes';
import { newHomeTheme } from '../../core/home/homeTheme';
import type { HomeEntry } from '../../core/home/homeTypes';
import { newHome } from '../../core/home/newHome';
import { takeIds } from '../../mesh/joinHome';

/** A home that the phone has joined by its password may be one of the account: from then on it is that. */
function adopt(stored: HomeEntry, { uuid, authority, accessMode, isInAccount, netData: [{ meshUid }] }: HomeEntry) {
  Object.assign(stored, { uuid, authority, accessMode, isInAccount });
  Object.assign(stored.netData[0], { uuid, authority, meshUid });
}

/**
 * Stores the networks of the account's homes, those that the phone has with the account's ids. The ids of all of them
 * come back, or nothing when there is no account or the cloud didn't answer.
 */
export async function readCloudHomes(): Promise<ReadonlySet<string> | undefined> {
  if (constant.HOME_LIST.length === 0) return undefined;
  // The account belongs to the theme on show.
  const themeUid = isRemoteTheme() ? constant.THEME_UID : newHomeTheme();
  const server = currentServer();
  const listed: HomeEntry[] = [];
  for (const { uuid } of constant.HOME_LIST) {
    const reply = await HomeMeshApi.getHomeMeshList(uuid, server);
    if (!reply) return undefined;
    for (const { uid, meshId, name, pwd } of (!reply.error && reply.meshs) || []) {
      const details = { uuid, themeUid, meshUid: uid, accessMode: constant.NET_AUTHORITH_SHARE, isInAccount: true };
      listed.push(newHome({ netId: meshId, name, password: pwd }, details));
    }
  }
  editHomes(homes => {
    for (const home of listed) {
      const stored = homeOf(home.netData[0].netId);
      if (stored) adopt(stored, home);
      else homes.push(home);
    }
  });
  takeIds();
  return new Set(listed.map(home => String(home.netData[0].netId)));
}
