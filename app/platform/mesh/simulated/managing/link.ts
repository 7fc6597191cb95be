import { crc32 } from '../../../crc32';
import type { Bytes, MeshModule } from '../../contract';
import { toBytes } from '../acting/settings';
import { addressText, readI32, readU16 } from '../bytes';
import type { Node } from '../node';
import { phone } from '../phone';
import { PANEL, productOf } from '../products';
import { hears, isBattery } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { add } from './adding';
import { finding } from './finding';

/** Passes packets on to other devices. */
const RELAY = '88121427-11E2-52A2-4615-FF00DEC16903';

/** Takes firmware and compares its check value. */
const CHECKED = {
  command: 'A3DD50BF-F7A7-4E99-838E-570A086C661B',
  data: 'A2E86C7A-D961-4091-B74F-2409E72EFE26',
};
/** Takes firmware in blocks, and asks for each one. */
const BLOCKWISE = {
  command: '00006487-3C17-D293-8E48-14FE2E4DA212',
  data: '00006387-3C17-D293-8E48-14FE2E4DA212',
};

/** Bytes that one write may carry. */
const MTU = 180;
const BLOCK = 2000;
/** The first bytes of an image come with the command that announces it. */
const HEADER = 12;

const ACCEPTED = 0;
const WRONG_IMAGE = 8;

let image: number[] = [];
let size = 0;

let giveUp = () => {};

/** An image doesn't tell its version, so it counts as the next one. */
function install(node: Node) {
  const [major, minor] = node.version;
  node.version = [major, minor + 1];
  world.save(node);
}

function checkedCommand(node: Node, [command, ...data]: Bytes) {
  if (command === 1) image = [];
  if (command === 2) size = readI32(data, 0);
  if (command === 3) {
    if (image.length !== size || crc32(image) !== readI32(data, 0)) return [WRONG_IMAGE];
    install(node);
  }
  return [ACCEPTED];
}

function blockwiseCommand(node: Node, [command, ...data]: Bytes) {
  if (command === 1) {
    image = data.slice(0, HEADER);
    return [16, 1, 1];
  }
  if (command !== 3) return undefined;
  install(node);
  return [16, 3, 1];
}

/** Sequence, two fixed bytes, the device that it is for, an opcode and what belongs to it. */
function relay(packet: Bytes) {
  const target = packet.slice(4, 10);
  const opcode = readU16(packet, 10);
  if (opcode === 866) finding.discoverableControl(target, opcode, packet.slice(12));
  if (opcode === 124) add(addressText(target));
}

function take(node: Node, characteristic: string, bytes: readonly number[]) {
  const notify = (uuid: string, data?: number[]) => {
    if (data) scheduler.sendFromDevice('onDataReceived', { uuid, data });
  };
  switch (characteristic) {
    case RELAY:
      return relay(bytes);
    case CHECKED.command:
      return notify(CHECKED.command, checkedCommand(node, bytes));
    case CHECKED.data:
      image.push(...bytes);
      return;
    case BLOCKWISE.command:
      return notify(BLOCKWISE.command, blockwiseCommand(node, bytes));
    case BLOCKWISE.data:
      image.push(...bytes);
      if ((image.length - HEADER) % BLOCK === 0) notify(BLOCKWISE.command, [17]);
  }
}

function characteristicsOf(node: Node) {
  if (!isBattery(node)) return [RELAY];
  return Object.values(productOf(node).appearance === PANEL ? BLOCKWISE : CHECKED);
}

/** A GATT link to one device: packets for others go through it, and battery devices take their firmware by it. */
export const link = {
  connect(address) {
    const node = world.nodes.get(address);
    if (!node || !hears(node)) return;
    giveUp = scheduler.after(300, () => {
      phone.linkedTo = node;
      scheduler.send('onCharFound', { write: characteristicsOf(node) });
      scheduler.send('onMtuChanged', MTU);
      scheduler.send('onDeviceStatusChanged', { status: 2 });
    });
  },
  disconnect() {
    giveUp();
    phone.linkedTo = undefined;
  },
  sendPacket(data, _type, _image, _service, characteristic) {
    const node = phone.linkedTo;
    if (!node) return 1;
    const bytes = toBytes(data);
    scheduler.sendFromDevice('onDataSent', { uuid: characteristic, data: bytes });
    take(node, characteristic.toUpperCase(), bytes);
    return 0;
  },
} satisfies Partial<MeshModule>;
