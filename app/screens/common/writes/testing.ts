import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import type { Navigation, Screen } from '../../../core/screen/Screen';
import { mountScreen } from '../../../core/screen/testing';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulatedMesh } from '../../../platform/mesh/simulated';
import { type DeviceAnswer, faults } from '../../../platform/mesh/simulated/faults';
import { keyOf } from '../../../platform/mesh/simulated/records';
import { settingsOf } from '../../../platform/mesh/simulated/refusals';
import type { HOME } from '../../../platform/mesh/simulated/startingWorld';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { world } from '../../../platform/mesh/simulated/world';
import { joinFurnishedHome, said } from '../../testing';
import { navigation } from '../settings/testing';

type Edit<Opened> = (screen: Opened) => unknown;

/** A screen that writes to devices, and how a user works it. Its functions are called in the joined network. */
export type SavingScreen<Opened extends Screen<unknown>> = {
  Class: new (params: Opened['params'], navigation: Navigation) => Opened;
  params: (addressOf: typeof mesh.addressOf) => Opened['params'];
  /** Several, where they travel in one message: each is saved alone too, since another's change would betray a loss. */
  edit: Edit<Opened> | readonly Edit<Opened>[];
  save: (screen: Opened) => unknown;
  /** The furnished home, unless it is another of the `NETWORKS`. */
  network?: typeof HOME;
  /** Gives the devices what they hold at first. A value that is written over the very same one is no change. */
  prepare?: () => unknown;
  /** The beginnings of requests that no device answers and that can't be read back: their loss stays unnoticed. */
  unanswered?: readonly string[];
};

/** Long enough for the answers to what a screen asks when it opens, and for all tries of a few writes. */
const [OPENING_MS, WRITING_MS] = [2000, 60_000];

type Story = { isEdited: boolean; saves: boolean; isOutOfReach?: boolean };

// What is on the air

/** The last one begins when Save or Back is pressed. */
type Phase = 'opening' | 'editing' | 'closing';
type Message = { phase: Phase; text: string; isAnswered?: boolean; bytes?: number };
/** A message is lost the first time, or with all its repetitions in its phase; or only so many bytes of it arrive. */
type Loss = Message & { how: 'once' | 'always' | number };

const air = { phase: 'opening' as Phase, request: '', messages: [] as Message[], loss: undefined as Loss | undefined };

const nodeAt = (address: unknown) =>
  Array.isArray(address) ? world.nodeAt(address) : world.nodes.get(String(address ?? ''));

const { module } = simulatedMesh;
simulatedMesh.module = new Proxy(module, {
  get:
    (_, name: keyof typeof module) =>
    (...args: unknown[]) => {
      const [address, ...others] = args;
      air.request = `${name} ${JSON.stringify([nodeAt(address)?.stored.name ?? address, ...others])}`;
      return (module[name] as (...all: unknown[]) => unknown)(...args);
    },
});

const noted = (text: string) => air.messages.find(known => known.phase === air.phase && known.text === text);

/** Notes a message, and tells how it is lost, if it is. */
function lossOf(text: string, bytes?: number) {
  const { phase, messages, loss } = air;
  if (!noted(text)) messages.push({ phase, text, bytes });
  if (loss?.phase !== phase || loss.text !== text) return undefined;
  if (loss.how === 'once') air.loss = undefined;
  return loss.how;
}

type Answer = { deviceBean?: { btAddrStr: string }; [field: string]: unknown };

function arriving({ name, payload }: DeviceAnswer): DeviceAnswer | undefined {
  const { addr, mac, deviceBean, ...content } = payload as Answer;
  const sender = nodeAt(addr ?? mac ?? deviceBean?.btAddrStr)?.stored.name;
  const data = name === 'onVendorDataReceived' && (content.data as number[]);
  const request = noted(air.request);
  if (request) request.isAnswered = true;
  const how = lossOf(`${name} ${JSON.stringify(content)} from ${sender}`, data ? data.length : undefined);
  if (how === undefined) return { name, payload };
  if (!data || typeof how === 'string') return undefined;
  return { name, payload: { ...(payload as object), data: data.slice(0, how) } };
}

