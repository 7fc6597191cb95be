import { constant } from '../core/constant';
import type { FirmwareImage } from '../core/screen/routeTypes';
import { settings } from '../core/settings';
import { files } from '../platform/files';
import { type Run, UpdateFailure } from './Run';

export const IMAGE_FOLDER = 'ota';

const DOWNLOAD_MS = 300_000;

const TRAILER_LENGTH = 40;
const MARKER = [0x1a, 0x86, 0x2a, 0xdb, 0x23, 0x85, 0xc1, 0xef];
const SECURITY_LENGTH = 16;

/** A file of firmware. It may end in a trailer: 16 bytes of no meaning here, the marker, and the security bytes. */
export type OtaImage = {
  /** What the device gets: the file without its trailer. */
  body: Uint8Array;
  hasTrailer: boolean;
  /** The last 16 bytes of the file, with or without a trailer. */
  security: number[];
};

export function parseImage(file: Uint8Array): OtaImage {
  const last = (count: number) => Array.from({ length: count }, (_, at) => file[file.length - count + at] ?? 0);
  const marked = last(MARKER.length + SECURITY_LENGTH);
  const hasTrailer = file.length >= TRAILER_LENGTH && MARKER.every((value, at) => value === marked[at]);
  return { body: hasTrailer ? file.subarray(0, -TRAILER_LENGTH) : file, hasTrailer, security: last(SECURITY_LENGTH) };
}

/** The native module reads from this name which devices an image is for. The numbers come from a server. */
function fileNameOf({ appId, versionMajor, versionMinor }: FirmwareImage) {
  const numbers = [appId, versionMajor, versionMinor].join('_');
  if (!/^\d+_\d+_\d+$/.test(numbers)) throw new UpdateFailure('the version is no row of whole numbers');
  return `${numbers}.bin`;
}

/** Nobody on the way may be able to change what a device is going to run. */
function isTrusted(uri: string) {
  const ownServers = [constant.DOVRATEK_BASE_URL, settings.IMAGE_SERVER].filter(Boolean);
  return uri.startsWith('https://') || ownServers.some(server => uri.startsWith(server));
}

/** The download has ended well, and yet there is no file. */
export class ImageMissing extends UpdateFailure {}

/** Fetches an image into its folder. */
export async function downloadImage(run: Run, offer: FirmwareImage) {
  const fileName = fileNameOf(offer);
  const path = `${IMAGE_FOLDER}/${fileName}`;
  if (!isTrusted(offer.uri)) throw new UpdateFailure('the image lies on a server that is not trusted');

  const download = new AbortController();
  const endDownload = run.untilEnd(() => download.abort());
  const cancelLimit = run.after(DOWNLOAD_MS, endDownload);
  await run.during(files.download(offer.uri, path, undefined, download.signal));
  cancelLimit();

  if (!files.exists(path)) throw new ImageMissing('the image is not in its folder');
  const image = parseImage(await run.during(files.readBytes(path)));
  if (!image.body.length) throw new UpdateFailure('the image is empty');
  return { fileName, image };
}
