import { decrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { SyncStorage } from '../core/SyncStorage';
import { customBroker, customServer } from './ServerUrls';

/**
 * The user's id as the server or broker at an address may learn it. It opens the account, so one that the customer's
 * own server has given out goes to no other: for those it is empty.
 */
export function userIdFor(url: string): string {
  const ip = SyncStorage.getText('ipData');
  const isIssuer = !ip || url.startsWith(customServer(ip)) || url === customBroker(ip);
  return isIssuer ? decrypt(constant.TORNAVI_ID) : '';
}
