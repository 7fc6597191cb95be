import { appEvents } from '../../../core/events';
import { Life } from '../../../core/Life';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { crc32 } from '../../../platform/crc32';
import type { AddressText, Bytes } from '../../../platform/mesh/contract';
import { hearDevice } from '../../../screens/common/reading/hearDevice';

/** A lamp that has sent nothing for so long is given up. */
const SILENCE_MS = 5000;
/** In bytes. A frame that would make it longer is left out. */
const LONGEST_RECORD = 8191;

/** `damaged`: the record isn't what the lamp says that it has sent. `cut`: it never came to a proper end. */
export type Fetched = { trailer: Bytes; record: Bytes } | 'empty' | 'damaged' | 'cut';

/** Has a lamp send what it has recorded. When `owner` ends before, the result never comes. */
export function fetchRecord(owner: Life, btAddr: AddressText) {
  return new Promise<Fetched>(resolve => {
    const transfer = new Life();
    const endTransfer = owner.untilEnd(() => transfer.end());
    const endWith = (result: Fetched) => {
      endTransfer();
      resolve(result);
    };
    const awaitFrame = () => transfer.after(SILENCE_MS, () => endWith('cut'));

    let stopWaiting = awaitFrame();
    let record: number[] = [];
    hearDevice(transfer, btAddr, appEvents, {
      get_orvine_energy_data({ data }) {
        stopWaiting();
        stopWaiting = awaitFrame();
        const frame = OrvineUtil.readEnergyData(data);
        switch (frame?.kind) {
          case 'start':
            record = [];
            if (frame.isEmpty) endWith('empty');
            break;
          case 'data':
            if (record.length + frame.record.length <= LONGEST_RECORD) record.push(...frame.record);
            break;
          case 'end':
            endWith(crc32(record) >>> 0 === frame.crc ? { trailer: frame.trailer, record } : 'damaged');
            break;
          case 'broken':
            endWith('cut');
        }
      },
    });
    OrvineUtil.getEnergyData(btAddr);
  });
}
