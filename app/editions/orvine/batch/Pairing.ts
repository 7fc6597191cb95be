import { isDemo } from '../../../core/constant/modes';
import type { ButtonTarget } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { byKey } from '../../../core/indexed';
import type { Life } from '../../../core/Life';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirmAll, deviceWrite } from '../../../devices/confirmed';
import { writeKeys } from '../../../devices/keyWrites';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { UmbrixSwitchBtnConfig } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText, VendorReply } from '../../../platform/mesh/contract';
import type { TargetChooser } from '../../../screens/common/targets/TargetChooser';
import { idKey, targetKey } from '../../../screens/common/targets/targets';
import { waitFor } from '../../../screens/common/writes/waitFor';

const SLOTS = [0, 1, 2, 3, 4, 5];
const TARGETS_A_SLOT = 16;

const keysOfHome = ({ devices, groups, rooms }: NetEntry) =>
  new Set([
    ...devices.map(({ btAddr, index }) => targetKey({ controlId: btAddr, index })),
    ...groups.map(({ groupId }) => idKey(Number(groupId))),
    ...rooms.map(({ roomId }) => idKey(Number(roomId))),
  ]);

/** The lamps, groups and rooms that a lamp tells when it sees motion. Only the lamp knows them. */
export class Pairing {
  /** What each slot holds. */
  private readonly slots: (readonly ButtonTarget[])[] = SLOTS.map(() => []);
  private readonly unread = new Set(isDemo() ? [] : SLOTS);
  /** Slots whose last write wasn't confirmed. */
  private readonly unsure = new Set<number>();

  constructor(
    private readonly screen: Life,
    private readonly btAddr: AddressText,
    private readonly chooser: TargetChooser,
  ) {}

  /** Ticks what the lamp has stored, as its answers come. */
  read() {
    const question = (slot: number) =>
      deviceWrite(
        this.btAddr,
        () => MeshUtil.getSwitchButtonSetting(this.btAddr, slot),
        'get_orvine_sensor',
        reply => this.take(slot, reply),
      );
    return confirmAll([...this.unread], question, { together: true, life: this.screen });
  }

  private take(slot: number, { opcode, data }: VendorReply) {
    if ((opcode & 0xffff) !== UmbrixSwitchBtnConfig.BTN_FUNC_RET || data.length < 2 || data[0] !== slot) return false;
    // A repeated answer doesn't tick again what the user has unticked.
    if (!this.unread.delete(slot)) return true;
    const targets = UmbrixSwitchBtnConfig.read(data)?.controlData ?? [];
    this.slots[slot] = targets;
    this.chooser.preselect(targets);
    return true;
  }

  /** What the user can't untick, because the list doesn't offer it, stays for as long as the home has it. */
  private unlisted() {
    const net = currentNet();
    if (!net) return [];
    const inHome = keysOfHome(net);
    const listed = byKey(this.chooser.offered, targetKey);
    return [...byKey(this.slots.flat(), targetKey)]
      .filter(([key]) => inHome.has(key) && !listed.has(key))
      .map(([, target]) => target);
  }

  /** What each slot is to hold: targets stay where they are, and others take the free places. */
  private arrange(targets: readonly ButtonTarget[]) {
    const others = byKey(targets, targetKey);
    const kept = this.slots.map(stored => stored.filter(target => others.delete(targetKey(target))));
    const added = [...others.values()];
    return kept.map(own => [...own, ...added.splice(0, TARGETS_A_SLOT - own.length)]);
  }

  private async writeSlot(slot: number, targets: readonly ButtonTarget[]) {
    this.unsure.add(slot);
    const send = () => OrvineUtil.bindOtherDevice(this.btAddr, targets, slot);
    if ((await writeKeys(this.btAddr, [send], { life: this.screen })) !== 'done') return false;
    this.unsure.delete(slot);
    this.slots[slot] = targets;
    return true;
  }

  /** The lamp's answers don't name their slot, so each waits for the one before. */
  private async writeSlots(targets: readonly ButtonTarget[]) {
    for (const [slot, wanted] of this.arrange(targets).entries()) {
      const isStored = String(wanted.map(targetKey)) === String(this.slots[slot].map(targetKey));
      if ((!isStored || this.unsure.has(slot)) && !(await this.writeSlot(slot, wanted))) return false;
    }
    return true;
  }

  /** False, and the user is told why, when the lamp hasn't taken them all. */
  async write() {
    // What hasn't been read would be overwritten unseen.
    if (this.unread.size > 0) await waitFor(this.screen, () => this.read(), { count: 1 });
    const targets = [...this.chooser.targets, ...this.unlisted()];
    if (targets.length > SLOTS.length * TARGETS_A_SLOT) {
      toastShort(I18n.t('orvine_bind_tips1'));
      return false;
    }
    const isDone = isDemo() || (this.unread.size === 0 && (await waitFor(this.screen, () => this.writeSlots(targets))));
    if (!isDone) toastShort(I18n.t('toast29'));
    return isDone;
  }
}
