import { crc32 } from '../../app/platform/crc32';
import { securityBytesOf } from '../../app/platform/mesh/simulated/managing/imageServices';
import { file, type Routes, refuse } from '../route';

const MARKER = [0x1a, 0x86, 0x2a, 0xdb, 0x23, 0x85, 0xc1, 0xef];

/** Newer than what the simulated devices run. `size` leaves the trailer out. */
const RELEASES = [
  { appId: 61700, version: [2, 0], size: 24_000, descriptions: 'Curtains start and stop more softly.' },
  { appId: 61710, version: [1, 9], size: 9001, descriptions: 'The battery lasts longer.' },
  // Ends where a block does.
  { appId: 61725, version: [1, 9], size: 8012, descriptions: 'Keys answer sooner after a long sleep.' },
  { appId: 61721, version: [2, 4], size: 48_000, descriptions: 'Finds its Wi-Fi again after a power cut.' },
  { appId: 61776, version: [255, 255], size: 6000, isListed: false },
];

type Release = (typeof RELEASES)[number];

const pathOf = ({ appId, version }: Release) => `/public/firmwareOta/${appId}/${[appId, ...version].join('_')}.bin`;

/** Noise that is the same every time, and the trailer that the simulated devices accept. */
function imageOf({ appId, size }: Release) {
  const body = Array.from({ length: size }, (_, at) => crc32([appId, at, at >> 8]) & 0xff);
  return Uint8Array.from([...body, ...new Array(16).fill(0), ...MARKER, ...securityBytesOf(body)]);
}

/** The list of firmware, which needs no account, and the images. */
export const firmwareServer: Routes = {
  'GET /firmwareOta/v1/firmwareOtas': ({ url }) => {
    const wanted = url.searchParams.getAll('appId').map(Number);
    if (!wanted.length || !wanted.every(Number.isInteger)) refuse('malformed: appId', 400);
    const body = RELEASES.filter(({ appId, isListed = true }) => isListed && wanted.includes(appId)).map(release => {
      const { appId, version, descriptions } = release;
      return {
        appId,
        versionMajor: version[0],
        versionMinor: version[1],
        uri: url.origin + pathOf(release),
        descriptions,
      };
    });
    return { result: true, body };
  },

  'GET /public/firmwareOta/:appId/:name': ({ url }) => {
    const release = RELEASES.find(known => pathOf(known) === url.pathname) ?? refuse('no such image', 404);
    return file(imageOf(release), 'application/octet-stream');
  },
};
