import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import type { AppEvents } from '../../../core/events';
import { editNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsIn } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { confirm, confirmAll, replyWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { isSensorModel } from '../../common/panelModels';
import { type DayPeriod, windowOf } from '../../common/period/period';
import { modelWrite } from '../../common/settings/brandWrites';
import { membershipWrite } from '../../common/writes/membership';
import { setNameAndRoom } from '../../common/writes/nameAndRoom';
import { editEntry, type Firmware } from '../../common/writes/storedUnit';
import { orTell } from '../../common/writes/writeAll';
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
  /** The panel doesn't have these hours yet. */
  areHoursNew: boolean;
  firmware?: Firmware;
};

const { LIGHT_TYPE, SENSOR_TYPE, SWITCH_TYPE } = constant;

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
  if (!(await confirm(modelWrite(btAddr, model)))) return false;
  editEntries(btAddr, entry => {
    entry.pid = model;
  });
  return true;
}

/** Nobody answers new hours, but a panel can be asked what it has. */
async function changeHours({ btAddr, hours, areHoursNew }: PanelEdit) {
  if (!hours || !areHoursNew) return true;
  const send = () => {
    MeshUtil.setSwitchBgLedTime(btAddr, ...windowOf(hours));
    MeshUtil.getSwitchBgLedTime(btAddr);
  };
  const isTaken = ({ startHour, startMinute, endHour, endMinute }: AppEvents['bg_time']) =>
    String([startHour, startMinute, endHour, endMinute]) === String(windowOf(hours));
  return confirm(replyWrite(btAddr, send, 'bg_time', isTaken));
}

/**
 * Writes what has changed, one thing after another. False, and the user is told, when the panel doesn't take one. It
 * goes on when the screen is gone.
 */
export async function savePanel(edit: PanelEdit): Promise<boolean> {
  const { btAddr, name, roomId, firmware } = edit;
  const { own } = storedPanel(btAddr);
  if (!own) return false;
  if (!orTell(await changeHours(edit))) return false;
  store(edit);
  const panel = { controlId: btAddr, index: own.index, apperanceType: SWITCH_TYPE };
  const isSaved =
    (await setNameAndRoom(panel, { name, roomId, firmware })) &&
    orTell((await moveRelays(edit)) && (await changeModel(edit)));
  MeshUtil.getAllDevices();
  return isSaved;
}
