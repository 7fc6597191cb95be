import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/homes';
import { LoadingKind } from '../../../core/loadingKinds';
import type { Navigation } from '../../../core/Screen';
import { AddAllUtil } from '../../../devices/AddAllUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { enterHome } from '../../../mesh/testing';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { Page1 } from './Page1';

const KITCHEN = 3;

let page: Page1;

beforeEach(() => {
  jest.useFakeTimers();
  mesh.start();
  enterHome();
  Object.assign(constant, { JOIN_MESH: 0, ADD_ALL_ROOM_ID: -1 });
  page = new Page1(undefined, { navigate() {} } as unknown as Navigation);
  page.mounted();
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  jest.advanceTimersByTime(100);
});
afterEach(() => page.end());

/** As the lights tab does it. */
function addAll() {
  constant.ADD_ALL_ROOM_ID = KITCHEN;
  constant.ADD_ALL_ROOM_NAME = 'Kitchen';
  constant.IS_START_REMOTE_BEACON = false;
  appEvents.emit('loading', LoadingKind.ADD_ALL);
  AddAllUtil.addAllDevices();
}

test('all new devices go into their room, each kind into its own groups, and then adding is over', () => {
  const before = new Set(currentNet()?.devices.map(({ btAddr }) => btAddr));
  addAll();
  jest.advanceTimersByTime(4000);
  const added = currentNet()?.devices.filter(({ btAddr, index }) => !before.has(btAddr) && index === 0) ?? [];
  const groups = Object.fromEntries(added.map(({ apperanceType, group }) => [apperanceType, group]));
  expect(groups).toMatchObject({ light: [0, KITCHEN], curtain: [32, 32 + KITCHEN], sensor: [64, 64 + KITCHEN] });

  jest.advanceTimersByTime(60_000);
  expect([constant.ADD_ALL_ROOM_ID, page.state.dialog]).toEqual([-1, undefined]);
});