/** The ways to lose a message. */
function lossesOf(message: Message, { saves }: Story): Loss[] {
  const { phase, isAnswered, bytes = 0 } = message;
  // A screen begins with questions: without an answer it makes no difference whether they were heard
  if (phase === 'opening' && isAnswered) return [];
  const cuts = new Set([2, Math.ceil(bytes / 2), bytes - 1].filter(cut => cut > 0 && cut < bytes));
  const ways: Loss['how'][] = phase === 'closing' ? ['once'] : ['always', ...cuts];
  // What Back puts back can't arrive when it is never heard
  if (phase === 'closing' && saves) ways.push('always');
  return ways.map(how => ({ ...message, how }));
}

const described = ({ text, how, phase }: Loss) =>
  `${typeof how === 'number' ? `cut to ${how} bytes` : `lost ${how}`} while ${phase}: ${text.slice(0, 160)}`;

// What the devices hold

/** They only count: what was written, or how often a key was pressed. */
const COUNTERS = new Set(['version', 'sceneVersion', 'presses']);

const held = () =>
  new Map([...world.networks.values(), ...world.nodes.values()].map(record => [keyOf(record), settingsOf(record)]));
type Held = ReturnType<typeof held>;

/** An empty table or list says as much as none. */
function valuesIn(value: unknown, path: string): [path: string, value: string][] {
  const isWhole = typeof value !== 'object' || value === null || (Array.isArray(value) && typeof value[0] === 'number');
  if (isWhole) return [[path, JSON.stringify(value)]];
  return Object.entries(value).flatMap(([key, each]) => (COUNTERS.has(key) ? [] : valuesIn(each, `${path}.${key}`)));
}

/** A line for every value that differs. */
function differences(before: Held, after: Held) {
  return [...after].flatMap(([key, text]) => {
    if (before.get(key) === text) return [];
    const record = JSON.parse(text);
    const name = record.stored?.name ?? record.name ?? key;
    const [was, is] = [JSON.parse(before.get(key) ?? '{}'), record].map(each => new Map(valuesIn(each, name)));
    return [...new Set([...was.keys(), ...is.keys()])].flatMap(path =>
      was.get(path) === is.get(path) ? [] : `${path}: ${was.get(path)} → ${is.get(path)}`,
    );
  });
}

// What the user does

/** Opens the screen in a fresh world and works it, while one message is lost. */
async function play<Opened extends Screen<unknown>>(
  { Class, params, edit: edits, save, network, prepare }: SavingScreen<Opened>,
  { isEdited, saves, isOutOfReach }: Story,
  loss?: Loss,
) {
  localStorage.clear();
  jest.setSystemTime(new Date(2026, 2, 2, 10));
  const home = joinFurnishedHome(network);
  await jest.advanceTimersByTimeAsync(OPENING_MS);
  if (prepare) {
    prepare();
    await jest.advanceTimersByTimeAsync(OPENING_MS);
  }
  const before = held();
  Object.assign(faults, { arriving, isMessageLost: () => lossOf(air.request) !== undefined });
  Object.assign(air, { messages: [], loss });

  let screen: Opened | undefined;
  function close() {
    screen?.end();
    screen = undefined;
  }
  for (const way of ['goBack', 'goBackFrom', 'popToTop', 'replace'] as const) {
    navigation[way].mockReset().mockImplementation(() => void setTimeout(close));
  }

  async function open() {
    air.phase = 'opening';
    screen = mountScreen(Class, params(mesh.addressOf), navigation);
    await jest.advanceTimersByTimeAsync(OPENING_MS);
    air.phase = 'editing';
    if (isEdited) {
      for (const edit of [edits].flat()) edit(screen);
      await jest.advanceTimersByTimeAsync(OPENING_MS);
    }
  }

  /** Gives what the user sees of it, and what the devices hold then. */
  async function finish() {
    if (isOutOfReach) {
      ZiRuzUdi.exitNet();
      await jest.advanceTimersByTimeAsync(OPENING_MS);
    }
    const net = JSON.stringify(currentNet());
    said();
    air.phase = 'closing';
    if (screen && saves) save(screen);
    else close();
    await jest.advanceTimersByTimeAsync(WRITING_MS);
    const isHomeKept = JSON.stringify(currentNet()) === net;
    return { text: said(), isOpen: screen !== undefined, isHomeKept, held: held() };
  }

  await open();
  const first = await finish();
  const { messages } = air;
  return {
    ...{ before, first, messages },
    /** The user tries again, and nothing is lost any more. */
    async again() {
      air.loss = undefined;
      if (!screen) await open();
      return finish();
    },
    end() {
      close();
      home.end();
    },
  };
}

