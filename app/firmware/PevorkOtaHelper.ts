import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { type Chunk, type OtaFamily, type Reader, STATUS_OK, stretches } from './Transfer';

const COMMAND_PREPARE_DOWNLOAD = 1;
const COMMAND_DOWNLOAD = 2;
const COMMAND_VERIFY = 3;
const COMMAND_FINISH = 4;
/** Begins a reply; the command and its result follow. */
const COMMAND_GET_REPONSE = 16;
/** The device has stored a block and asks for the next. */
const COMMAND_WAIT_REPONSE = 17;

const ACCEPTED = 1;

const STATUS_UNSUPPORTED_COMMAND = 1;
const STATUS_INVALID_IMAGE = 4;
const STATUS_VERIFY_SECURITY_INFO_FAILED = 12;

/** These first bytes of an image travel in the command that announces it. */
const HEADER_LENGTH = 12;
const BLOCK_LENGTH = 2000;

const refusals: Record<number, number> = {
  [COMMAND_PREPARE_DOWNLOAD]: STATUS_INVALID_IMAGE,
  [COMMAND_VERIFY]: STATUS_VERIFY_SECURITY_INFO_FAILED,
};

const reply: Reader = ({ kind, on, bytes }) => {
  const [first, command, result] = bytes;
  if (kind !== 'notified' || on !== 'command' || first === COMMAND_WAIT_REPONSE) return undefined;
  if (first !== COMMAND_GET_REPONSE) return first;
  if (bytes.length < 3) return STATUS_UNSUPPORTED_COMMAND;
  if (!(command in refusals)) return undefined;
  return result === ACCEPTED ? STATUS_OK : refusals[command];
};

/** The download command gets no reply unless it fails. */
const taken: Reader = event =>
  event.kind === 'written' && event.on === 'command' && event.bytes[0] === COMMAND_DOWNLOAD ? STATUS_OK : reply(event);

const stored: Reader = ({ kind, on, bytes }) =>
  kind === 'notified' && on === 'command' && bytes[0] === COMMAND_WAIT_REPONSE ? STATUS_OK : undefined;

const written: Reader = event => (event.kind === 'written' && event.on === 'data' ? STATUS_OK : stored(event));

/** No chunk runs past the end of its block. A full block has to be stored before anything follows, the last one too. */
function* chunksOf(length: number, chunkSize: number): Iterable<Chunk> {
  for (const block of stretches(HEADER_LENGTH, length, BLOCK_LENGTH)) {
    for (const chunk of stretches(block.from, block.to, chunkSize)) {
      yield { ...chunk, confirmedBy: chunk.to === block.from + BLOCK_LENGTH ? stored : written };
    }
  }
}

/** Devices that take an image block by block. */
export const PevorkOtaHelper: OtaFamily = {
  service: constant.UUID_PEVORK_SERVICE,
  command: constant.UUID_PEVORK_UPGRADE_CMD,
  data: constant.UUID_PEVORK_UPGRADE_DATA,
  flagsImageData: true,

  async install(transfer, { body, hasTrailer, security }) {
    const header = Array.from({ length: HEADER_LENGTH }, (_, at) => body[at] ?? 0);
    const imageId = header.slice(4, 6);

    await transfer.command([COMMAND_PREPARE_DOWNLOAD, ...header, 0, 0, 0, 0], reply);
    await transfer.command([COMMAND_DOWNLOAD, ...imageId, ...BleUtil.u32(HEADER_LENGTH)], taken);
    await transfer.send(body, chunksOf(body.length, transfer.chunkSize));
    await transfer.rest();
    await transfer.command([COMMAND_VERIFY, ...imageId, ...(hasTrailer ? security : [])], reply);
    await transfer.conclude([COMMAND_FINISH]);
  },
};
