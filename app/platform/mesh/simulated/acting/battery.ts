import type { MeshModule } from '../../contract';
import { addressBytes, u32 } from '../bytes';
import type { Node } from '../node';
import { phone } from '../phone';
import { announce, answer, callFor, devicesAt, EVERYBODY, isBattery, putToSleep } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';

const batteryPercent = ({ vAddr }: Node) => 60 + (vAddr[0] % 40);

/** Nobody gets up to wake a device for these. */
const inPassing = { callsFor: false };

export const battery = {
  pingLowPowerAll() {
    const network = phone.connectedTo();
    devicesAt(EVERYBODY).filter(isBattery).forEach(announce);
    // Who searches is after those that the network doesn't list yet
    for (const node of network ? world.membersOf(network) : []) {
      if (!network?.batteryDevices[node.address]) callFor(node);
    }
  },
  pingLowPower: address => devicesAt(address).filter(isBattery).forEach(announce),
  lowPowerGoSleep: address => devicesAt(address, inPassing).forEach(putToSleep),
  getBattery(address) {
    for (const node of devicesAt(address, inPassing).filter(isBattery)) {
      answer(node, 'onBatteryStatus', { batteryPercent: batteryPercent(node) });
    }
  },
  /** What a mains device has overheard of the battery devices around it. */
  getBatterCache(address) {
    const { network } = phone;
    if (!network || !devicesAt(address).length) return;
    const now = u32(Date.now() / 1000);
    const heard = world.membersOf(network).filter(isBattery);
    const data = heard.flatMap(node => [...addressBytes(node.address), batteryPercent(node), ...now]);
    scheduler.sendFromDevice('onBatteryCacheStatus', { data });
  },
} satisfies Partial<MeshModule>;
