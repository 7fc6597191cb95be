import type { AddressText } from '../contract';
import type { Network } from './network';
import type { Node } from './node';
import { scheduler } from './scheduler';

const atStart = () => ({
  /** The network of the last `switchNet`, and the password that came with it. */
  network: undefined as Network | undefined,
  password: '',
  joined: false,
  /** The app wants to be in the network, whether it is or not. */
  isJoinWanted: false,
  isOutOfRange: false,
  /** The device beside which the phone is. */
  beside: undefined as Node | undefined,
  /** Packets go through the cloud, because the phone is away from its network. */
  remote: false,
  /** The app had the list of devices emptied; the next ping fills it. */
  listCleared: false,
  /** Counts joins and exits; what was planned before the last of them is dropped. */
  stay: 0,
  /** The app asked for the devices' storage before it was in. */
  storageWanted: false,
  /** Another phone changed names of groups. */
  namesChanged: false,
  /** Devices that changed since the last device list. */
  outdated: new Set<Node>(),
  /** Devices to be added, one after another. */
  adding: [] as AddressText[],
  /** The device at the other end of a GATT link. */
  linkedTo: undefined as Node | undefined,
});

/** Where the phone stands, and what it is at. */
export const phone = {
  ...atStart(),

  restart: () => Object.assign(phone, atStart()),

  /** The network that the phone can talk to at the moment. */
  connectedTo: () => (phone.joined || phone.remote ? phone.network : undefined),

  hasPassword: () => phone.network?.password === phone.password,

  /** Runs after so many ms, unless the phone leaves or joins a network before. */
  later(ms: number, run: () => void) {
    const { stay } = phone;
    return scheduler.after(ms, () => {
      if (stay === phone.stay) run();
    });
  },
};
