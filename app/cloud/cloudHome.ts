import { isRemoteTheme } from '../core/cloudUse';
import { constant } from '../core/constant';
import { ServerUrls } from './ServerUrls';
import { userIdFor } from './userId';

/** The server of the homes, and the user as it knows them. */
export function currentServer() {
  const url = ServerUrls.BASE_URL_NEW;
  const userId = userIdFor(url);
  return {
    url,
    user: { [isRemoteTheme() ? 'Tornavi-Id' : 'Token_uid']: userId } as Record<string, string>,
    bindGateway: { url: constant.BIND_GATEWAY, user: { 'Tornavi-Id': userId } },
  };
}

export type CloudServer = ReturnType<typeof currentServer>;

/** A home in the cloud. Work of several requests takes it when it begins: later the user may be on another server. */
export type CloudHome = { homeUid: string; server: CloudServer };

export const cloudHome = (homeUid = constant.UUID): CloudHome => ({ homeUid, server: currentServer() });
