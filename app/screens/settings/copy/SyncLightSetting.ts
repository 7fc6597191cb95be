import type { ControlRow } from '../../../core/home/deviceTypes';
import type { LightParameter } from '../../../core/screen/routeTypes';
import { CopyScreen } from '../../common/copy/CopyScreen';
import type { ChooserTable } from '../../common/targets/chooserTable';
import { writeToUnits } from '../../common/writes/writeToUnits';
import { currentWrites, pinsWrite } from '../driver/driverWrites';
import { setPowerOn } from '../power/powerOnWrites';
import { keepsPower, setRatedPower } from '../power/ratedPower';

function canTake(parameter: LightParameter, unit: ControlRow) {
  if (parameter.router !== 'PowerAction') return unit.pid === parameter.pid && unit.cid === parameter.cid;
  if (parameter.type === 'power') return keepsPower(unit.pid, unit.cid);
  const { isHsl, isCtl, isLevel } = parameter.settingInfo ?? {};
  if (isHsl) return unit.isHsl;
  return isCtl ? unit.isCtl : !isLevel || unit.isLevel;
}

/** Gives like lamps the power-on action, rated power, current or wiring of one, unit by unit. */
export class SyncLightSetting extends CopyScreen<LightParameter> {
  protected describe(): ChooserTable {
    const { params } = this;
    const isSource = ({ controlId, index }: ControlRow) => controlId === params.controlId && index === params.index;
    return { offers: unit => !isSource(unit) && canTake(params, unit), folds: () => false, allTick: 'rows' };
  }

  protected copy() {
    const { params } = this;
    const units = this.chooser.chosen;
    if (params.router === 'PowerAction') {
      return params.type === 'power' ? setRatedPower(this, units, params.power) : setPowerOn(this, units, params);
    }
    return writeToUnits(this, units, ({ controlId, index }) => {
      const btAddr = String(controlId);
      if (params.router === 'PinSetting') return [pinsWrite(btAddr, params.pinData)];
      const { pid, cid, settingPara } = params;
      // A lamp that is given another's current gets its full range first.
      return currentWrites({ btAddr, unit: index, pid, cid }, settingPara, { min: 0, max: 100 }).reverse();
    });
  }
}
