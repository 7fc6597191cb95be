import { BleUtil } from '../../../core/ble/BleUtil';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';

/** What a beacon calls itself, in hexadecimal digits. */
export type Identity = { uuid: string; major: string; minor: string };

export const NO_IDENTITY: Identity = { uuid: '', major: '', minor: '' };

/** In the order of the frame: where each stands, how many bytes it has, and what is said of a bad one. */
export const FIELDS = [
  { field: 'uuid', at: 9, size: 16, missing: 'please_input_uuid', wrong: 'please_enter_the_correct_uuid' },
  { field: 'major', at: 25, size: 2, missing: 'please_input_major', wrong: 'please_enter_the_correct_major' },
  { field: 'minor', at: 27, size: 2, missing: 'please_input_minor', wrong: 'please_enter_the_correct_minor' },
] as const;

type Field = (typeof FIELDS)[number];

/** Discoverable, and Low Energy only. */
const FLAGS = [2, 1, 6];
/** The length and type of a manufacturer's data, the company that iBeacons name, their type and their length. */
const IBEACON = [26, 255, 76, 0, 2, 21];
/** How strongly the beacon is heard a metre away: -59 dBm. */
const MEASURED_POWER = 197;
const FRAME_LENGTH = 30;

function bytesOf(identity: Identity, { field, size }: Field) {
  const bytes = BleUtil.str2Bytes(identity[field].padStart(2 * size, '0'));
  return bytes?.length === size ? bytes : undefined;
}

/** The first field that no frame can carry. */
export const wrongField = (identity: Identity) => FIELDS.find(field => !bytesOf(identity, field));

/** The iBeacon frame of an identity that has no wrong field. */
export const frameOf = (identity: Identity) => [
  ...FLAGS,
  ...IBEACON,
  ...FIELDS.flatMap(field => bytesOf(identity, field) ?? []),
  MEASURED_POWER,
];

/** Nothing when it is some other frame. */
export function readFrame(frame: Bytes): Identity | undefined {
  if (frame.length !== FRAME_LENGTH) return undefined;
  const [uuid, major, minor] = FIELDS.map(({ at, size }) =>
    BleUtil.byte2HexStr(frame.slice(at, at + size)).toUpperCase(),
  );
  return { uuid, major, minor };
}

const DEFAULT_UUID = 'CD2999397A644E09BE477749BC5A56BA';

/** The first byte of a major, by the maker's half of an address. */
const makers: Record<string, string | undefined> = { '3A915E': '01', '6E27B4': '00' };

/** An identity that no other device has, made of its address. That of an unknown maker lacks its major. */
export function defaultIdentity(btAddr: AddressText): Identity {
  const digits = BleUtil.btAddr2Str(btAddr).toUpperCase();
  const maker = makers[digits.slice(0, 6)];
  return { uuid: DEFAULT_UUID, major: maker ? maker + digits.slice(6, 8) : '', minor: digits.slice(8) };
}
