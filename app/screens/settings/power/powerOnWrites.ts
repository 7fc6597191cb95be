import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import type { PowerOn } from '../../../core/screen/routeTypes';
import { deviceWrite } from '../../../devices/confirmed';
import { writeToUnits } from '../../common/writes/writeToUnits';
import { PowerActionUtil } from './PowerActionUtil';

type Unit = Pick<ControlRow, 'controlId' | 'index' | 'name'>;

/** A lamp doesn't answer what it is told here: it is asked for what it has. */
function powerOnWrite({ controlId, index }: Unit, powerOn: PowerOn) {
  const btAddr = String(controlId);
  const send = () => {
    PowerActionUtil.powerSet(btAddr, index, powerOn);
    PowerActionUtil.getPowerSetting(btAddr, index);
  };
  return deviceWrite(btAddr, send, 'onPowerupStateChanged', ({ data }) => PowerActionUtil.holds(data, powerOn));
}

/** Has these units do so when the power comes back. False, and the user is told, when a device didn't take it. */
export const setPowerOn = (screen: Life, units: readonly Unit[], powerOn: PowerOn) =>
  writeToUnits(screen, units, unit => [powerOnWrite(unit, powerOn)]);
