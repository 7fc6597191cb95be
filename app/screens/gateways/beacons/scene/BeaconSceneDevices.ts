import { constant } from '../../../../core/constant';
import type { ControlRow } from '../../../../core/home/deviceTypes';
import { byKey } from '../../../../core/indexed';
import type { Routes } from '../../../../core/screen/routes';
import { Screen } from '../../../../core/screen/Screen';
import { TargetChooser } from '../../../common/targets/TargetChooser';
import { canBeControlled, storedUnits, targetKey } from '../../../common/targets/targets';

/** Chooses the rooms, groups and units of the beacon scene, also among those that are offline. */
export class BeaconSceneDevices extends Screen<Routes['BeaconSceneDevices']> {
  state = {};

  readonly chooser = new TargetChooser({
    units: net => storedUnits(net).filter(canBeControlled),
    kinds: [constant.LIGHT_TYPE, constant.CURTAIN_TYPE],
    allTick: 'target',
    chosen: this.params.chooseData,
    identify: false,
  });

  /** The targets that have values already: from the scene, or from the next screen. */
  private readonly valued = byKey(this.params.chooseData, targetKey);

  mounted() {
    this.chooser.open(this);
  }

  confirm = () => {
    const devices = this.chooser.targets.map((target): ControlRow => {
      const { onOff = false, level = 0 } = this.valued.get(targetKey(target)) ?? {};
      return { ...target, onOff, level };
    });
    const callback = (rows: readonly ControlRow[]) => {
      for (const row of rows) this.valued.set(targetKey(row), row);
    };
    this.navigation.navigate('BeaconSceneDetails', { sceneName: this.params.sceneName, devices, callback });
  };
}
