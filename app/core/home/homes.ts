import { SyncStorage } from '../SyncStorage';
import type { DeviceEntry, HomeDocument, HomeEntry, NetEntry } from './homeTypes';

/**
 * The home document: every home of the user with its network, rooms, groups, scenes, quick controls and units, one
 * JSON text under the key `data`. The parsed copy of the last text is kept, so that reading costs nothing. Readers
 * must not change what they get, and nobody keeps it across a wait: changes go through `editHomes` and `editNet`.
 */
let parsedText: string | undefined;
let parsed: HomeDocument = { data: [] };

function readDocument(): HomeDocument {
  const text = SyncStorage.getText('data');
  if (text === parsedText) return parsed;
  parsedText = text;
  parsed = { data: [] };
  if (!text) return parsed;
  try {
    const document = JSON.parse(text) as HomeDocument;
    if (!Array.isArray(document?.data)) throw new Error('no list of homes');
    parsed = document;
  } catch (error) {
    // Kept aside, so that the next home that is stored doesn't overwrite what may still be saved by hand.
    SyncStorage.putValue(`data.broken.${Date.now()}`, text);
    SyncStorage.putValue('data', '0');
    parsedText = '';
    console.warn('homes: the stored homes could not be read and were set aside', error);
  }
  return parsed;
}

export function readHomes(): readonly HomeEntry[] {
  return readDocument().data;
}

/** Changes the homes in one synchronous step and writes the whole text back. */
export function editHomes<Result>(change: (homes: HomeEntry[]) => Result): Result {
  const document = readDocument();
  try {
    const result = change(document.data);
    const text = JSON.stringify(document);
    if (text !== parsedText) SyncStorage.putValue('data', text);
    parsedText = text;
    return result;
  } catch (error) {
    parsedText = undefined;
    throw error;
  }
}

/** The demo home is no mesh: commands only change its entry. */
export const isDemoHome = (home: HomeEntry) => String(home.netData?.[0]?.netId) === '1';

/** The first home whose network is in use. */
function findCurrent(homes: readonly HomeEntry[]): HomeEntry | undefined {
  const using = SyncStorage.getText('using');
  return using ? homes.find(home => String(home.netData?.[0]?.netId) === using) : undefined;
}

export const currentHome = (): HomeEntry | undefined => findCurrent(readHomes());

export const homeOf = (netId: string) => readHomes().find(home => String(home.netData[0].netId) === netId);

export const currentNet = (): NetEntry | undefined => currentHome()?.netData[0];

/** Changes the current home's network; does nothing, and returns nothing, when there is no current home. */
export function editNet<Result>(change: (net: NetEntry, home: HomeEntry) => Result): Result | undefined {
  if (!currentHome()) return undefined;
  return editHomes(homes => {
    const home = findCurrent(homes);
    return home && change(home.netData[0], home);
  });
}

/** The units of a network by address, so that a list of rows needs one walk and not one for each row. */
export function devicesByAddress(net: NetEntry): Map<string, DeviceEntry[]> {
  const byAddress = new Map<string, DeviceEntry[]>();
  for (const device of net.devices) {
    const units = byAddress.get(device.btAddr);
    if (units) units.push(device);
    else byAddress.set(device.btAddr, [device]);
  }
  return byAddress;
}
