import type { AddressText, Bytes } from '../../contract';

const usual = () => ({
  /** Every image is refused when it has arrived whole. */
  refusesImage: false,
  /** An update breaks off at this percent of a mesh update, or after so many bytes over a link. */
  breaksAt: undefined as number | undefined,
  /** The services of a battery device, in place of the one that its product has. */
  services: undefined as ('checked' | 'blockwise')[] | undefined,
  /** Battery devices take only an image with the right security bytes. */
  wantsSecurityBytes: false,
  /** What the module says that one write may carry. */
  mtu: 180,
});

/** How updates of firmware go, for whoever wants to see one go wrong; and what has arrived. */
export const updates = {
  ...usual(),
  /** The last image that each battery device got. */
  received: new Map<AddressText, Bytes>(),
  /** When each platform gateway began the upgrade that it is busy with. */
  gatewayStarts: new Map<AddressText, number>(),

  reset() {
    Object.assign(updates, usual());
    updates.received.clear();
    updates.gatewayStarts.clear();
  },
};
