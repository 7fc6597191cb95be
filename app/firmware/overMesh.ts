import { constant } from '../core/constant';
import { files } from '../platform/files';
import { meshEvents, ZiRuzUdi } from '../platform/mesh';
import { downloadImage, IMAGE_FOLDER } from './image';
import type { Install } from './installing';
import { UpdateFailure } from './Run';

/** A large network may take long over one percent; after this it isn't expected to go on. */
const SILENCE_MS = 600_000;

/** The native module spreads the image to all mains devices of its app id. */
export const installOverMesh: Install = async (run, offer) => {
  const { fileName } = await downloadImage(run, offer);

  let isRunning = true;
  const stop = run.untilEnd(() => isRunning && ZiRuzUdi.otaStop());
  const status = await new Promise<number | undefined>(resolve => {
    let endWaiting = run.after(SILENCE_MS, () => resolve(undefined));
    const endListening = run.listen(meshEvents, 'onOtaStatus', ({ status, percent }) => {
      endWaiting();
      if (status === constant.OTA_STATUS_PROGRESS) {
        endWaiting = run.after(SILENCE_MS, () => resolve(undefined));
        run.progress(Math.floor(percent));
        return;
      }
      isRunning = false;
      endListening();
      resolve(status);
    });
    ZiRuzUdi.otaUpdate(files.systemPath(IMAGE_FOLDER), fileName, constant.ALL_DEVICES_NUM);
  });
  stop();
  if (status !== constant.OTA_STATUS_OK) throw new UpdateFailure(`the mesh update ended with ${status ?? 'silence'}`);
  return 'completed';
};
