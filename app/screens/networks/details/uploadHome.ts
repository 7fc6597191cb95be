import { saveDevice, saveGroup, saveRoom, saveUnit } from '../../../cloud/api/saveRecords';
import { type CloudHome, cloudHome } from '../../../cloud/cloudHome';
import { DeviceUnitApi } from '../../../cloud/DeviceUnitApi';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import type { DeviceEntry, HomeEntry } from '../../../core/home/homeTypes';
import { lightRoomsOf } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';

/** Nothing when the server didn't answer. */
type Outcome = { error?: string } | undefined;
type Request = () => Promise<Outcome>;

/** Each only when the one before was taken. */
async function inTurn(...requests: Request[]): Promise<Outcome> {
  for (const request of requests) {
    const outcome = await request();
    if (!outcome || outcome.error) return outcome;
  }
  return {};
}

function uploadUnit(entry: DeviceEntry & { version?: string }, home: CloudHome, meshId: string) {
  const { btAddr: bdAddr, index: unit, name, appId, pid, cid, version, apperanceType, unitCount: units = 1 } = entry;
  if (apperanceType === constant.GATE_WAY) HttpUtils.bindGateWayByHomeUid(bdAddr, home, meshId);
  return inTurn(
    () => saveDevice({ bdAddr, name, appId, pid, cid, units, version, meshId }, home),
    () => saveUnit(bdAddr, { unit, appearanceType: apperanceType, name, visible: true }, home),
    () => DeviceUnitApi.updateDeviceUnitGroups(bdAddr, unit, entry.group, home),
  );
}

/** What a home's copy on the customer's own server is made of: rooms, groups and units, in this order. */
export function uploadsOf(home: HomeEntry): Request[] {
  const there = cloudHome(home.uuid);
  const [{ netId, groups, devices }] = home.netData;
  const each = <Entry>(entries: readonly Entry[], send: (entry: Entry) => Promise<Outcome>) =>
    entries.map(entry => ({ ...entry })).map(copy => () => send(copy));
  return [
    ...each(lightRoomsOf(home), ({ roomId, name }) => saveRoom({ groupId: roomId, name, sort: roomId }, there)),
    ...each(groups, ({ groupId, name }) => saveGroup({ groupId, name, parentGroupId: 0 }, there)),
    ...each(devices, entry => uploadUnit(entry, there, netId)),
  ];
}

/** Sends them one at a time, and gives what to tell the user. A refusal doesn't hold up the rest; silence ends it. */
export async function upload(uploads: readonly Request[], onProgress: (done: number) => void): Promise<string> {
  let refusal: string | undefined;
  for (const [place, send] of uploads.entries()) {
    const outcome = await send();
    if (!outcome) return I18n.t('sync_data_error_txt1');
    refusal ||= outcome.error;
    onProgress(place + 1);
  }
  return refusal || I18n.t('sync_data_complete');
}
