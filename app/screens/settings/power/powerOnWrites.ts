import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Life } from '../../../core/Life';
import type { PowerOn } from '../../../core/screen/routeTypes';
import { heldWrite } from '../../../devices/confirmed';
import { writeToUnits } from '../../common/writes/writeToUnits';
import { PowerActionUtil } from './PowerActionUtil';

type Unit = Pick<ControlRow, 'controlId' | 'index' | 'name'>;

function powerOnWrite({ controlId, index }: Unit, powerOn: PowerOn) {
  const btAddr = String(controlId);
  return heldWrite(btAddr, PowerActionUtil.asTold(powerOn), {
    tell: () => PowerActionUtil.powerSet(btAddr, index, powerOn),
    ask: () => PowerActionUtil.getPowerSetting(btAddr, index),
    answer: 'onPowerupStateChanged',
    read: ({ data }) => PowerActionUtil.readPowerSetting(data),
  });
}

/** Has these units do so when the power comes back. False, and the user is told, when a device didn't take it. */
export const setPowerOn = (screen: Life, units: readonly Unit[], powerOn: PowerOn) =>
  writeToUnits(screen, units, unit => [powerOnWrite(unit, powerOn)]);
