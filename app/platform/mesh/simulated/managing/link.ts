import type { Bytes, MeshModule } from '../../contract';
import { toBytes } from '../acting/settings';
import { addressText, readU16 } from '../bytes';
import type { Node } from '../node';
import { phone } from '../phone';
import { PANEL, productOf } from '../products';
import { hears, isBattery } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { add } from './adding';
import { finding } from './finding';
import { blockwise, checked, type ImageService } from './imageServices';
import { updates } from './updates';

/** Passes packets on to other devices. */
const RELAY = '88121427-11E2-52A2-4615-FF00DEC16903';

const LINK_DOWN = 1;
const LINK_UP = 2;

let giveUp = () => {};
/** What the linked device does with a write to each of its characteristics. */
let characteristics = new Map<string, (bytes: Bytes, isFlagged: boolean) => void>();

/** An image doesn't tell its version, so it counts as the next one. */
function install(node: Node) {
  const [major, minor] = node.version;
  node.version = [major, minor + 1];
  world.save(node);
}

/** Sequence, two fixed bytes, the device that it is for, an opcode and what belongs to it. */
function relay(packet: Bytes) {
  const target = packet.slice(4, 10);
  const opcode = readU16(packet, 10);
  if (opcode === 866) finding.discoverableControl(target, opcode, packet.slice(12));
  if (opcode === 124) add(addressText(target));
}

function offer(node: Node, service: ImageService) {
  const talk = service.open({
    verify(image) {
      updates.received.set(node.address, image);
      return !updates.refusesImage;
    },
    install: () => install(node),
    wantsSecurityBytes: updates.wantsSecurityBytes,
  });
  const notify = (data?: number[]) =>
    data && scheduler.sendFromDevice('onDataReceived', { uuid: service.command, data });
  let taken = 0;
  characteristics.set(service.command, bytes => notify(talk.command(bytes)));
  characteristics.set(service.data, (bytes, isFlagged) => {
    notify(talk.data(bytes, isFlagged));
    taken += bytes.length;
    if (taken < (updates.breaksAt ?? Number.POSITIVE_INFINITY)) return;
    phone.linkedTo = undefined;
    scheduler.send('onDeviceStatusChanged', { status: LINK_DOWN });
  });
}

function open(node: Node) {
  phone.linkedTo = node;
  characteristics = new Map(isBattery(node) ? [] : [[RELAY, relay]]);
  const names = updates.services ?? [productOf(node).appearance === PANEL ? 'blockwise' : 'checked'];
  if (isBattery(node)) for (const name of names) offer(node, { checked, blockwise }[name]);
}

/** A GATT link to one device: packets for others go through it, and battery devices take their firmware by it. */
export const link = {
  connect(address) {
    const node = world.nodes.get(address);
    if (!node || !hears(node)) return;
    giveUp = scheduler.after(300, () => {
      open(node);
      scheduler.send('onCharFound', { write: [...characteristics.keys()] });
      scheduler.send('onMtuChanged', updates.mtu);
      scheduler.send('onDeviceStatusChanged', { status: LINK_UP });
    });
  },
  disconnect() {
    giveUp();
    phone.linkedTo = undefined;
  },
  sendPacket(data, _type, isFlagged, _service, characteristic) {
    const take = characteristics.get(characteristic.toUpperCase());
    if (!phone.linkedTo || !take) return 1;
    const bytes = toBytes(data);
    scheduler.sendFromDevice('onDataSent', { uuid: characteristic, data: bytes });
    take(bytes, isFlagged);
    return 0;
  },
} satisfies Partial<MeshModule>;
