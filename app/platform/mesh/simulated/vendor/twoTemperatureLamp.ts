import { BRAND, type Handler, VALUE, type VendorKind } from './message';

/** A mode that is answered with its value, whether it is read or written. */
const mode = (read: number, write: number, answer: number): { [firstByte: number]: Handler } => {
  const send: Handler = ({ node, reply }) => reply([answer, VALUE, ...(node.settings[answer] ?? [0])]);
  return {
    [read]: send,
    [write]: message => {
      message.node.settings[answer] = message.bytes.slice(1, 2);
      send(message);
    },
  };
};

/** Automatic, day or night; and how its rhythm goes. */
export const twoTemperatureLamp: VendorKind = {
  [BRAND]: { ...mode(50, 51, 52), ...mode(86, 87, 88) },
};
