import { appEvents } from '../../core/events';
import { currentNet } from '../../core/home/homes';
import { roomIds } from '../../core/home/rooms';
import { Loading } from '../../core/screen/Loading';
import { type Navigation, Screen } from '../../core/screen/Screen';
import { toast } from '../../core/screen/ToastUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import { enterHome } from '../../mesh/testing';
import { scheduler } from '../../platform/mesh/simulated/scheduler';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { HOME } from '../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../platform/mesh/simulated/testing';
import { world } from '../../platform/mesh/simulated/world';
import type { HomePageState } from '../hearing/HomePage';
import { hearMesh } from '../hearing/hearMesh';
import { Adding } from './Adding';
import type { AddingHost } from './AddingHost';

class Home extends Screen<undefined, HomePageState> {
  state: HomePageState = { isJoined: false, progress: 0 };
}

/** Time passes, and everything that is due happens. */
export const wait = (ms = 1000) => jest.advanceTimersByTimeAsync(ms);

export const navigate = jest.fn();

const screens: { end(): void }[] = [];

/** A page of the simulated home that devices are added on, with the living room on show. */
export async function openPage(kind: AddingHost['kind'] = 'light', more: Partial<AddingHost> = {}) {
  jest.useFakeTimers();
  mesh.start();
  scheduler.pace = 1;
  enterHome();
  const navigation = { navigate } as unknown as Navigation;
  const home = new Home(undefined, navigation);
  hearMesh(home);
  MeshUtil.joinMesh(HOME.id, HOME.password, HOME.name);
  await wait(10_000);

  const place = { any: 0, light: 0, curtain: 1, sensor: 2 }[kind];
  const rooms = () => (currentNet()?.rooms ?? []).filter(({ roomId }) => roomIds(roomId)[place] === roomId);
  const room = () => rooms().find(({ name }) => name === 'Living room') ?? rooms()[0];
  const host = { tag: 'Page2' as const, kind, rooms, room, refresh: jest.fn(), ...more };
  const adding = new Adding(host, navigation);
  adding.mounted();
  adding.listen(appEvents, 'devices_change', () => adding.unitsChanged());
  screens.push(home, adding);
  toast.set(undefined);
  return adding;
}

/** The record of a new device of that product, as it really is. */
export function newcomer(productId: number) {
  const node = [...world.nodes.values()].find(each => !each.network && each.productId === productId);
  if (!node) throw new Error(`There is no new device of product ${productId}`);
  return simulation.device(node.address);
}

export async function find(adding: Adding, btAddr: string) {
  adding.search.start('nearby');
  await wait(4000);
  adding.search.choose(btAddr);
}

export async function add(adding: Adding, btAddr: string) {
  await find(adding, btAddr);
  adding.search.confirm();
}

export const isWaiting = () => Loading.tip.value !== undefined;

/** The last message, which then goes. */
export function said() {
  const { text } = toast.value ?? {};
  toast.set(undefined);
  return text;
}

afterEach(() => {
  for (const screen of screens.splice(0).reverse()) screen.end();
  navigate.mockClear();
  jest.useRealTimers();
});
