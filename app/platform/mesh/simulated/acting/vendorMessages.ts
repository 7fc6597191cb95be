/*
 * Delivers vendor messages to the simulated devices and lets the handlers of their product act on
 * them. The sending calls find the devices, by address or by group, and deliver looks up a handler
 * by opcode and first byte. The handler gets the node, the bytes and functions to reply, to
 * command a unit or to turn the device into another product; afterwards the node is saved.
 */
import type { MeshModule } from '../../contract';
import { word } from '../bytes';
import { type Node, newUnits } from '../node';
import { phone } from '../phone';
import { type ProductName, productOf, products } from '../products';
import { answer, devicesAt, unitsIn } from '../radio';
import { BRAND } from '../vendor/message';
import { world } from '../world';
import { command } from './control';
import { toBytes } from './settings';

/** The only opcode on which the members of a group answer. */
const ANSWERED_BY_GROUPS = 0x800e;

const productNames = Object.keys(products) as ProductName[];

function handlerOf(node: Node, opcode: number, first: number) {
  for (const kind of productOf(node).vendor) {
    const entry = kind[opcode];
    // An opcode leads either to one handler or to a table by first data byte. The first kind that
    // yields a handler wins; a table yields none when the message has no data.
    const handler = typeof entry === 'function' ? entry : entry?.[first];
    if (handler) return handler;
  }
}

/** The device answers as the other product from now on, if that one is known here. */
function convert(node: Node, productId: number) {
  const { companyId } = productOf(node);
  const isWanted = (name: ProductName) =>
    products[name].productId === productId && products[name].companyId === companyId;
  node.productId = productId;
  // An unknown id keeps the present product, though the new id is already stored.
  node.product = productNames.find(isWanted) ?? node.product;
  const { units } = node;
  // Units keep their state by place: going from two units to three keeps both and adds a fresh
  // third, and surplus ones are dropped.
  node.units = newUnits(productOf(node)).map((unit, index) => units[index] ?? unit);
  phone.outdated.add(node);
}

function deliver(node: Node, opcode: number, bytes: readonly number[], toGroup = false) {
  const isAnswered = !toGroup || opcode === ANSWERED_BY_GROUPS;
  const handle = handlerOf(node, opcode, bytes[0]);
  handle?.({
    node,
    bytes,
    // Without an opcode of its own a reply takes that of the request; 0x800e leaves as -32754. In
    // a group the handler still runs, but its reply may be dropped.
    reply(data, replyOpcode = opcode) {
      // Opcodes arrive as signed numbers
      const reply = { opcode: (replyOpcode << 16) >> 16, data: toBytes(data), status: 0 };
      if (isAnswered) answer(node, 'onVendorDataReceived', reply);
    },
    command(index, order) {
      const unit = node.units[index];
      if (unit) command([{ node, unit, index }], order);
    },
    convert: productId => convert(node, productId),
  });
  // Saving comes last so that it includes what the handler changed at once.
  world.save(node);
}

/** Vendor opcodes begin at 0x8000 and are counted from there. */
const opcodeOf = (op: number) => word(0x8000 + op);

export const vendorMessages = {
  vendorSend(address, _unit, op, data) {
    for (const node of devicesAt(address)) deliver(node, opcodeOf(op), toBytes(data));
  },
  vendorSendGroup(group, op, data) {
    // A device with several units in the group gets the message only once.
    const members = new Set(unitsIn(group).map(({ node }) => node));
    for (const node of members) deliver(node, opcodeOf(op), toBytes(data), true);
  },
  getUmbrixSwConfig(address) {
    // BRAND goes in as a full opcode, so it doesn't pass through opcodeOf.
    for (const node of devicesAt(address)) deliver(node, BRAND, [1]);
  },
  useSyncCmd() {},

  // Light modes: nothing of them is read back
  lightModeControl() {},
  lightModeControlGroup() {},
  lightModeStatusGet() {},
  lightModeConfigSet() {},
  lightModeConfigMixSet() {},
} satisfies Partial<MeshModule>;
