import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { crc32 } from '../platform/crc32';
import type { OtaImage } from './image';
import { type OtaFamily, type Reader, STATUS_OK, stretches, type Transfer } from './Transfer';

const PREPARE_DOWNLOAD = 1;
const IMAGE_SIZE = 2;
const VERIFY = 3;
const SECURITY_VERIFICATION = 9;

/** An answer to `VERIFY` only. */
const WANTS_SECURITY = 11;

const status: Reader = ({ kind, bytes }) => (kind === 'notified' ? bytes[0] : undefined);
const written: Reader = ({ kind, on }) => (kind === 'written' && on === 'data' ? STATUS_OK : undefined);

/** Devices that take an image in one go and then compare its CRC-32. */
export const ZundaOtaHelper = {
  service: constant.UUID_ZUNDA_SERVICE,
  command: constant.UUID_ZUNDA_UPGRADE_CMD,
  data: constant.UUID_ZUNDA_UPGRADE_DATA,
  flagsImageData: false,

  async install(transfer: Transfer, { body, security }: OtaImage, sizeWidth: 2 | 4 = 4) {
    const chunks = [...stretches(0, body.length, transfer.chunkSize)].map(at => ({ ...at, confirmedBy: written }));

    await transfer.command([PREPARE_DOWNLOAD], status);
    await transfer.command([IMAGE_SIZE, ...BleUtil.u32(body.length).slice(0, sizeWidth)], status);
    await transfer.send(body, chunks);
    const verdict = await transfer.command([VERIFY, ...BleUtil.u32(crc32(body))], status, [STATUS_OK, WANTS_SECURITY]);
    if (verdict === WANTS_SECURITY) await transfer.command([SECURITY_VERIFICATION, ...security], status);
  },
} satisfies OtaFamily;
