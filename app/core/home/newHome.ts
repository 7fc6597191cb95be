import { constant } from '../constant';
import { I18n } from '../I18n';
import { readHomes } from './homes';
import { newHomeTheme } from './homeTheme';
import type { HomeEntry, NetEntry, SceneEntry } from './homeTypes';
import { defaultRooms } from './rooms';

export const defaultScenes = (): SceneEntry[] => [
  { sceneId: constant.SCENE_ALL_ON, name: I18n.t('scene_on'), icon: 12, sort: 0 },
  { sceneId: constant.SCENE_ALL_OFF, name: I18n.t('scene_off'), icon: 13, sort: 0 },
];

/** In the store "0" stands for no network, and "1" is the demo home, which the next start deletes. */
export const isReservedId = (netId: string) => [0, 1].includes(Number(netId));

/** Ids become parts of addresses and of the broker's topics. */
export const isPlainId = (id: string) => /^[\w-]*$/.test(id);

/** Id for a private network: eight digits that no stored home uses. */
export function newNetId(): string {
  const taken = new Set(readHomes().map(home => String(home.netData[0]?.netId)));
  const twoDigits = () => 10 + Math.floor(Math.random() * 10);
  let netId: string;
  do netId = [twoDigits(), twoDigits(), twoDigits(), twoDigits()].join('');
  while (taken.has(netId));
  return netId;
}

type Network = Pick<NetEntry, 'netId' | 'name' | 'password'>;
type Details = Partial<
  Pick<HomeEntry, 'authority' | 'uuid' | 'themeUid' | 'accessMode' | 'adminPwd' | 'isInAccount'> &
    Pick<NetEntry, 'meshUid' | 'rooms' | 'groups' | 'scene' | 'devices'>
>;

/** A home as it is stored first: the usual rooms and the two built-in scenes, unless the details say otherwise. */
export function newHome({ netId, name, password }: Network, details: Details = {}): HomeEntry {
  const { authority = constant.ADMIN, uuid = '', themeUid = newHomeTheme(), accessMode = 'private' } = details;
  const {
    meshUid = '',
    rooms = defaultRooms(undefined, themeUid),
    groups = [],
    scene = defaultScenes(),
    devices = [],
  } = details;
  return {
    name,
    location: '',
    authority,
    uuid,
    themeUid,
    accessMode,
    adminPwd: details.adminPwd,
    isInAccount: details.isInAccount,
    netData: [{ meshUid, netId, name, password, authority, uuid, rooms, groups, scene, quick: [], devices }],
  };
}
