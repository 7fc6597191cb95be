import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { editNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { groupsIn } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { heldWrite } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { isSensorModel } from '../../common/panelModels';
import { allDay, type DayPeriod, windowOf } from '../../common/period/period';
import type { DeviceValues, Step } from '../../common/reading/DeviceValues';
import { modelWrite } from '../../common/settings/brandWrites';
import { setLoad } from '../../common/writes/loads';
import { setNameAndRoom } from '../../common/writes/nameAndRoom';
import type { Firmware } from '../../common/writes/storedUnit';
import { take } from '../../common/writes/writeAll';
import { storedPanel } from './storedPanel';

/** Which relays, and which sensors, are mere loads, by their indexes. */
type LoadFlag = `${'relays' | 'sensors'}${number}`;

/** What the user can make of a panel. */
export type PanelValues = Record<LoadFlag, boolean> & {
  name: string;
  roomId: number;
  /** Its product id. */
  model: number;
  /** Of the back-light, in percent. */
  bgLevel: number;
  hours: DayPeriod;
};

const { LIGHT_TYPE, SENSOR_TYPE, SWITCH_TYPE } = constant;

const editEntries = (btAddr: AddressText, edit: (entry: DeviceEntry) => void) =>
  editNet(net => net.devices.filter(entry => entry.btAddr === btAddr).forEach(edit));

/** What only the home keeps. */
function store({ btAddr, cid }: Device, { roomId = 0, model = 0, bgLevel, hours, ...flags }: Partial<PanelValues>) {
  const [startHour, startMinute, endHour, endMinute] = hours ? windowOf(hours) : [];
  editEntries(btAddr, entry => {
    Object.assign(entry, bgLevel !== undefined && { bgLevel }, hours && { startHour, startMinute, endHour, endMinute });
    if (isDemo() && !entry.isLoad) entry.group = groupsIn(SWITCH_TYPE, roomId);
    if (entry.apperanceType === SENSOR_TYPE && is.isSwitchSensorChangePid(model, cid)) {
      entry.isLoad = !isSensorModel(model, cid) || !!flags[`sensors${entry.index}`];
    }
  });
}

const hoursWrite = (btAddr: AddressText, hours: DayPeriod) =>
  heldWrite(btAddr, [...windowOf(hours)], {
    tell: () => MeshUtil.setSwitchBgLedTime(btAddr, ...windowOf(hours)),
    ask: () => MeshUtil.getSwitchBgLedTime(btAddr),
    answer: 'bg_time',
    read: ({ startHour, startMinute, endHour, endMinute }) => [startHour, startMinute, endHour, endMinute],
  });

/** What a panel is to take, one thing after another. The home follows it. */
export function stepsToSave(
  panel: Device,
  { now, asChosen }: DeviceValues<PanelValues>,
  firmware?: Firmware,
): Step<PanelValues>[] {
  const { btAddr, pid, cid } = panel;
  const { roomId = 0, model = pid, hours = allDay } = now;
  const { own, relays } = storedPanel(btAddr);
  const unit = { controlId: btAddr, index: own?.index ?? 0, apperanceType: SWITCH_TYPE };
  return [
    { of: ['hours'], write: () => take(hoursWrite(btAddr, hours)) },
    {
      // Other phones learn of a remote only by this, so every Save renews it
      of: is.isPower(pid, cid) ? [] : ['name', 'roomId'],
      write: () => setNameAndRoom(unit, { name: asChosen.name, roomId: asChosen.roomId, firmware }),
    },
    ...relays.map(
      ({ index }): Step<PanelValues> => ({
        of: [`relays${index}`],
        write: () => setLoad({ controlId: btAddr, index, apperanceType: LIGHT_TYPE }, !!now[`relays${index}`], roomId),
      }),
    ),
    {
      of: ['model'],
      async write() {
        if (!(await take(modelWrite(btAddr, model)))) return false;
        editEntries(btAddr, entry => {
          entry.pid = model;
        });
        return true;
      },
    },
    { of: [], write: () => take({ send: () => store(panel, now) }) },
  ];
}
