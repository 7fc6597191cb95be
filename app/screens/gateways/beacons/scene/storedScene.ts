import type { ControlRow } from '../../../../core/home/deviceTypes';
import { SyncStorage } from '../../../../core/SyncStorage';
import { beaconScenes } from '../../../../core/stored';

const netId = () => SyncStorage.getText('using') || '0';

const entries = () => beaconScenes.read()?.data ?? [];

/** The one beacon scene of the current network. It lives in the phone only. */
export const readBeaconScene = () => entries().find(entry => entry.netId === netId());

const asStored = (row: ControlRow) => ({
  ...row,
  isChecked: true,
  ...(!row.isGroup && { btAddr: row.controlId, type: 1 }),
});

export function storeBeaconScene(sceneName: string, targets: readonly ControlRow[]) {
  const data = entries();
  const place = data.findIndex(entry => entry.netId === netId());
  data[place < 0 ? data.length : place] = { netId: netId(), sceneName, data: targets.map(asStored) };
  return beaconScenes.write({ data });
}
