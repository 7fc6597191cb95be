import { type Network, newNetwork } from '../network';
import { addressesOf, type Node, newUnits } from '../node';
import { CURTAIN, PANEL, type ProductName, productOf, products, SENSOR } from '../products';
import type { WorldRecords } from '../records';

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

/** Finds another device of the same network. */
export type Neighbour = (name: string) => Node;

/** Something that people have done to a device since it was added. */
export type Touch = (node: Node, neighbour: Neighbour, network: Network) => void;

/** Room 0 is the whole home alone; without a room a device is in no group at all. */
export type Resident = [product: ProductName, name: string, room?: number, ...touches: Touch[]];

export type Plan = Pick<Network, 'id' | 'password' | 'name'> & {
  /** The number of its first device. Networks lie a hundred apart. */
  first: number;
  theme?: number;
  /** Their ids count from 1. */
  rooms?: readonly string[];
  /** Names by id. */
  groups?: Record<number, string>;
  scenes?: Record<number, string>;
  residents: readonly Resident[];
};

/** Curtains and sensors take the ids that mirror a room for their kind. */
const CURTAIN_ROOMS = 32;
const SENSOR_ROOMS = 64;
const PRIVATE = 0;

const groupsFrom = (wholeHome: number, room?: number) =>
  room === undefined ? [] : [...new Set([wholeHome, wholeHome + room])];

/** Adds a named device to a network, as the app would have. */
function settle(network: Network, node: Node, name: string, room?: number) {
  const { appearance, battery, companyId } = productOf(node);
  const groups = groupsFrom({ [CURTAIN]: CURTAIN_ROOMS, [SENSOR]: SENSOR_ROOMS }[appearance] ?? 0, room);
  const isSwitchSensor = node.product === 'switchSensor';
  node.network = network.id;
  node.stored.name = name;
  if (battery || isSwitchSensor) {
    network.batteryDevices[node.address] = { name, group: groups.at(-1) ?? 0, pid: node.productId, cid: companyId };
  }
  if (battery) return node;
  // The units of a sensor that is a switch too are its loads, and the blades of a curtain don't move with the room
  const unitGroups = isSwitchSensor ? groupsFrom(0, room) : groups;
  for (const unit of appearance === CURTAIN ? node.units.slice(0, 1) : node.units) unit.groups = [...unitGroups];
  if (appearance === PANEL || isSwitchSensor) node.stored.swGroups = unitGroups;
  return node;
}

/** The network of a plan, with its devices. */
export function furnish({
  id,
  password,
  name,
  first,
  theme,
  rooms = [],
  groups,
  scenes,
  residents,
}: Plan): WorldRecords {
  const names = [...rooms.map((room, index) => [index + 1, room] as const), ...Object.entries(groups ?? {})];
  const network = newNetwork(id, password, name, {
    groupNames: Object.fromEntries(names.map(([group, name]) => [group, { name, version: 1 }])),
    sceneNames: { ...scenes },
    ...(theme === undefined ? {} : { theme, meshType: PRIVATE }),
  });
  const nodes = residents.map(([product, name, room], index) =>
    settle(network, newNode(first + index, product), name, room),
  );
  const neighbour: Neighbour = name => {
    const node = nodes.find(({ stored }) => stored.name === name);
    if (!node) throw new Error(`No device of ${network.name} is called ${name}`);
    return node;
  };
  for (const [index, [, , , ...touches]] of residents.entries()) {
    for (const touch of touches) touch(nodes[index], neighbour, network);
  }
  return { networks: [network], nodes };
}
