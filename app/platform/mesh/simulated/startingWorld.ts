import { type Network, newNetwork } from './network';
import { addressesOf, type Node, newUnits } from './node';
import { CURTAIN, PANEL, type ProductName, productOf, products, SENSOR } from './products';
import type { WorldRecords } from './records';

export const HOME = { id: '11121314', password: '1234', name: 'Home' };
/** Two old lamps, which keep no names. */
const WORKSHOP = { id: '15161718', password: '1234', name: 'Workshop' };
const CLASSROOM = { id: '1203', password: '1234', name: 'Grade 12 class 3' };

/** Devices are numbered, and their addresses follow from the number. */
export const newNode = (number: number, product: ProductName, more: Partial<Node> = {}): Node => ({
  ...addressesOf(number),
  product,
  productId: products[product].productId,
  version: [1, 8],
  profileVersion: 26,
  supportStorage: true,
  stored: {},
  settings: {},
  clockOffset: 0,
  units: newUnits(products[product]),
  ...more,
});

/** The groups of a device in a light room: curtains and sensors take the ids that mirror the room for their kind. */
function roomGroups(product: ProductName, room: number) {
  const all = { [CURTAIN]: 32, [SENSOR]: 64 }[products[product].appearance] ?? 0;
  return [all, all + room];
}

/** Adds a named device to a network. */
function settle(network: Network, node: Node, name: string, groups: number[] = []) {
  const { appearance, battery, companyId } = productOf(node);
  node.network = network.id;
  node.stored.name = name;
  if (battery) {
    network.batteryDevices[node.address] = { name, group: groups.at(-1) ?? 0, pid: node.productId, cid: companyId };
    return node;
  }
  for (const unit of node.units) unit.groups = [...groups];
  if (appearance === PANEL) node.stored.swGroups = groups;
  return node;
}

const roomNames = (names: readonly string[]) =>
  Object.fromEntries(names.map((name, index) => [index + 1, { name, version: 1 }]));

type Resident = [product: ProductName, name: string, room?: number, more?: Partial<Node>];

const residents: readonly Resident[] = [
  ['kelvinColourLamp', 'Ceiling lamp', 1],
  ['colourLamp', 'Floor lamp', 1],
  ['colourLamp', 'Shelf lamp', 1, { profileVersion: 4 }],
  ['loopLamp', 'Colour strip', 1],
  ['whiteDriver', 'Spotlights', 1],
  ['kelvinLamp', 'Bedroom lamp', 2],
  ['twoTemperatureLamp', 'Bedside lamp', 2],
  ['dimmer', 'Wardrobe lamp', 2],
  ['currentDriver', 'Worktop light', 3],
  ['sensorLamp', 'Pantry lamp', 3],
  ['sensorLamp', 'Cooker lamp', 3],
  ['stepDeskLamp', 'Desk lamp', 4],
  ['sensorDeskLamp', 'Reading lamp', 4],

  ['backlitPanel', 'Living room panel', 1],
  ['eightKeyPanel', 'Kitchen panel', 3],
  ['twoColourPanel', 'Office panel', 4],
  ['colourPanel', 'Colour panel', 1],
  ['vibrationPanel', 'Bedroom panel', 2],
  ['oldPanel', 'Old panel', 3, { profileVersion: 2 }],
  ['sixKeyRemote', 'Remote', 1],
  ['elevenKeyRemote', 'Large remote', 1],
  ['fourKeyRemote', 'Bedside remote', 2],
  ['fourKeyController', 'Controller', 4],

  ['batterySensor', 'Door sensor', 1],
  ['motionSensor', 'Motion sensor', 3],
  ['switchSensor', 'Switch sensor', 2],
  ['climateSensor', 'Climate sensor', 1],
  ['radarSensor', 'Radar sensor', 4],
  ['presenceSensor', 'Presence sensor', 2],

  ['curtain', 'Curtain', 1],
  ['angleCurtain', 'Blind', 4],
  ['rollerCurtain', 'Roller blind', 2],

  ['gateway', 'Gateway'],
  ['wifiGateway', 'Wi Fi gateway'],
  ['platformGateway', 'Platform gateway'],

  ['mixedLamp', 'Piano lamp', 1],
  ['rgbLamp', 'Party light', 1],
  ['sunLamp', 'Sun lamp', 2],
  ['presetLamp', 'Mirror lamp', 2],
  ['fineKelvinLamp', 'Dining lamp', 3],
  ['duvDeskLamp', 'Drawing lamp', 4],
  ['skyLight', 'Sky light', 4],
];

const lampPlaces = [
  ...[1, 2, 3].map(number => `Blackboard${number}`),
  ...[1, 2, 3, 4, 5, 6, 7, 8, 9].map(number => `Classroom${number}`),
];

/** New devices around the phone, all ready to be added but the last one, which has to be touched. */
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

/** What surrounds the phone before anything has been changed. */
export function startingWorld(): WorldRecords {
  const home = newNetwork(HOME.id, HOME.password, HOME.name);
  home.groupNames = roomNames(['Living room', 'Bedroom', 'Kitchen', 'Office']);
  const workshop = newNetwork(WORKSHOP.id, WORKSHOP.password, WORKSHOP.name);
  const classroom = newNetwork(CLASSROOM.id, CLASSROOM.password, CLASSROOM.name);

  return {
    networks: [home, workshop, classroom],
    nodes: [
      ...residents.map(([product, name, room, more], index) =>
        settle(home, newNode(1 + index, product, more), name, room ? roomGroups(product, room) : []),
      ),
      ...newcomers.map(([product, more], index) => newNode(101 + index, product, more)),
      ...['Left lamp', 'Right lamp'].map((name, index) =>
        settle(workshop, newNode(201 + index, 'dimmer', { supportStorage: false }), name, [0]),
      ),
      // The place of a lamp in the classroom is its group
      ...lampPlaces.map((name, place) => settle(classroom, newNode(301 + place, 'dimmer'), name, [place])),
      settle(classroom, newNode(313, 'backlitPanel'), 'Wall switch'),
    ],
  };
}

type LampHome = { id: string; password: string; name: string; rooms: readonly string[]; lamps: number };

/** A network of dimmers, spread evenly over its rooms (ids from 1). */
export function lampHome({ id, password, name, rooms, lamps }: LampHome): WorldRecords {
  const network = newNetwork(id, password, name);
  network.groupNames = roomNames(rooms);
  const nodes = Array.from({ length: lamps }, (_, index) =>
    settle(network, newNode(10_001 + index, 'dimmer'), `Lamp ${index + 1}`, [0, 1 + (index % rooms.length)]),
  );
  return { networks: [network], nodes };
}
