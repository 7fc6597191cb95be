/*
 * Checks which profile version decides for devices and groups.
 */
import { constant } from '../core/constant';
import type { DeviceUnit } from '../core/home/deviceTypes';
import type { DeviceBean } from '../platform/mesh/contract';
import { ProfileVerUtil } from './ProfileVerUtil';

test('a button takes the newer level step when every target knows it', () => {
  constant.ALL_DEVICES = [
    { btAddrStr: 'AA:01', vAddr: [], profileVer: 25 },
    { btAddrStr: 'AA:02', vAddr: [], profileVer: 26 },
  ] as unknown as DeviceBean[];
  constant.ALL_DEVICES_UNITS = [
    { group: [0, 161], profileVer: 25 },
    { group: [0, 161, 162], profileVer: 30 },
  ] as DeviceUnit[];
  // The first target passes with exactly 26, so the second one decides the result.
  const isNew = (controlId: string | number, isGroup = false) =>
    ProfileVerUtil.isSwitchBtnLevelNew([
      { controlId: 'AA:02', isGroup: false },
      { controlId, isGroup },
    ]);

  expect(['AA:01', 'AA:02', 'AA:03'].map(device => isNew(device))).toEqual([false, true, false]);
  // Group 161 fails by its lowest version, 25. Group 163 has no units, counts as 500 and passes.
  expect([161, '162', 163].map(group => isNew(group, true))).toEqual([false, true, true]);
  expect([161, 163].map(ProfileVerUtil.getGroupProfileVer)).toEqual([30, 0]);
});
