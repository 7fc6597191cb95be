import { constant } from '../core/constant';
import type { DeviceUnit } from '../core/home/deviceTypes';
import { editHomes } from '../core/home/homes';
import type { DeviceEntry, NetEntry } from '../core/home/homeTypes';
import { newHome } from '../core/home/newHome';
import { SyncStorage } from '../core/SyncStorage';
import type { DeviceBean, UnitInfo } from '../platform/mesh/contract';
import { listDemoUnits } from './demo/demo';

const noColour = { hue: 0, saturation: 0, lightness: 0 };
const noWhite = { temperature: 0, lightness: 0, deltaUv: 0 };

/** A unit as the mesh reports it: on, in no group, and dark unless the state says otherwise. */
export const unitInfo = (state: Partial<UnitInfo> = {}): UnitInfo => ({
  groupList: [],
  onoff: true,
  functionId: 2,
  level: 0,
  restoreLevel: 0,
  hsl: noColour,
  restoreHsl: noColour,
  ctl: noWhite,
  restoreCtl: noWhite,
  ...state,
});

export const device = (btAddrStr: string, productId: number, more: Partial<DeviceBean> = {}): DeviceBean => ({
  btAddrStr,
  vAddr: btAddrStr
    .split(':')
    .slice(2)
    .map(byte => Number.parseInt(byte, 16)),
  appId: 61698,
  productId,
  companyId: 32771,
  ver: '61698 1.8',
  versionMajor: 1,
  versionMinor: 8,
  profileVer: 26,
  rssi: -50,
  deleted: false,
  supportStorage: true,
  unitInfoList: [unitInfo()],
  ...more,
});

/** What the home knows of a unit. */
export const entry = (btAddr: string, more: Partial<DeviceEntry> = {}): DeviceEntry => ({
  btAddr,
  name: 'Lamp',
  index: 0,
  group: [],
  appId: 61698,
  apperanceType: constant.LIGHT_TYPE,
  buttonNames: [],
  buttonSettings: [],
  controlIds: [],
  sort: 0,
  isLoad: false,
  pid: 62,
  cid: 32771,
  ...more,
});

/** Entries for all units of a list, named by their address and index. */
export const entriesOf = (units: readonly DeviceUnit[]) =>
  units.map(({ controlId, index, apperanceType, group }) =>
    entry(controlId, { name: `${controlId}/${index}`, index, apperanceType, group }),
  );

/** Stores a home as the only one and makes it current. */
export function enterHome(net: Partial<NetEntry> = {}) {
  const home = newHome({ netId: '11121314', name: 'Home', password: '1234' });
  Object.assign(home.netData[0], net);
  editHomes(homes => homes.splice(0, homes.length, home));
  SyncStorage.putValue('using', home.netData[0].netId);
  constant.MESH_DEMO = 0;
}

/** The same as a demo home: its units need no report. */
export function enterDemo(net: Partial<NetEntry>) {
  enterHome(net);
  constant.MESH_DEMO = 1;
  listDemoUnits();
}
