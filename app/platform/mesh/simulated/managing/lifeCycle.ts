import app from '../../../../../app.json';
import { store } from '../../../store';
import type { MeshModule } from '../../contract';
import { watchSurroundings } from '../acting/surroundings';
import { addressText } from '../bytes';
import { scheduler } from '../scheduler';

const ADAPTER_ON = 12;
const DOWNLOAD_ENDED = 0;
const DOWNLOADING = 4;
const PERCENT_MS = 60;

/** A newer app arrives percent by percent. Nothing is installed. */
function fetchApp(progress = 0) {
  if (progress > 100) return scheduler.send('dowanloadApk', { state: DOWNLOAD_ENDED, progress: 0 });
  scheduler.send('dowanloadApk', { state: DOWNLOADING, progress });
  scheduler.after(PERCENT_MS, () => fetchApp(progress + 1));
}

const PHONE_KEY = 'simulatedPhone';

/** Each browser is a phone of its own, which the cloud tells from the others. */
function getPhoneMac() {
  const drawn = () => Array.from({ length: 5 }, () => Math.floor(Math.random() * 256));
  const address = store.getItem(PHONE_KEY) ?? addressText([...drawn(), 0x02]);
  store.setItem(PHONE_KEY, address);
  return address;
}

export const lifeCycle = {
  zqBleInit: watchSurroundings,
  zqRCTReady() {},
  isStartService: () => 1,
  getPhoneMac,
  getVersion: () => scheduler.send('version', app.expo.version),
  saveJoinMethod() {},
  setFingerEnable() {},
  API_register_mesh_data_channel() {},

  // What only a phone can do
  show: text => console.info(text),
  toAppSetting() {},
  openBluetooth: () => scheduler.send('onBluetoothAdapterChanged', ADAPTER_ON),
  goToMarket: () => fetchApp(),

  logLocal(isLocal) {
    scheduler.isLogging = !isLocal;
  },
  /** It fails where the browser knows that it is offline. */
  uploadLog: () => scheduler.send('uploadLog', globalThis.navigator?.onLine === false ? 0 : 1),
} satisfies Partial<MeshModule>;
