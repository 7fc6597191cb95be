import { constant } from '../../../core/constant';
import { deviceUnitName } from '../../../core/home/deviceUnitName';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { ColorControl } from '../../colour/ColorControl';

const { UNIT0, UNIT_MASK_ALL } = constant;

function unitsOf(pid?: number, cid?: number) {
  if (!is.isUmbrixDengdai(pid, cid)) return [UNIT_MASK_ALL, 0, 1];
  return is.isUmbrixVovirod197(pid, cid) ? [0, 1] : [0, 1, 2];
}

/** Controls the lights of a desk lamp, one by one or together, or the strips on one driver. */
export class VovirodColorControl extends ColorControl {
  /** Strips are of different kinds, so that they can't be set together, and have no sensor. */
  readonly isStrip = is.isUmbrixDengdai(this.params.item?.pid, this.params.item?.cid);

  protected target = { ...this.params, unitIndex: this.isStrip ? UNIT0 : this.params.unitIndex };

  get units() {
    const { pid, cid } = this.params.item ?? {};
    return unitsOf(pid, cid).map(key => ({
      key,
      name: key === UNIT_MASK_ALL ? I18n.t('page2_txt1') : deviceUnitName(pid, cid, key),
      isChecked: key === this.target.unitIndex,
    }));
  }

  chooseUnit = (unitIndex: number) => this.aimAt(unitIndex);

  openSensing = () => {
    const { controlId, name, unitIndex } = this.target;
    this.navigation.navigate('VovirodSensor', {
      btAddr: String(controlId),
      name,
      unitIndex,
      callback: this.chooseUnit,
    });
  };
}
