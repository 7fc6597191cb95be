import type { Cloud } from '../../../devcloud/Cloud';
import type { Mesh } from '../../../devcloud/records';
import { constant } from '../../core/constant';
import { currentNet, editNet } from '../../core/home/homes';
import { defaultScenes } from '../../core/home/newHome';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { mountScreen } from '../../core/screen/testing';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { HOME } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { joinFurnishedHome, said } from '../testing';

/** Long enough for three tries of a few silent devices. */
export const settle = () => jest.advanceTimersByTimeAsync(40_000);

/** A lamp as it really is. */
export const unitCalled = (name: string, index = 0) => simulation.device(mesh.addressOf(name)).units[index];

export const sceneCalled = (name: string) => currentNet()?.scene.find(scene => scene.name === name);

/** Puts each test of a file into the furnished home. What it opens is closed after it. */
export function inFurnishedHome() {
  const screens: { end(): void }[] = [];
  const navigation = {
    key: 'own',
    navigate: jest.fn(),
    replace: jest.fn(),
    goBack: jest.fn(),
    goBackFrom: jest.fn(),
    popToTop: jest.fn(),
  };

  async function join(network = HOME, enter = joinFurnishedHome) {
    for (const screen of screens.splice(0)) screen.end();
    screens.push(enter(network));
    await settle();
    said();
  }

  function open<Params, S extends Screen<Params>>(
    Class: new (params: Params, navigation: Navigation) => S,
    params: NoInfer<Params>,
  ) {
    const screen = mountScreen(Class, params, navigation);
    screens.push(screen);
    return screen;
  }

  beforeEach(() => {
    jest.useFakeTimers();
    jest.clearAllMocks();
    return join();
  });
  afterEach(() => {
    for (const screen of screens.splice(0)) screen.end();
    constant.NET_AUTHORITY = '';
    jest.useRealTimers();
  });
  return { navigation, open, join };
}

/** Has the cloud keep these scenes of the current home beside the built-in ones, until the test ends. */
export function share(cloud: Cloud, own: Mesh['scenes']) {
  const scenes = [...own, ...defaultScenes()] as Mesh['scenes'];
  const { id: meshId, name, password: pwd } = HOME;
  const network = { uid: 'shared', meshId, name, pwd, themeUid: '2', accessMode: 'anonymous', scenes, devices: [] };
  cloud.records.meshes.push(network);
  editNet(net => Object.assign(net, { meshUid: network.uid }));
  Object.assign(constant, { NET_AUTHORITY: constant.NET_AUTHORITH_SHARE, MESH_UID: network.uid });
  return network;
}
