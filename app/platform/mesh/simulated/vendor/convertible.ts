import { readU16, u16 } from '../bytes';
import { ACCEPTED, BRAND, VALUE, type VendorKind } from './message';

/** Devices that can take the place of another product. */
export const convertible: VendorKind = {
  [BRAND]: {
    29: ({ node, reply }) => reply([31, VALUE, ...u16(node.productId)]),
    30: ({ bytes, reply, convert }) => {
      convert(readU16(bytes, 1));
      reply([31, ACCEPTED]);
    },
  },
};
