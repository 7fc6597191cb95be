import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { roomIds } from '../../../core/home/rooms';
import { byKey } from '../../../core/indexed';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { SensorModeConstant } from '../../../devices/sensorLink';
import { lightOf } from '../../common/live/liveRows';
import { fitsControlTarget } from '../../common/sensing/sensorCodec';
import { type ChooserTable, roomsBySort, withFirst } from '../../common/targets/chooserTable';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { targetKey } from '../../common/targets/targets';
import { isSceneTarget, sceneTarget } from './sceneTarget';

type Params = Routes['SensorChangeDevice'];

const MOST_UNITS = 7;
const MOST_TARGETS = 8;

const isPresence = ({ mode }: Params) => mode === SensorModeConstant.SENSOR_MODE_EXIT;

function refusal(targets: readonly ControlRow[], { mode }: Params) {
  // A sensor without modes has a control target in place of a configuration.
  if (mode === undefined && !fitsControlTarget(targets)) return 'choose_device_over_tips3';
  if (targets.filter(({ isGroup }) => !isGroup).length > MOST_UNITS) return 'choose_device_over_tips7';
  return targets.length > MOST_TARGETS && 'choose_device_over_tips2';
}

function chooserTable(params: Params): ChooserTable {
  const { roomId, chooseData = [] } = params;
  const scene = chooseData.find(isSceneTarget);
  return {
    offers: ({ isSensor }) => !!isSensor,
    rooms: (net, kind) => withFirst(roomsBySort(net, kind), roomId && roomIds(roomId)[0]),
    inEachRoom: true,
    scenes: isPresence(params) ? { chosen: scene && Number(scene.controlId) } : undefined,
    roomTick: 'target',
    allTick: 'target',
    roomClears: 'units',
    chosen: chooseData.filter(target => !isSceneTarget(target)),
    limit: targets => refusal(targets, params),
  };
}

/** Chooses what a sensor acts on: rooms, groups and lamps, or in presence mode one scene. */
export class SensorChangeDevice extends Screen<Params> {
  state = {};

  readonly chooser = new TargetChooser(chooserTable(this.params));

  mounted() {
    this.chooser.open(this);
  }

  /** Targets that stay keep the light that they were given. */
  private get targets(): ControlRow[] {
    const given = byKey(this.params.chooseData?.filter(target => !isSceneTarget(target)) ?? [], targetKey);
    return this.chooser.targets.map(row => ({ ...row, deltaUv: 0, ...lightOf(given.get(targetKey(row)) ?? {}) }));
  }

  confirm = () => {
    const { navigation, params, targets } = this;
    const { isSceneTab, scene } = this.chooser;
    if (isSceneTab) {
      appEvents.emit('change_sensor_devices', scene ? [sceneTarget(scene.sceneId, scene.name)] : []);
      // A scene has no lights to set: their list closes too.
      navigation.goBackFrom(params.key ?? navigation.key);
    } else if (params.tag === 'SensorDetails') {
      params.callback?.(targets);
      navigation.goBack();
    } else if (isPresence(params) && targets.length > 0) {
      const { roomId } = params;
      navigation.navigate('SensorDetails', {
        devices: targets,
        roomId,
        tag: 'SensorChangeDevice',
        key: navigation.key,
      });
    } else {
      appEvents.emit('change_sensor_devices', targets);
      navigation.goBack();
    }
  };
}
