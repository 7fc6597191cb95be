import type { Node } from './node';
import type { ProductName } from './products';
import type { WorldRecords } from './records';
import { furnish, newNode, type Resident } from './starting/furnish';
import { home } from './starting/home';
import { neighbours } from './starting/neighbours';

export { newNode } from './starting/furnish';
export { GROUPS, HOME, ROOMS, SCENES } from './starting/home';

/** The plans of all networks that the world begins with. */
export const NETWORKS = { home, ...neighbours };

/** New devices around the phone, all ready to be added but one, which has to be touched. */
const newcomers: readonly [ProductName, Partial<Node>?][] = [
  ['dimmer'],
  ['colourLamp'],
  ['backlitPanel'],
  ['curtain'],
  ['motionSensor'],
  ['batterySensor'],
  ['gateway'],
  ['kelvinLamp', { found: 'close' }],
];

function furnishAll(): WorldRecords {
  const furnished = Object.values(NETWORKS).map(furnish);
  return {
    networks: furnished.flatMap(({ networks }) => networks),
    nodes: [
      ...furnished.flatMap(({ nodes }) => nodes),
      ...newcomers.map(([product, more], index) => newNode(101 + index, product, more)),
    ],
  };
}

let written: string | undefined;

/** What surrounds the phone before anything has been changed. Tests begin anew so often that it is only read again. */
export function startingWorld(): WorldRecords {
  written ??= JSON.stringify(furnishAll());
  return JSON.parse(written);
}

type LampHome = { id: string; password: string; name: string; rooms: readonly string[]; lamps: number };

/** A network of dimmers, spread evenly over its rooms (ids from 1). */
export function lampHome({ lamps, ...plan }: LampHome): WorldRecords {
  const lamp = (_: unknown, index: number): Resident => [
    'dimmer',
    `Lamp ${index + 1}`,
    1 + (index % plan.rooms.length),
  ];
  return furnish({ ...plan, first: 10_001, residents: Array.from({ length: lamps }, lamp) });
}