type Played = Awaited<ReturnType<typeof play>>;

const changesBy = ({ before, first }: Played) => differences(before, first.held);

const placeOf = (change: string) => change.slice(0, change.lastIndexOf(': '));

/** Judges an edit that was saved, by the run in which nothing was lost, and by what all edits together have changed. */
async function faultsOfSave(whole: Played, all: readonly string[], run: Played, loss?: Loss) {
  const edit = changesBy(whole);
  if (!loss) {
    const places = new Set(all.map(placeOf));
    return edit.some(change => places.has(placeOf(change))) ? [] : ['no device holds the edit, or not with the others'];
  }
  // What is unknown may not be editable
  if (loss.phase !== 'closing') return changesBy(run).filter(change => !edit.includes(change));

  const { text, isOpen, held: edited } = whole.first;
  const isDone = (end: typeof run.first) => end.isOpen === isOpen && (end.text === text || !(end.text || isOpen));
  const last = isDone(run.first) ? run.first : await run.again();
  const missing = differences(edited, last.held);
  if (!isDone(last)) missing.unshift(`the second Save fails too: ${last.text}`);
  return missing.length > 0 ? [`told: ${run.first.text}`, ...missing] : [];
}

/** Judges a Save of what only devices can keep, once the phone has left them. */
function faultsOutOfReach({ first: { text, isOpen, isHomeKept } }: Played) {
  if (text === I18n.t('toast4') && isOpen && isHomeKept) return [];
  return [`told: ${text}`, `screen ${isOpen ? 'open' : 'closed'}`, `home ${isHomeKept ? 'kept' : 'changed'}`];
}

/** Enough to see what is wrong. */
const [MOST_LIES, MOST_LINES] = [4, 8];

/**
 * Works the screen again and again, each time with another message lost, and tells where
 * - Save without an edit, or Back without Save, changes a device;
 * - Save changes more than the edit, when an answer to what the screen asked at first is missing;
 * - Save of several edits leaves out one that it stores alone;
 * - Save ends as if all were well, and a device doesn't hold the edit;
 * - Save says that it has failed, and a second one doesn't store all of the edit;
 * - Save out of the network's reach doesn't say so, or changes the home.
 */
export async function liesOf<Opened extends Screen<unknown>>(row: SavingScreen<Opened>) {
  const lies: string[] = [];

  async function tell(
    name: string,
    story: Story,
    played: SavingScreen<Opened>,
    isLost: (loss: Loss) => boolean,
    faultsOf: (run: Played, loss?: Loss) => string[] | Promise<string[]>,
  ) {
    async function playOnce(loss?: Loss) {
      if (lies.length === MOST_LIES) return [];
      const run = await play(played, story, loss);
      const found = await faultsOf(run, loss);
      run.end();
      const title = `${name}, ${loss ? described(loss) : 'nothing lost'}`;
      if (found.length > 0) lies.push([title, ...found.slice(0, MOST_LINES)].join('\n    '));
      return run.messages;
    }
    for (const message of await playOnce()) {
      const isNoticed = !row.unanswered?.some(beginning => message.text.startsWith(beginning));
      for (const loss of isNoticed ? lossesOf(message, story).filter(isLost) : []) await playOnce(loss);
    }
  }

  let all: string[] | undefined;
  function save(name: string, played: SavingScreen<Opened>, isLost = (_: Loss) => true) {
    let whole: Played | undefined;
    return tell(name, { isEdited: true, saves: true }, played, isLost, (run, loss) => {
      whole ??= run;
      all ??= changesBy(whole);
      return faultsOfSave(whole, all, run, loss);
    });
  }

  await tell('Save without an edit', { isEdited: false, saves: true }, row, () => true, changesBy);
  await tell('Back without Save', { isEdited: true, saves: false }, row, () => true, changesBy);
  await save('Save', row);
  const away = { isEdited: true, saves: true, isOutOfReach: true };
  await tell('Save out of reach', away, row, () => false, faultsOutOfReach);
  const edits = [row.edit].flat();
  for (const [place, edit] of edits.length > 1 ? edits.entries() : []) {
    await save(`Save of edit ${place + 1} alone`, { ...row, edit }, ({ phase }) => phase === 'closing');
  }
  return lies.join('\n');
}
