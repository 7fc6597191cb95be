import { forgetDevice } from '../../../cloud/forgetDevice';
import { saveSharedScene } from '../../../cloud/sharedScenes';
import { constant } from '../../../core/constant';
import { currentNet, editNet } from '../../../core/home/homes';
import type { DeviceEntry, UnitKind } from '../../../core/home/homeTypes';
import { grouped } from '../../../core/indexed';
import { confirm, type Write } from '../../../devices/confirmed';
import { unregistrationWrite } from '../../../devices/sync/networkNames';
import { StorageUtil } from '../../../devices/sync/StorageUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import { changeScenes } from '../../common/scenes/sceneCloud';
import { sceneIn } from '../../common/scenes/scenes';
import { nameOnServer } from '../../common/writes/names';
import { isRegistered, registration } from '../../common/writes/storedUnit';
import { followWrites, sceneWrite, unitWrites, wakeWrites } from './configure';
import { type Links, moveInHome } from './moveInHome';
import { type Move, retargetPanel, retargetSensor } from './retarget';

/** What one device, or the cloud for it, has yet to take. */
type Step = { btAddr: AddressText; take: () => Promise<boolean> };

/** So many devices are busy at once. */
const AT_ONCE = 4;

/** The devices of that kind which can be asked, with their units; those with a battery sleep. */
const reported = (kind: UnitKind) =>
  grouped(
    constant.ALL_DEVICES_UNITS.filter(unit => unit.apperanceType === kind),
    unit => unit.controlId,
  );

function retargetingSteps(move: Move): Step[] {
  const [panels, sensors] = [reported(constant.SWITCH_TYPE), reported(constant.SENSOR_TYPE)];
  return [
    ...[...panels.keys()].map(btAddr => ({ btAddr, take: () => retargetPanel(btAddr, move) })),
    ...[...sensors].map(([btAddr, units]) => {
      const indexes = units.map(({ index }) => index);
      return { btAddr, take: () => retargetSensor(btAddr, indexes, move) };
    }),
  ];
}

/** The network has one record for all sensors of a panel, under the panel's address. */
function registrationWrites(units: readonly DeviceEntry[], { from, to }: Move): Write[] {
  const sensor = units.find(isRegistered);
  if (!sensor || from === to) return [];
  const forget = () => StorageUtil.deleteLowPowerDevice(from);
  return [registration({ ...sensor, btAddr: to }), unregistrationWrite(from, forget)];
}

/** Hands on all that a home knows of a device to another one, which is in the network already. */
export class Succession {
  private readonly from: AddressText;
  private steps: Step[] = [];
  private isBegun = false;

  constructor(
    private readonly units: readonly DeviceEntry[],
    private readonly to: AddressText,
  ) {
    this.from = units[0].btAddr;
  }

  /** How many devices have yet to take their part. */
  get count() {
    return grouped(this.steps, ({ btAddr }) => btAddr).size;
  }

  /** Hands back the devices that haven't taken their part. Another try turns to those alone. */
  async run(onProgress: (done: number) => void): Promise<AddressText[]> {
    const queues = [...grouped(this.steps, ({ btAddr }) => btAddr).values()];
    const failed: Step[] = [];
    let done = 0;
    const work = async () => {
      for (let queue = queues.shift(); queue; queue = queues.shift()) {
        for (const step of queue) if (!(await step.take())) failed.push(step);
        onProgress(++done);
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, work));
    this.steps = failed;
    return [...new Set(failed.map(({ btAddr }) => btAddr))];
  }

  /** The home stays as it is until the new device has its rooms and groups. False when it hasn't taken them. */
  async begin() {
    if (this.isBegun) return true;
    const { units, from, to } = this;
    if (!(await confirm([...unitWrites(to, units), ...registrationWrites(units, { from, to })]))) return false;
    const links = editNet(net => moveInHome(net, units, { from, to }));
    if (!links) return false;
    for (const { index, name } of units) nameOnServer(to, index, name);
    // A device that was only reset comes back with its old address.
    if (from !== to) forgetDevice(from);
    this.steps = this.stepsAfter(links);
    this.isBegun = true;
    return true;
  }

  private stepsAfter({ scenes, sensors }: Links): Step[] {
    const { from, to } = this;
    return [
      { btAddr: to, take: () => confirm(sensors.flatMap(link => followWrites(to, link))) },
      { btAddr: to, take: () => this.takeScenes(scenes) },
      ...sensors.map(link => ({ btAddr: link.sensor.btAddr, take: () => confirm(wakeWrites(to, link)) })),
      ...(from === to ? [] : retargetingSteps({ from, to })),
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
