import * as v from 'valibot';
import { json, readAs } from '../../platform/shapes';
import { Cell } from '../Cell';
import { SyncStorage } from '../SyncStorage';
import { tellOfStore } from '../storeNotices';
import { homeShape } from './homeShapes';
import type { DeviceEntry, HomeDocument, HomeEntry, NetEntry } from './homeTypes';
import { isDemoNet, noteGoneIds } from './ids';

/**
 * The home document: every home of the user with its network, rooms, groups, scenes, quick controls and units, one
 * JSON text under the key `data`. The parsed copy of the last text is kept, so that reading costs nothing. Readers
 * must not change what they get, and nobody keeps it across a wait: changes go through `editHomes` and `editNet`.
 */
let parsedText: string | undefined;
let parsed: HomeDocument = { data: [] };

/** What `devicesByAddress` has found out since the last change. */
let addressTables = new WeakMap<NetEntry, DevicesByAddress>();

const documentShape = json(v.looseObject({ data: v.array(v.unknown()) }));

/** The homes of a stored text, completed, and the text of what can't be one. */
function parseDocument(text: string): { document: HomeDocument; unreadable?: string } {
  const stored = readAs(documentShape, text, 'homes: the stored text');
  if (!stored) return { document: { data: [] }, unreadable: text };
  const homes = stored.data.map(entry => readAs(homeShape, entry, 'homes: a stored home'));
  const others = stored.data.filter((_, place) => !homes[place]);
  return {
    document: { ...stored, data: homes.filter(home => home !== undefined) },
    unreadable: others.length > 0 ? JSON.stringify({ data: others }) : undefined,
  };
}

/** What may still be saved by hand isn't overwritten. Where the store has no room for a copy, the document carries it. */
function setAside(unreadable: string) {
  const key = `data.broken.${Date.now()}` as const;
  if (!SyncStorage.putValue(key, unreadable)) Object.assign(parsed, { [key]: unreadable });
  parsedText = JSON.stringify(parsed);
  SyncStorage.putValue('data', parsedText);
  tellOfStore('homes_set_aside');
}

function readDocument(): HomeDocument {
  const text = SyncStorage.getText('data');
  if (text === parsedText) {
    // The store's own text is known again at once; a copy of it is compared letter by letter at each reading.
    parsedText = text;
    return parsed;
  }
  const { document, unreadable } = parseDocument(text || '{"data":[]}');
  parsedText = text;
  parsed = document;
  if (unreadable) setAside(unreadable);
  return parsed;
}

export function readHomes(): readonly HomeEntry[] {
  return readDocument().data;
}

/** Counts the edits, for who keeps something that follows from the document. */
export const homeEdits = new Cell(0);

/** Changes the homes in one synchronous step and writes the whole text back. */
export function editHomes<Result>(change: (homes: HomeEntry[]) => Result): Result {
  const result = edit(change);
  homeEdits.set(homeEdits.value + 1);
  return result;
}

function edit<Result>(change: (homes: HomeEntry[]) => Result): Result {
  const document = readDocument();
  addressTables = new WeakMap();
  try {
    const result = change(document.data);
    const text = JSON.stringify(document);
    if (text !== parsedText) SyncStorage.putValue('data', text);
    parsedText = text;
    return result;
  } catch (error) {
    parsedText = undefined;
    throw error;
  } finally {
    addressTables = new WeakMap();
  }
}

/** The demo home is no mesh: commands only change its entry. */
export const isDemoHome = (home: HomeEntry) => isDemoNet(home.netData[0]);

/** The first home whose network is in use. */
function findCurrent(homes: readonly HomeEntry[]): HomeEntry | undefined {
  const using = SyncStorage.getText('using');
  return using ? homes.find(home => String(home.netData[0].netId) === using) : undefined;
}

export const currentHome = (): HomeEntry | undefined => findCurrent(readHomes());

export const homeOf = (netId: string) => readHomes().find(home => String(home.netData[0].netId) === netId);

export const currentNet = (): NetEntry | undefined => currentHome()?.netData[0];

/** Changes the current home's network; does nothing, and returns nothing, when there is no current home. */
export function editNet<Result>(change: (net: NetEntry, home: HomeEntry) => Result): Result | undefined {
  if (!currentHome()) return undefined;
  return editHomes(homes => {
    const home = findCurrent(homes);
    const net = home?.netData[0];
    return net && noteGoneIds(net, () => change(net, home));
  });
}

type DevicesByAddress = ReadonlyMap<string, readonly DeviceEntry[]>;

/**
 * The units of a network by address, so that no row needs a walk of its own. Within an edit it shows the network as it
 * was when that edit first asked.
 */
export function devicesByAddress(net: NetEntry): DevicesByAddress {
  const known = addressTables.get(net);
  if (known) return known;
  const byAddress = new Map<string, DeviceEntry[]>();
  for (const device of net.devices) {
    const units = byAddress.get(device.btAddr);
    if (units) units.push(device);
    else byAddress.set(device.btAddr, [device]);
  }
  addressTables.set(net, byAddress);
  return byAddress;
}
