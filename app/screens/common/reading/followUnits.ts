import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';

/** Hands a screen a list of units at once, and again after every change until it ends. */
export function followUnits(
  screen: Pick<Screen, 'listen'>,
  list: 'all_devices' | 'devices',
  take: (rows: ControlRow[]) => void,
) {
  screen.listen(appEvents, list, take);
  MeshUtil.initDevicesData();
}
