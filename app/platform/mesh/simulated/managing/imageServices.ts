import { crc32 } from '../../../crc32';
import type { Bytes } from '../../contract';
import { readI32, u32 } from '../bytes';

/** What a device makes of a write: the bytes that it notifies, if any. */
type Notice = number[] | undefined;

type Device = {
  /** The image has arrived whole. False when the device refuses it all the same. */
  verify(image: Bytes): boolean;
  install(): void;
  wantsSecurityBytes: boolean;
};

/** A GATT service that takes firmware. `open` begins one link's talk with it. */
export type ImageService = {
  command: string;
  data: string;
  open(device: Device): { command(bytes: Bytes): Notice; data(bytes: Bytes, isFlagged: boolean): Notice };
};

const isSame = (one: Bytes, other: Bytes) => one.join() === other.join();

/** What stands in for a maker's signature here: the image's CRC-32, four times. */
export const securityBytesOf = (image: Bytes) => [1, 2, 3, 4].flatMap(() => u32(crc32(image)));

const ACCEPTED = 0;
const WRONG_IMAGE = 8;
const WANTS_SECURITY = 11;

/** Is told the size, takes the image in one go and compares its check value. */
export const checked: ImageService = {
  command: 'A3DD50BF-F7A7-4E99-838E-570A086C661B',
  data: 'A2E86C7A-D961-4091-B74F-2409E72EFE26',
  open(device) {
    let image: number[] = [];
    let size = 0;
    let isWhole = false;

    const conclude = (isRight: boolean) => {
      if (!isRight || !device.verify(image)) return WRONG_IMAGE;
      device.install();
      return ACCEPTED;
    };
    function obey(command: number, data: Bytes) {
      if (command === 1) image = [];
      if (command === 2) size = readI32(data, 0);
      if (command === 9) return conclude(isWhole && isSame(data, securityBytesOf(image)));
      if (command !== 3) return ACCEPTED;
      isWhole = image.length === size && crc32(image) === readI32(data, 0);
      return isWhole && device.wantsSecurityBytes ? WANTS_SECURITY : conclude(isWhole);
    }

    return {
      command: ([command, ...data]) => [obey(command, data)],
      data: bytes => void image.push(...bytes),
    };
  },
};

/** The first bytes of an image come with the command that announces it. */
const HEADER = 12;
const BLOCK = 2000;
const REPLY = 16;
const NEXT_BLOCK = 17;

/** Takes the image in blocks and asks for each. It runs the new firmware only when it is told to finish. */
export const blockwise: ImageService = {
  command: '00006487-3C17-D293-8E48-14FE2E4DA212',
  data: '00006387-3C17-D293-8E48-14FE2E4DA212',
  open(device) {
    let image: number[] = [];
    let isSound = false;
    let isVerified = false;
    const imageId = () => image.slice(4, 6);

    return {
      command([command, ...data]) {
        if (command === 1) {
          image = data.slice(0, HEADER);
          return [REPLY, 1, Number(data.length === HEADER + 4)];
        }
        if (command === 2) isSound = isSame(data, [...imageId(), ...u32(HEADER)]);
        if (command === 4 && isVerified) device.install();
        if (command !== 3) return undefined;
        const isSigned = data.length > 2 || device.wantsSecurityBytes;
        const isMeant = isSame(data, [...imageId(), ...(isSigned ? securityBytesOf(image) : [])]);
        isVerified = isSound && isMeant && device.verify(image);
        return [REPLY, 3, Number(isVerified)];
      },
      data(bytes, isFlagged) {
        const room = BLOCK - ((image.length - HEADER) % BLOCK);
        if (!isFlagged || !bytes.length || bytes.length > room) isSound = false;
        image.push(...bytes);
        return bytes.length === room ? [NEXT_BLOCK] : undefined;
      },
    };
  },
};
