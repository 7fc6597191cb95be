import { createECDH } from 'node:crypto';
import * as v from 'valibot';
import { ACCOUNT, userOf } from '../accounts';
import { bodyOf, filled, json, macText, type Routes, refuse, whole } from '../route';

/** The older API server: the login, the account's homes, and their gateways. */
export const accountServer: Routes = {
  'POST /api/login/v2': call => {
    const { name, pwd } = bodyOf(call, { name: filled, pwd: filled });
    if (name !== ACCOUNT.name) refuse('user not found');
    if (pwd !== ACCOUNT.pwd) refuse('user password error');
    return json({ result: true }, { 'tornavi-id': ACCOUNT.id });
  },

  'GET /api/home/v1': call => {
    const user = userOf(call);
    const homes = call.records.homes.filter(home => home.owner === user);
    return { result: true, body: homes.map(({ uid, name }) => ({ uuid: uid, name })) };
  },

  // Networks without an account have gateways too, so these ask for no user.

  'POST /v3/gwHome': call => {
    const binding = bodyOf(call, { gwBdAddr: macText, homeUid: v.string(), meshId: filled });
    const { gateways } = call.records;
    if (gateways.some(({ gwBdAddr }) => gwBdAddr === binding.gwBdAddr)) refuse('gateway bound already');
    gateways.push(binding);
  },

  'PUT /api/iot/v1/gw/unbind': call => {
    const { gwBtAddress } = bodyOf(call, { gwBtAddress: macText });
    call.records.gateways = call.records.gateways.filter(({ gwBdAddr }) => gwBdAddr !== gwBtAddress);
    return { result: true };
  },

  'POST /api/serverECC/v1': call => {
    bodyOf(call, { gwBtAddr: v.pipe(v.string(), v.regex(/^[0-9a-f]{12}$/i)), homeUid: v.string(), meshId: filled });
    // The point's two coordinates, without the byte that names their form.
    const publicKey = createECDH('prime256v1').generateKeys().subarray(1).toString('hex');
    return { result: true, body: { publicKey } };
  },

  'POST /api/homeLock/v1': call => {
    userOf(call);
    bodyOf(call, { homeUid: filled, seconds: whole });
    return { result: true };
  },
};
