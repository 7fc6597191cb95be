import { constant } from '../core/constant';
import { MeshUtil } from '../mesh/MeshUtil';
import { recordCalls } from '../platform/mesh/testing';
import { mount } from './common/settings/testing';
import { checkBeacon } from './gateways/beacons/beaconCommands';
import { OtherPlatform } from './gateways/OtherPlatform';
import { WirelessSetting } from './gateways/WirelessSetting';
import { MeshTimerUtil } from './timers/keepers/MeshTimerUtil';

/** What isn't about a single device, and so has no address that the demo home would lack. */
test.each<[what: string, act: () => unknown]>([
  [
    'the signal threshold',
    () => {
      const list = mount(WirelessSetting, undefined);
      list.pick(-100);
      list.finish();
    },
  ],
  ['a search for gateways', () => mount(OtherPlatform, undefined).startSearch()],
  ['a search for beacons', () => checkBeacon()],
  ['a call to battery devices', () => MeshUtil.wakePower()],
  ['a timer that goes', () => MeshTimerUtil.deleteMeshTimer(1)],
  ['a timer that is switched', () => MeshTimerUtil.onOffMeshTimer(1, false)],
])('%s in the demo home reaches nothing of the network that was joined before', async (_, act) => {
  constant.MESH_DEMO = 1;
  const calls = recordCalls();
  await act();
  constant.MESH_DEMO = 0;
  expect(calls).toEqual([]);
});
