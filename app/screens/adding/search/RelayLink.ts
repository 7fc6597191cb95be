import * as v from 'valibot';
import { BleUtil } from '../../../core/ble/BleUtil';
import { settings } from '../../../core/settings';
import { macAddress } from '../../../mesh/delivery';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../../../platform/mesh';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';
import { json, numbers, readAs } from '../../../platform/shapes';
import type { AddingPage } from '../AddingPage';

const SERVICE = '88121427-11e2-52a2-4615-ff00dec16900';
const CHARACTERISTIC = '88121427-11e2-52a2-4615-ff00dec16903';
/** Carries what a device needs to know to join the network. */
const JOIN = 124;

const joinData = json(v.object({ data: numbers }));

const LOST = 1;
const LINKED = 2;
const RETRY_MS = 1000;
/** A device that hasn't joined by then won't. */
const JOIN_MS = 15_000;

const { u16, randSeqId } = BleUtil;

/** A link to one device, which passes the phone's messages on to others. */
export class RelayLink {
  private relay = '';
  private isLinked = false;
  private cancelRetry = () => {};
  private cancelEnd = () => {};
  /** Packets are numbered from a random base, sixteen to each. */
  private base = 0;
  private count = 15;

  constructor(private readonly page: AddingPage) {}

  open(btAddr: AddressText) {
    this.close();
    this.relay = btAddr;
    ZiRuzUdi.connect(btAddr, settings.CONNECTION_WORD);
  }

  close() {
    this.cancelRetry();
    this.cancelEnd();
    if (this.relay) ZiRuzUdi.disconnect(this.relay);
    this.relay = '';
    this.isLinked = false;
  }

  /** Other links, such as that of an update, report here too. */
  hear(status: number) {
    if (!this.relay) return;
    this.isLinked = status === LINKED;
    this.page.change('search', { isLinked: this.isLinked });
    this.cancelRetry();
    // Once a device has been invited, the link has done its work.
    if (status !== LOST || !this.page.dialogOf('search')) return;
    this.cancelRetry = this.page.after(RETRY_MS, () => this.open(this.relay));
  }

  /** False when the link doesn't stand. */
  light = (btAddr: AddressText, isOn: boolean) =>
    this.send(btAddr, ProfileConstant.ZQ_PROFILE_CORE_OP_LEVEL_SET_UNACK, u16(isOn ? 65535 : 0));

  /** Has a device join the phone's network; false when the link doesn't stand. */
  invite(btAddr: AddressText) {
    const data = readAs(joinData, ZiRuzUdi.genMeshSetData(), 'mesh: the data for joining')?.data;
    const isSent = data !== undefined && this.send(btAddr, JOIN, data);
    if (isSent) this.cancelEnd = this.page.after(JOIN_MS, () => this.close());
    return isSent;
  }

  private send(target: AddressText, command: number, data: Bytes) {
    if (!this.isLinked) return false;
    const packet = [...u16(this.nextNumber()), 192, 254, ...macAddress(target), ...u16(command), ...data];
    return ZiRuzUdi.sendPacket(packet, 0, false, SERVICE, CHARACTERISTIC) === 0;
  }

  private nextNumber() {
    this.count = (this.count + 1) % 16;
    if (this.count === 0) this.base = randSeqId() & 0xfff0;
    return this.base | this.count;
  }
}
