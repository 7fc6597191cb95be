import { constant } from '../core/constant';
import { MeshStatus } from '../core/meshStatus';
import { settings } from '../core/settings';
import { macAddress } from '../mesh/delivery';
import { sourceAddress } from '../mesh/vendor/source';
import { meshEvents, ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { downloadImage } from './image';
import type { Install } from './installing';
import { PevorkOtaHelper } from './PevorkOtaHelper';
import { type Run, UpdateFailure } from './Run';
import { Transfer } from './Transfer';
import { ZundaOtaHelper } from './ZundaOtaHelper';

const EXIT_MS = 3000;
const LINK_MS = 10_000;
const LINK_UP = 2;
/** What every link can carry in one write. */
const LEAST_CHUNK_SIZE = 20;

/** A device that has both services is updated by the first. */
const families = [PevorkOtaHelper, ZundaOtaHelper];

/** The device leaves the network and then the phone, also when the device doesn't confirm it. */
async function leaveNetwork(run: Run, btAddr: AddressText) {
  constant.IS_UPDATE = true;
  run.untilEnd(() => {
    constant.IS_UPDATE = false;
    ZiRuzUdi.disconnect(btAddr);
    ZiRuzUdi.joinNet();
  });
  await run.answer(EXIT_MS, { onDeviceExited: source => sourceAddress(source) === btAddr || undefined }, () =>
    ZiRuzUdi.exitDevice(macAddress(btAddr)),
  );

  // A phone that has lost its network already reports nothing more.
  const isOut = constant.JOIN_MESH === MeshStatus.LEFT;
  const hasLeft = await run.answer(
    isOut ? 0 : LINK_MS,
    { onMeshStatus: status => status === MeshStatus.LEFT || undefined },
    () => ZiRuzUdi.exitNet(),
  );
  if (!isOut && !hasLeft) throw new UpdateFailure("the phone didn't leave its network");
}

/** The module tells what the device offers and how much a write may carry before it says that the link is up. */
async function openLink(run: Run, btAddr: AddressText) {
  let writable: string[] = [];
  let chunkSize = LEAST_CHUNK_SIZE;
  run.listen(meshEvents, 'onCharFound', ({ write }) => {
    writable = write.map(uuid => uuid.toUpperCase());
  });
  run.listen(meshEvents, 'onMtuChanged', size => {
    if (size > 0) chunkSize = size;
  });
  const offered = () => families.find(({ command }) => writable.includes(command.toUpperCase()));

  const family = await run.answer(
    LINK_MS,
    { onDeviceStatusChanged: ({ status }) => (status === LINK_UP ? offered() : undefined) },
    () => ZiRuzUdi.connect(btAddr, settings.CONNECTION_WORD),
  );
  if (!family) throw new UpdateFailure('there is no link to a service that takes firmware');
  return { family, chunkSize };
}

/** A battery device gets its image over a link of its own. The phone stays out of its network until the run is ended. */
export const installOverLink: Install = async (run, offer, btAddr) => {
  const { image } = await downloadImage(run, offer);
  try {
    await leaveNetwork(run, btAddr);
    const { family, chunkSize } = await openLink(run, btAddr);
    await family.install(new Transfer(run, family, chunkSize), image);
  } finally {
    ZiRuzUdi.disconnect(btAddr);
  }
  return 'completed';
};
