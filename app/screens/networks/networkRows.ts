import type { KnownNetwork } from '../../cloud/knownNetwork';
import { isDemo } from '../../core/constant/modes';
import { currentHome, isDemoHome, readHomes } from '../../core/home/homes';
import { newHomeTheme, themeOf } from '../../core/home/homeTheme';
import type { HomeEntry } from '../../core/home/homeTypes';
import { isJoined } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import { byKey } from '../../core/indexed';
import type { Routes } from '../../core/screen/routes';
import type { MeshEvents } from '../../platform/mesh/contract';

/** As `NetDetails` takes it; its `status` is one of these. */
export type NetworkRow = Routes['NetDetails'];
export const FOUND = 0;
export const CURRENT = 1;
export const IN_REACH = 2;
export const OUT_OF_REACH = 3;

/** A network around the phone. */
export type FoundNetwork = MeshEvents['onHomeidFound'][number];

/** The mesh says "null" for a network without a name. */
export const isNamed = (name: string | undefined): name is string => Boolean(name) && name !== 'null';

const idOf = (home: HomeEntry) => String(home.netData[0].netId);

function storedRow(home: HomeEntry, status: number): NetworkRow {
  const { netData, accessMode, uuid } = home;
  const [{ name, meshUid }] = netData;
  return { netId: idOf(home), name, status, themeUid: themeOf(home), accessMode, meshUid, homeUid: uuid };
}

const foundRow = ({ homeid, name }: FoundNetwork, known: KnownNetwork | undefined): NetworkRow => ({
  netId: String(homeid),
  name: [name, known?.name].find(isNamed) ?? I18n.t('net_work') + homeid,
  status: FOUND,
  themeUid: known?.themeUid || newHomeTheme(),
  accessMode: known?.accessMode ?? '',
  meshUid: known?.uid,
});

/** The network that the phone is in. The demo home is none. */
export function currentNetwork(): NetworkRow | undefined {
  const home = isJoined() && !isDemo() ? currentHome() : undefined;
  return home && storedRow(home, CURRENT);
}

/**
 * The others: stored ones in reach, stored ones out of reach, then those that the phone could join. The account's are
 * left out when `account` is given and no longer has them.
 */
export function otherNetworks(
  found: readonly FoundNetwork[],
  known: ReadonlyMap<string, KnownNetwork>,
  account?: ReadonlySet<string>,
): NetworkRow[] {
  const current = currentNetwork()?.netId;
  const stored = byKey(readHomes(), idOf);
  const isGone = (id: string, { isInAccount }: HomeEntry) => isInAccount === true && account?.has(id) === false;
  const homes = [...stored].flatMap(([id, home]) =>
    id === current || isDemoHome(home) || isGone(id, home) ? [] : [home],
  );
  const ids = found.map(({ homeid }) => String(homeid));
  const place = (home: HomeEntry) => ids.indexOf(idOf(home));
  const inReach = homes.filter(home => place(home) >= 0).sort((one, other) => place(one) - place(other));
  const outOfReach = homes.filter(home => place(home) < 0);
  const strange = found.filter(({ homeid }) => !stored.has(String(homeid)));
  return [
    ...inReach.map(home => storedRow(home, IN_REACH)),
    ...outOfReach.map(home => storedRow(home, OUT_OF_REACH)),
    ...strange.map(network => foundRow(network, known.get(String(network.homeid)))),
  ];
}
