import { batteryEntry } from '../../../core/home/batteryEntry';
import { editNet } from '../../../core/home/homes';
import { groupsIn } from '../../../core/home/rooms';

/** Puts a battery device into the home, unless the home knows it. */
export const storeBattery = (btAddr: string, pid: number, cid: number, roomId = 0) =>
  editNet(({ devices }) => {
    if (devices.some(device => device.btAddr === btAddr)) return;
    const entry = batteryEntry(btAddr, pid, cid);
    devices.push({ ...entry, group: groupsIn(entry.apperanceType, roomId) });
  });
