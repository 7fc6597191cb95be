/*
 * Reads the saved records of the simulated mesh back from the store and checks their shape first.
 * The list under INDEX_KEY names the keys, readRecords fetches the text behind each, and every
 * text has to parse as a node or a network. The objects are loose, so fields that aren't listed
 * here pass the check and are kept.
 */
import * as v from 'valibot';
import { addressText, anyRecord, json, readAs } from '../../shapes';
import { store } from '../../store';
import { products } from './products';
import { INDEX_KEY, type WorldRecord } from './records';

// The simulated mesh wrote these itself, so nothing is converted. Settings are as a device was told them.

const numbers = v.array(v.number());
const table = <Value extends v.GenericSchema>(value: Value) => v.pipe(anyRecord, v.record(v.string(), value));

const light = v.looseObject({
  on: v.boolean(),
  ...v.entriesFromList(['functionId', 'level', 'temperature', 'deltaUv', 'hue', 'saturation'], v.number()),
});

const unit = v.looseObject({
  groups: numbers,
  light,
  assumed: v.optional(light),
  scenes: table(v.looseObject({ light })),
  settings: anyRecord,
});

/**
 * The product has to be an own key of the product table, so an inherited name such as "toString"
 * doesn't pass.
 */
const node = v.looseObject({
  address: addressText,
  vAddr: numbers,
  product: v.pipe(
    v.string(),
    v.check(name => Object.hasOwn(products, name)),
  ),
  productId: v.number(),
  version: v.tuple([v.number(), v.number()]),
  supportStorage: v.boolean(),
  network: v.optional(v.string()),
  stored: anyRecord,
  settings: table(numbers),
  units: v.array(unit),
});

const network = v.looseObject({
  ...v.entriesFromList(['id', 'password', 'name'], v.string()),
  ...v.entriesFromList(['theme', 'meshType'], v.number()),
  groupNames: table(v.looseObject({ name: v.string() })),
  sceneNames: table(v.string()),
  batteryDevices: table(anyRecord),
  schedules: v.array(v.nullable(anyRecord)),
});

const record = json(v.union([node, network]));
const index = json(v.array(v.string()));

/**
 * Without a stored list the default "[]" is read, which means no changes rather than damage.
 */
export const readKeys = () => readAs(index, store.getItem(INDEX_KEY) ?? '[]', 'simulated mesh: the list of records');

/** What has changed since the starting world; nothing when some of it is damaged. */
export function readRecords(): WorldRecord[] | undefined {
  // A listed key without a text is skipped. Only a list that can't be read ends the reading here.
  const texts = readKeys()?.flatMap(key => store.getItem(key) ?? []);
  // The texts are checked as one array, so a single damaged record discards them all.
  return texts && (readAs(v.array(record), texts, 'simulated mesh: a record') as WorldRecord[] | undefined);
}
