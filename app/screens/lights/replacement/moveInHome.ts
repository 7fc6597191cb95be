import { constant } from '../../../core/constant';
import type { DeviceEntry, NetEntry, SceneItem, SensorControlEntry } from '../../../core/home/homeTypes';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Move } from './retarget';

/** A sensor, what it does with a target, and the unit that it concerns. */
export type SensorLink = { sensor: DeviceEntry; control: SensorControlEntry; unit: number };

/** What the new device has to be told, beside its own settings. */
export type Links = {
  scenes: { sceneId: number; member: SceneItem }[];
  sensors: SensorLink[];
};

const keyOf = ({ index, apperanceType }: DeviceEntry) => `${index}/${apperanceType}`;

function moveScenes(net: NetEntry, { from, to }: Move): Links['scenes'] {
  return net.scene.flatMap(({ sceneId, item = [] }) => {
    // Of a unit that is in a scene twice, the first entry counts.
    const indexes = new Set(item.filter(({ controlId }) => controlId === from).map(({ index }) => index));
    return [...indexes].flatMap(index => {
      const member = item.find(({ controlId, index: unit }) => controlId === from && unit === index);
      if (!member) return [];
      member.controlId = to;
      return [{ sceneId, member: { ...member } }];
    });
  });
}

/** Mains sensors that drive the device itself, or a group that it belongs to. */
function moveSensorTargets(net: NetEntry, units: readonly DeviceEntry[], { from, to }: Move): SensorLink[] {
  const sensors = net.devices.filter(
    ({ apperanceType, pid, cid }) =>
      apperanceType === constant.SENSOR_TYPE && !DeviceFunctionByPidCidUtil.isPowerSensor(pid, cid),
  );
  return sensors.flatMap(sensor =>
    sensor.controlIds.flatMap(control => {
      if (control.isGroup) {
        const members = units.filter(({ group }) => group.includes(Number(control.controlId)));
        return members.map(({ index }) => ({ sensor, control, unit: index }));
      }
      if (control.controlId !== from) return [];
      control.controlId = to;
      return [{ sensor, control, unit: control.index ?? 0 }];
    }),
  );
}

/**
 * Gives a device the place that another one had in the home: its units, as they were known, its quick controls, and its
 * part in scenes and with sensors.
 */
export function moveInHome(net: NetEntry, units: readonly DeviceEntry[], move: Move): Links {
  const { from, to } = move;
  const known = new Set(units.map(keyOf));
  const isReplaced = (entry: DeviceEntry) => entry.btAddr === from || (entry.btAddr === to && known.has(keyOf(entry)));
  net.devices = [
    ...net.devices.filter(entry => !isReplaced(entry)),
    // The new device begins to count the changes of its scenes anew.
    ...units.map(unit => ({ ...unit, btAddr: to, sceneVersion: undefined })),
  ];
  for (const quick of net.quick) {
    if (quick.controlId !== from) continue;
    quick.controlId = to;
    quick.name = units.find(({ index }) => index === quick.index)?.name ?? quick.name;
  }
  return { scenes: moveScenes(net, move), sensors: moveSensorTargets(net, units, move) };
}
