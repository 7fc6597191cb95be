import { forgetDevice } from '../../../cloud/forgetDevice';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { listenAll } from '../../../core/screen/listenAll';
import { LoadingKind } from '../../../core/screen/loadingKinds';
import { toastShort } from '../../../core/screen/ToastUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { sourceAddress } from '../../../mesh/vendor/source';
import { meshEvents } from '../../../platform/mesh';
import { lingeringTime } from '../../common/writes/removeDevices';
import { type HomePage, isReal } from '../HomePage';
import { isWholePanel } from './mergeUnits';

/** A panel's name belongs to the panel itself and not to its loads. */
function rename(btAddr: string, name: string) {
  editNet(net => {
    const units = net.devices.filter(device => device.btAddr === btAddr);
    const named = units.find(isWholePanel) ?? units[0];
    if (named) named.name = name;
  });
}

function forgetDeleted() {
  constant.DELETE_BTADDR = '';
}

/** Tells how renaming and deleting ended, and keeps the home in step. */
export function followChangedDevices(home: HomePage) {
  let cancelForgetting = () => {};

  /** Until then, a report doesn't bring the deleted devices back into the home. */
  function rememberDeleted(ms: number) {
    cancelForgetting();
    cancelForgetting = home.after(ms, forgetDeleted);
  }
  home.untilEnd(() => {
    forgetDeleted();
    constant.DELETE_ALL_BTADDR = [];
  });

  listenAll(
    home,
    meshEvents,
    {
      onDeviceNameChanged(report) {
        appEvents.emit('loading', LoadingKind.NONE);
        if (report.status !== 0) {
          toastShort(I18n.t('toast6'));
          return;
        }
        toastShort(I18n.t('toast13'));
        rename(sourceAddress(report), report.name);
        appEvents.emit('device_name_changed', report);
        MeshUtil.getAllDevices();
      },

      onDeviceDeleted(report) {
        // Whoever has asked it to leave is waiting for this.
        if (constant.DELETE_ALL_BTADDR.includes(sourceAddress(report))) return;
        appEvents.emit('loading', LoadingKind.NONE);
        if (report.status === 0) {
          // The list may have lost it already.
          const btAddr = sourceAddress(report) || constant.DELETE_BTADDR;
          if (!btAddr) return;
          constant.DELETE_BTADDR = btAddr;
          rememberDeleted(lingeringTime());
          toastShort(I18n.t('toast17'));
          forgetDevice(btAddr);
        } else {
          constant.DELETE_BTADDR = '';
          toastShort(I18n.t('toast7'));
        }
        MeshUtil.getAllDevices();
      },
    },
    isReal,
  );
}
