import { saveSharedScene } from '../../cloud/sharedScenes';
import { isSharedHome } from '../../core/cloudUse';
import { isDemo, isJaFyrdal } from '../../core/constant/modes';
import { currentNet, editNet } from '../../core/home/homes';
import type { NetEntry, SceneItem } from '../../core/home/homeTypes';
import { isOffline } from '../../core/home/reach';
import { unitKey } from '../../core/home/unitKey';
import { byKey } from '../../core/indexed';
import type { SceneHead } from '../../core/screen/routeTypes';
import { confirm, confirmAll, meshWrite, type Write } from '../../devices/confirmed';
import { FyrdalUtil, LAST_WHITE_MODE } from '../../devices/lamps/FyrdalUtil';
import { FreshUIUtil } from '../../devices/sync/FreshUIUtil';
import { StorageUtil } from '../../devices/sync/StorageUtil';
import { MeshUtil } from '../../mesh/MeshUtil';
import type { LiveRow } from '../common/live/liveRows';
import { changeScenes } from '../common/scenes/sceneCloud';
import { sceneStoredWrite } from '../common/scenes/sceneStoredWrite';
import { sceneIn } from '../common/scenes/scenes';
import { distinct, targetKey } from '../common/targets/targets';
import { nameScene } from '../common/writes/networkNames';
import type { Watched } from '../common/writes/waitFor';
import { itemOf, membersOf, sceneUnits, timesOf, withBlades } from './sceneItems';

/** The more units answer at once, the longer the last may take: a second for every ten, and at least three. */
const patienceFor = (units: number) => 1000 * Math.max(3, Math.floor(units / 10));

const isOnline = (row: LiveRow) => !isOffline(row);

/** Has a unit or the units of a group keep what they show now. */
function sendStore(row: LiveRow, sceneId: number) {
  const { transitionTime, delayTime, fyrdalSceneMode: mode } = timesOf(row);
  const scene = [sceneId, transitionTime, delayTime] as const;
  const startsProgram = mode > LAST_WHITE_MODE && !isJaFyrdal();
  if (row.isGroup && startsProgram) FyrdalUtil.sceneAddModeFyrdal(true, '', 0, row.controlId, mode, ...scene);
  else if (row.isGroup) MeshUtil.addSceneGroup(row.controlId, ...scene);
  else if (startsProgram) FyrdalUtil.sceneAddModeFyrdal(false, row.controlId, row.index, 0, mode, ...scene);
  else MeshUtil.addScene(row.controlId, row.index, ...scene);
}

function storeWrite(unit: LiveRow, sceneId: number): Write {
  const send = () => sendStore(unit, sceneId);
  return sceneStoredWrite(String(unit.controlId), unit.index, send);
}

/** The units that a row stands for, with its times. */
const unitsOf = (row: LiveRow, units: readonly LiveRow[]): LiveRow[] =>
  row.isGroup ? membersOf(units, row.controlId).map(unit => ({ ...unit, ...timesOf(row) })) : withBlades(row);

/** What a row is recorded as. A shared home keeps a group as it is, any other home its units. */
const partsOf = (row: LiveRow, units: readonly LiveRow[]) =>
  row.isGroup && isSharedHome() ? [row] : unitsOf(row, units);

/** The members as they are now. One that wasn't stored keeps the old scene, and so its old item. */
function itemsOf(net: NetEntry, rows: readonly LiveRow[], before: readonly SceneItem[], stored: readonly LiveRow[]) {
  const units = sceneUnits(net);
  const old = byKey(before, targetKey);
  const isStored = new Set(stored.map(unitKey));
  return distinct(rows.flatMap(row => partsOf(row, units))).flatMap(part => {
    const key = unitKey(part);
    return isOnline(part) && isStored.has(key) ? itemOf(part) : (old.get(key) ?? []);
  });
}

function writeEntry(head: SceneHead, item: SceneItem[]) {
  editNet(net => {
    const entry = sceneIn(net, head.sceneId);
    if (entry) Object.assign(entry, head, { item });
    else net.scene.push({ ...head, sort: net.scene.length, item });
  });
}

/** The units whose confirmations the storing of these rows waits for. */
export function unitsToStore(rows: readonly LiveRow[]) {
  const net = currentNet();
  const units = net ? sceneUnits(net) : [];
  return distinct(rows.flatMap(row => unitsOf(row, units))).filter(isOnline);
}

/** Has units do what they are to store, and hands back those that may do something else. */
type Settle = (units: readonly LiveRow[]) => Promise<readonly LiveRow[]>;

/**
 * Has the members keep what they show as a scene, and records it in the home. `rowsNow` tells the members with their
 * present light. `failed` are the rows that didn't confirm it, or are offline; `isKnown` is false, and the user is told
 * why, when the network or the cloud hasn't taken the scene.
 */
export async function storeScene(head: SceneHead, rowsNow: () => readonly LiveRow[], settle: Settle, watched: Watched) {
  const { sceneId, name } = head;
  const rows = rowsNow();
  const start = currentNet();
  const units = unitsToStore(rows);
  const unsure = new Set((await settle(units)).map(unitKey));
  const net = currentNet();
  if (!net || net.netId !== start?.netId) return { failed: rows, isKnown: true };
  const all = sceneUnits(net);
  const before = sceneIn(net, sceneId)?.item ?? [];
  writeEntry(head, before);
  const naming = nameScene(sceneId, name);

  // Groups don't answer: after their message each of their units is asked as well. It would also reach a lamp that has
  // had no power until now, or does something else.
  const stored = rows.filter(row => row.isGroup && isOnline(row));
  const ready = new Set(units.map(unitKey).filter(key => !unsure.has(key)));
  const isReady = (unit: LiveRow) => !isOnline(unit) || ready.has(unitKey(unit));
  for (const group of stored) if (unitsOf(group, all).every(isReady)) sendStore(group, sceneId);

  const record = () => {
    const net = currentNet();
    if (!net || net.netId !== start.netId) return undefined;
    const item = itemsOf(net, rowsNow(), before, stored);
    writeEntry(head, item);
    return item;
  };
  const silent = await confirmAll(units, unit => storeWrite(unit, sceneId), {
    ...watched,
    together: true,
    patience: patienceFor(units.length),
    onConfirmed: unit => stored.push(unit),
    // A silent lamp takes a while, and the app may be closed meanwhile.
    onSilence: record,
  });
  // What a lamp was told last may not have been reported yet.
  if (!isDemo()) await confirm(meshWrite(FreshUIUtil.getAllDevicesStatus, 'allDevicesStatus'), { tries: 1 });
  const isNamed = await naming;

  const item = record();
  if (!item) return { failed: rows, isKnown: true };
  StorageUtil.setSceneVersion(...new Set(stored.flatMap(row => (row.isGroup ? [] : String(row.controlId)))));
  const isShared = await changeScenes(saveSharedScene({ sceneId, item }));
  const missed = new Set(silent.map(unitKey));
  const failed = rows.filter(row => !isOnline(row) || unitsOf(row, all).some(unit => missed.has(unitKey(unit))));
  return { failed, isKnown: isNamed && isShared };
}
