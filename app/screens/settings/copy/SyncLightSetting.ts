import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { getApperance } from '../../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { LightParameter } from '../../../core/screen/routeTypes';
import { PinUtil } from '../../../devices/lamps/PinUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { CopyScreen } from '../../common/copy/CopyScreen';
import type { ChooserTable } from '../../common/targets/chooserTable';
import { setPowerOn } from '../power/powerOnWrites';
import { setRatedPower } from '../power/ratedPower';

function canTake(parameter: LightParameter, unit: ControlRow) {
  if (parameter.router !== 'PowerAction') return unit.pid === parameter.pid && unit.cid === parameter.cid;
  if (parameter.type === 'power') return getApperance(unit.cid, unit.pid) !== constant.APPEARANCE_MOTORIZED_SWITCH;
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

    for (const { controlId, index } of units) {
      const btAddr = String(controlId);
      if (params.router === 'PinSetting') PinUtil.setPin(btAddr, params.pinData);
      else {
        const { pid, cid, settingPara } = params;
        const maxPower = DeviceFunctionByPidCidUtil.getMaxPower(pid, cid);
        MeshUtil.lightnessRangeSet(btAddr, index, 0, 100, pid, settingPara, maxPower, cid);
        MeshUtil.setCurrent(btAddr, settingPara);
      }
    }
    return true;
  }
}
