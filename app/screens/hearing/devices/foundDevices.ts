import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import { isOrvine } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { listenAll } from '../../../core/screen/listenAll';
import { readElectricity } from '../../../devices/batteryCharge';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { meshEvents } from '../../../platform/mesh';
import { type HomePage, isReal } from '../HomePage';

const { ZQ_TOUCH_DEVICE_TYPE_NEARBY, ZQ_TOUCH_DEVICE_TYPE_DISCOVERABLE, ZQ_TOUCH_DEVICE_TYPE_DELETED } =
  ProfileConstant;

/** The battery devices that mains devices remember are all panels of this kind. */
const CACHED = { cid: 1465, pid: 3, apperance: constant.APPEARANCE_MOTORIZED_SWITCH };

const isInHome = (btAddr: string) => currentNet()?.devices.some(device => device.btAddr === btAddr) === true;

/** For a product that the catalogue lacks, a newer one may be on its way. */
async function appearanceOf(pid: number, cid: number) {
  const known = MeshUtil.getApperance(cid, pid);
  if (known !== 0) return known;
  await HttpUtils.settledCatalogue();
  return MeshUtil.getApperance(cid, pid);
}

/** Tells whoever adds devices what has been found, also when nobody knows the product. */
async function tell(found: Omit<ScanDataEntry, 'apperance'>) {
  appEvents.emit('scan_data', { apperance: await appearanceOf(found.pid, found.cid), ...found });
}

/** Hands on what the scans find, and the battery devices that make themselves heard. */
export function tellFoundDevices(home: HomePage) {
  listenAll(
    home,
    meshEvents,
    {
      onDiscoverableDeviceFound({ btAddr, level, productId: pid, companyId: cid }) {
        // A battery device of this home goes on calling.
        if (DeviceFunctionByPidCidUtil.isPower(pid, cid) && isInHome(btAddr)) return;
        tell({ btAddr, cid, pid, type: ZQ_TOUCH_DEVICE_TYPE_DISCOVERABLE, level });
      },

      onNearByDeviceFound({ btAddr, level, rssi, type, productId: pid, companyId: cid }) {
        const isNameless = type === ZQ_TOUCH_DEVICE_TYPE_NEARBY || type === ZQ_TOUCH_DEVICE_TYPE_DELETED;
        if (isNameless) appEvents.emit('scan_data', { apperance: 0, btAddr, cid: 0, pid: 0, type, rssi, level });
        else tell({ btAddr, cid, pid, type, rssi, level });
      },

      onLowPowerDeviceFound({ btAddr, productId: pid, companyId: cid }) {
        if (!DeviceFunctionByPidCidUtil.isPower(pid, cid)) return;
        // In the commerce edition the search also brings known ones into a room.
        if (!isInHome(btAddr) || constant.IS_THEME_COMMERCE) {
          appEvents.emit('find_data', { apperance: MeshUtil.getApperance(cid, pid), btAddr, cid, pid });
        }
        if (!isOrvine()) StorageUtil.storagePingCheck();
      },

      onBatteryCacheStatus({ data }) {
        if (!currentNet()) return;
        for (const { btAddr } of readElectricity(data)) {
          if (!isInHome(btAddr)) appEvents.emit('find_data', { ...CACHED, btAddr });
        }
      },

      onTouchStatus: report => appEvents.emit('touch_status', report),
    },
    isReal,
  );
}
