/*
 * Answers pings and keeps the devices' clocks. A ping of the network only plays the loading
 * events, while `ping` lets each addressed device send its vendor record. Clocks are stored as an
 * offset from the phone's time, so they run on without any timer.
 */
import type { MeshModule } from '../../contract';
import { phone } from '../phone';
import { productOf } from '../products';
import { devicesAt } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { listedDevices, sendDeviceList } from './devices';

function pingNetwork(delay: number) {
  phone.later(delay, () => {
    scheduler.send('load', 0);
    // Loading takes longer with more devices: 40 of them make it 240 ms.
    phone.later(200 + listedDevices().length, () => {
      phone.listCleared = false;
      scheduler.send('load', 1);
    });
  });
}

export const pinging = {
  pingDelay: (_address, _type, delay) => pingNetwork(delay),
  pingAll: () => pingNetwork(0),
  ping(address) {
    for (const node of devicesAt(address)) {
      const { companyId, vendor } = productOf(node);
      // The first vendor part that yields a record speaks for the device; without one, no event is
      // sent.
      const data = vendor.map(kind => kind.pingRecord?.(node)).find(record => record);
      if (data) {
        scheduler.sendFromDevice('onPingStatusVendorHandler', { type: -1, companyId, btAddrStr: node.address, data });
      }
      if (phone.outdated.has(node)) sendDeviceList();
    }
  },
  pingGroup() {},

  timeSet(address, _unit, year, month, day, hour, minute, second) {
    // Months count from 1 in the call but from 0 in `Date`. If the app sends 12:00:00 at
    // 12:00:00.4, `ahead` is -400, which rounds up to no offset.
    const ahead = new Date(year, month - 1, day, hour, minute, second).getTime() - Date.now();
    // The second that the app has sent has begun already
    const clockOffset = Math.ceil(ahead / 1000) * 1000;
    for (const node of devicesAt(address)) {
      // An unchanged offset needs no save.
      if (node.clockOffset === clockOffset) continue;
      node.clockOffset = clockOffset;
      world.save(node);
    }
  },
  timeGet(address) {
    for (const { clockOffset } of devicesAt(address)) {
      const time = new Date(Date.now() + clockOffset);
      scheduler.sendFromDevice('onTimeStatus', {
        year: time.getFullYear(),
        month: time.getMonth() + 1,
        day: time.getDate(),
        hour: time.getHours(),
        minute: time.getMinutes(),
        second: time.getSeconds(),
      });
    }
  },
} satisfies Partial<MeshModule>;
