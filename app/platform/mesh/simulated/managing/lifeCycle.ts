import app from '../../../../../app.json';
import type { MeshModule } from '../../contract';
import { watchSurroundings } from '../acting/surroundings';
import { scheduler } from '../scheduler';

const ADAPTER_ON = 12;
const DOWNLOAD_ENDED = 0;

export const lifeCycle = {
  zqBleInit: watchSurroundings,
  zqRCTReady() {},
  isStartService: () => 1,
  getPhoneMac: () => '02:00:00:00:00:01',
  getVersion: () => scheduler.send('version', app.expo.version),
  saveJoinMethod() {},
  setFingerEnable() {},
  API_register_mesh_data_channel() {},

  // What only a phone can do
  show: text => console.info(text),
  toAppSetting() {},
  openBluetooth: () => scheduler.send('onBluetoothAdapterChanged', ADAPTER_ON),
  goToMarket: () => scheduler.send('dowanloadApk', { state: DOWNLOAD_ENDED, progress: 0 }),

  logLocal(isLocal) {
    scheduler.isLogging = !isLocal;
  },
  uploadLog: () => scheduler.send('uploadLog', 1),
} satisfies Partial<MeshModule>;
