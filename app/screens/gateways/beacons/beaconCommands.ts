/*
 * Sends the beacon commands to the mesh and, for a change, gathers the replies into one verdict.
 * `checkBeacon` only asks, and whoever listens for the event gets the answers. `setBeacon` hands
 * `confirm` a way to send and a way to listen, which share the set of accepted steps.
 */
import { constant } from '../../../core/constant';
import type { Life } from '../../../core/Life';
import { confirm, type Verdict } from '../../../devices/confirmed';
import { toDevice, toNetwork } from '../../../mesh/delivery';
import { getBtAddr, getvAddr } from '../../../mesh/units/lookups';
import { DONE } from '../../../mesh/vendor/replyStatus';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import type { Address, AddressText, Bytes } from '../../../platform/mesh/contract';

const INTERVAL = 800;
export const BeaconMode = { OFF: 0, ON: 3 };

/** Beacons go by their virtual address only. */
const toBeacon = (btAddr: AddressText, send: (address: Address) => void) => toDevice(btAddr, send, getvAddr);

/** Asks one device, or all, what it advertises; each answers with `onBeaconCheck`. */
export function checkBeacon(btAddr?: AddressText) {
  if (btAddr) toBeacon(btAddr, address => ZiRuzUdi.beaconCheck(address));
  else toNetwork(() => ZiRuzUdi.beaconCheck(constant.BROADCAST_ADDR));
}

/** Has a device advertise a frame, or without one fall silent. False unless it has accepted every step. */
export function setBeacon(life: Life, btAddr: AddressText, frame?: Bytes) {
  // Switching off sends no frame, so only the start command has to be accepted.
  const steps = frame ? (['onBeaconConfig', 'onBeaconStart'] as const) : (['onBeaconStart'] as const);
  // Being a set, it counts a repeated reply once: two for the configuration still make 1 of 2
  // steps.
  const accepted = new Set<string>();

  const send = () =>
    toBeacon(btAddr, address => {
      // The frame goes first, so that the start finds it in place.
      if (frame) ZiRuzUdi.beaconConfig(address, INTERVAL, BeaconMode.ON, frame);
      ZiRuzUdi.beaconStart(address, frame ? BeaconMode.ON : BeaconMode.OFF);
    });

  function listen(hear: (verdict: Verdict) => void) {
    const subscriptions = steps.map(step =>
      meshEvents.addListener(step, ({ addr, status }) => {
        // Replies of other devices arrive through the same events.
        if (getBtAddr(addr) !== btAddr) return;
        if (status === DONE) accepted.add(step);
        // One refusal settles it; an accepted step gives false until the last one is in.
        hear(status === DONE ? accepted.size === steps.length : 'refused');
      }),
    );
    // `confirm` gets a single handle that ends both subscriptions.
    return {
      remove() {
        for (const subscription of subscriptions) subscription.remove();
      },
    };
  }

  return confirm({ send, listen }, { life });
}
