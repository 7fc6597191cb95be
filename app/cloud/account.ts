import * as v from 'valibot';
import { encrypt } from '../core/cipher';
import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { MeshStatus } from '../core/meshStatus';
import { SyncStorage } from '../core/SyncStorage';
import { flag, maybe } from '../platform/shapes';
import { RemoteUtil } from './RemoteUtil';
import { MqttClientUtil } from './remote/MqttClientUtil';
import { replyOf, request } from './request';
import { customServer, useBuiltInServers, useCustomServer } from './ServerUrls';

const LOGIN = 'api/login/v2';
const LOGIN_MS = 10_000;

/** What the account server says in `error`. */
export const ServerErrorWords = {
  HOME_LOCK_ERROR: 'homeLock locked already',
  USER_NOT_FOUND: 'user not found',
  USER_EMAIL_EXISTS: 'user email exists',
  USER_MOBILE_EXISTS: 'user mobile exists',
  USER_PASSWORD_ERROR: 'user password error',
  USER_DUPLICATE: 'user duplicate',
  USER_CREATE_ERROR: 'user create error',
  USER_UPDATE_ERROR: 'user update error',
  USER_DELETE_ERROR: 'user delete error',
  USER_UPDATE_ERROR_OLD_PWD_ERROR: 'user update error old pwd error',
  USER_HAS_NO_AUTHORITY: 'user has no authority',
  CAPTCHA_CREATE_ERROR: 'captcha create error',
  CAPTCHA_DELETE_ERROR: 'captcha delete error',
  CAPTCHA_NOT_FOUND: 'captcha not found',
  CAPTCHA_SEND_ERROR: 'captcha send error',
  CAPTCHA_NOT_EXPIRE: 'captcha not expire',
  CAPTCHA_MOBILE_ILLEGAL: 'captcha mobile illegal',
};

export const isLoggedIn = () => SyncStorage.getText('phone') !== '';

function become(name: string, userId: string, ip: string) {
  constant.TORNAVI_ID = encrypt(userId);
  constant.HOME_LIST = [];
  SyncStorage.putValue('token', constant.TORNAVI_ID || '0');
  SyncStorage.putValue('phone', name || '0');
  SyncStorage.putValue('ipData', ip || '0');
  if (ip) useCustomServer(ip);
  else useBuiltInServers();
}

/**
 * Logs in: at the customer's own server where there is an `ip`, and otherwise at the built-in one. Only a success
 * changes anything, and has no `error`; that is empty where the server gave no reason. Nothing comes back without an
 * answer.
 */
export async function submitLogin(name: string, pwd: string, ip = ''): Promise<{ error?: string } | undefined> {
  const url = (ip ? customServer(ip) : constant.BASE_URL) + LOGIN;
  const answer = await request(url, { method: 'POST', body: { name, pwd }, timeout: LOGIN_MS });
  const reply = answer?.ok ? replyOf(answer.body, v.object({ result: maybe(flag) })) : undefined;
  if (!reply) return undefined;
  const userId = reply.result && answer?.headers.get('tornavi-id');
  if (!userId) return { error: reply.error ?? '' };
  become(name, userId, ip);
  MqttClientUtil.mqttStart();
  return {};
}

/** Forgets the user, with their list of homes, their server and their connection to the broker. */
export function logOut() {
  MqttClientUtil.mqttClose();
  become('', '', '');
  if (!RemoteUtil.isRemote()) return;
  // The broker was the only way to the home.
  RemoteUtil.setDataTransmitByBLE(true);
  appEvents.emit('mesh_status', MeshStatus.LEFT);
}
