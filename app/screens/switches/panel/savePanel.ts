import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { editNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsIn } from '../../../core/home/rooms';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, confirmAll, deviceWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { DONE } from '../../../mesh/vendor/replyStatus';
import type { AddressText } from '../../../platform/mesh/contract';
import { isSensorModel } from '../../common/panelModels';
import { type DayPeriod, windowOf } from '../../common/period/period';
import { membershipWrite } from '../../common/writes/membership';
import { setNameAndRoom } from '../../common/writes/nameAndRoom';
import { editEntry, type Firmware } from '../../common/writes/storedUnit';
import { type Output, storedPanel } from './storedPanel';

/** What the user has made of a panel. What nobody has read or chosen is absent. */
export type PanelEdit = {
  btAddr: AddressText;
  pid: number;
  cid: number;
  name: string;
  roomId: number;
  model: number;
  relays: readonly Output[];
  sensors: readonly Output[];
  bgLevel?: number;
  hours?: DayPeriod;
  firmware?: Firmware;
};

const { LIGHT_TYPE, SENSOR_TYPE, SWITCH_TYPE } = constant;

const PRODUCT_ID_ANSWER = 31;

const editEntries = (btAddr: AddressText, edit: (entry: DeviceEntry) => void) =>
  editNet(net => net.devices.filter(entry => entry.btAddr === btAddr).forEach(edit));

/** What only the home keeps. */
function store({ btAddr, pid, cid, roomId, model, sensors, bgLevel, hours }: PanelEdit) {
  const [startHour, startMinute, endHour, endMinute] = hours ? windowOf(hours) : [];
  editEntries(btAddr, entry => {
    Object.assign(entry, bgLevel !== undefined && { bgLevel }, hours && { startHour, startMinute, endHour, endMinute });
    if (isDemo() && !entry.isLoad) entry.group = groupsIn(SWITCH_TYPE, roomId);
    if (entry.apperanceType === SENSOR_TYPE && is.isSwitchSensorChangePid(pid, cid)) {
      entry.isLoad = !isSensorModel(model, cid) || sensors.some(({ index, isLoad }) => isLoad && index === entry.index);
    }
  });
}

/** A relay that becomes a load leaves all its groups; one that no longer is goes into the panel's room. */
async function moveRelays({ btAddr, roomId, relays }: PanelEdit) {
  const stored = storedPanel(btAddr).relays;
  const changed = relays.filter((relay, place) => relay.isLoad !== stored[place]?.isLoad);
  const unitOf = ({ index }: Output) => ({ controlId: btAddr, index, apperanceType: LIGHT_TYPE });
  const failed = await confirmAll(
    changed,
    relay => membershipWrite(unitOf(relay), { set: relay.isLoad ? [] : groupsIn(LIGHT_TYPE, roomId) }),
    { stopsAtFailure: true, onConfirmed: relay => editEntry(unitOf(relay), { isLoad: relay.isLoad }) },
  );
  return failed.length === 0;
}

async function changeModel({ btAddr, pid, model }: PanelEdit) {
  if (model === pid) return true;
  const write = deviceWrite(
    btAddr,
    () => MeshUtil.setPwm5Pid(btAddr, model),
    'onVendorDataReceived',
    ({ data }) => data[0] === PRODUCT_ID_ANSWER && data[1] === DONE,
  );
  if (!isDemo() && !(await confirm(write))) return false;
  editEntries(btAddr, entry => {
    entry.pid = model;
  });
  return true;
}

/** Writes what has changed. It goes on when the screen is gone, and tells the user of a failure. */
export async function savePanel(edit: PanelEdit) {
  const { btAddr, name, roomId, firmware, hours } = edit;
  const { own } = storedPanel(btAddr);
  if (!own) return;
  if (hours) MeshUtil.setSwitchBgLedTime(btAddr, ...windowOf(hours));
  store(edit);
  const panel = { controlId: btAddr, index: own.index, apperanceType: SWITCH_TYPE };
  if (!(await setNameAndRoom(panel, { name, roomId, firmware }))) return;
  if (!(await moveRelays(edit)) || !(await changeModel(edit))) toastShort(I18n.t('toast29'));
  MeshUtil.getAllDevices();
}
