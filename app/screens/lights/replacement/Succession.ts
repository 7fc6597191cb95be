import { forgetDevice } from '../../../cloud/forgetDevice';
import { saveSharedScene } from '../../../cloud/sharedScenes';
import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import type { DeviceEntry, UnitKind } from '../../../core/home/homeTypes';
import { confirm } from '../../../devices/confirmed';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { changeScenes } from '../../common/scenes/sceneCloud';
import { sceneIn } from '../../common/scenes/scenes';
import { nameOnServer } from '../../common/writes/names';
import { followWrites, sceneWrite, unitWrites, wakeWrites } from './configure';
import { type Links, moveInHome } from './moveInHome';
import { type Move, retargetPanel, retargetSensor } from './retarget';

/** What one device, or the cloud for it, has yet to take. */
type Step = { btAddr: AddressText; take: () => Promise<boolean> };

/** The devices of that kind which can be asked; those with a battery sleep. */
const reported = (kind: UnitKind) => [
  ...new Set(constant.ALL_DEVICES_UNITS.filter(unit => unit.apperanceType === kind).map(unit => unit.controlId)),
];

function retargetingSteps(move: Move, sensors: Links['sensors']): Step[] {
  // Others have no configuration, and don't answer
  const isConfigured = (btAddr: AddressText) =>
    sensors.some(({ sensor, control }) => sensor.btAddr === btAddr && control.apperanceType);
  return [
    ...reported(constant.SWITCH_TYPE).map(btAddr => ({ btAddr, take: () => retargetPanel(btAddr, move) })),
    ...reported(constant.SENSOR_TYPE).map(btAddr => ({
      btAddr,
      take: async () => (await retargetSensor(btAddr, move)) || !isConfigured(btAddr),
    })),
  ];
}

/** Hands on all that a home knows of a device to another one, which is in the network already. */
export class Succession {
  private readonly from: AddressText;
  private steps: Step[];

  constructor(
    private readonly units: readonly DeviceEntry[],
    private readonly to: AddressText,
  ) {
    this.from = units[0].btAddr;
    this.steps = [{ btAddr: to, take: () => this.begin() }];
  }

  /** Hands back the devices that haven't taken their part. Another try turns to those alone. */
  async run(): Promise<AddressText[]> {
    const failed: Step[] = [];
    // The first step adds the others
    for (const step of this.steps) if (!(await step.take())) failed.push(step);
    this.steps = failed;
    return [...new Set(failed.map(({ btAddr }) => btAddr))];
  }

  /** The home stays as it is until the new device has its rooms and groups. */
  private async begin() {
    const { units, from, to } = this;
    if (!(await confirm(unitWrites(to, units)))) return false;
    const links = editNet(net => moveInHome(net, units, { from, to }));
    if (!links) return false;
    for (const { index, name } of units) nameOnServer(to, index, name);
    // A device that was only reset comes back with its old address.
    if (from !== to) forgetDevice(from);
    this.steps.push(...this.stepsAfter(links));
    return true;
  }

  private stepsAfter({ scenes, sensors }: Links): Step[] {
    const { from, to } = this;
    return [
      { btAddr: to, take: () => confirm(sensors.flatMap(link => followWrites(to, link))) },
      { btAddr: to, take: () => this.takeScenes(scenes) },
      ...sensors.map(link => ({ btAddr: link.sensor.btAddr, take: () => confirm(wakeWrites(to, link)) })),
      ...(from === to ? [] : retargetingSteps({ from, to }, sensors)),
    ];
  }

  private async takeScenes(scenes: Links['scenes']) {
    if (scenes.length === 0) return true;
    if (!(await confirm(scenes.map(scene => sceneWrite(this.to, scene))))) return false;
    StorageUtil.setSceneVersion(this.to);
    const ids = new Set(scenes.map(({ sceneId }) => Number(sceneId)));
    return changeScenes(
      [...ids].map(sceneId => saveSharedScene({ sceneId, item: sceneIn(currentNet(), sceneId)?.item })),
    );
  }
}
