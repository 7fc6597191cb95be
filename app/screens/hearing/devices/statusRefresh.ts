import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { listenAll } from '../../../core/screen/listenAll';
import { FreshUIUtil } from '../../../devices/sync/FreshUIUtil';
import { MeshPrivateUtil } from '../../../devices/sync/MeshPrivateUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { type HomePage, isInNetwork, isReal } from '../HomePage';

/** How long the next question about the state of all units waits; large networks are asked less often. */
const pauseFor = (units: number) => (units > 50 ? 2000 * Math.floor(units / 50) : 1000);

/**
 * The road of a status. Every unit that changes says so, hundreds of them when a scene is recalled: the first has the
 * state of all asked for, and those that follow within the pause have it asked once more.
 */
export function refreshStatus(home: HomePage) {
  let isPausing = false;
  let isDueAgain = false;

  function changed() {
    if (constant.SLIDER_IS_MOVE) return;
    if (isPausing) {
      isDueAgain = true;
      return;
    }
    isPausing = true;
    FreshUIUtil.getAllDevicesStatus();
    home.after(pauseFor(constant.ALL_DEVICES_UNITS.length), () => {
      isPausing = false;
      if (isDueAgain) FreshUIUtil.getAllDevicesStatus();
      isDueAgain = false;
    });
  }

  listenAll(
    home,
    meshEvents,
    {
      onOnoffStatus: changed,
      onLevelStatus: changed,
      onCTLStatus: changed,
      onHSLStatus: changed,
      allDevicesStatus: FreshUIUtil.freshUIByDevicesStatus,
      allDevicesGroup: FreshUIUtil.freshUIByGroupChange,

      onSceneRecallStatus(report) {
        if (!MeshPrivateUtil.isLearningScenes()) MeshUtil.updateStatusByScene(report);
      },
      onSceneToggleStatus: ({ sceneId }) => MeshUtil.updateStatusBySceneToggle(sceneId & 0xff),
      onSceneOff: ({ sceneId }) => MeshUtil.updateStatusBySceneOff(sceneId & 0xff),
    },
    isInNetwork,
  );
  listenAll(home, appEvents, { devices_change: () => void MeshUtil.initDevicesData() }, isReal);
}
