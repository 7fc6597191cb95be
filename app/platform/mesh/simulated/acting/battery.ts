import type { MeshModule } from '../../contract';
import { addressBytes, u32 } from '../bytes';
import type { Node } from '../node';
import { phone } from '../phone';
import { productOf } from '../products';
import { answer, devicesAt, EVERYBODY, isBattery, putToSleep } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';

const batteryPercent = ({ vAddr }: Node) => 60 + (vAddr[0] % 40);

/** A battery device says that it listens now. */
export function announce(node: Node) {
  const { appId, companyId } = productOf(node);
  const [verMajor, verMinor] = node.version;
  scheduler.sendFromDevice('onLowPowerDeviceFound', {
    btAddr: node.address,
    productId: node.productId,
    companyId,
    appid: appId,
    verMajor,
    verMinor,
    profileVer: node.profileVersion,
  });
}

export const battery = {
  pingLowPowerAll: () => devicesAt(EVERYBODY).filter(isBattery).forEach(announce),
  pingLowPower: address => devicesAt(address).filter(isBattery).forEach(announce),
  lowPowerGoSleep: address => devicesAt(address).forEach(putToSleep),
  getBattery(address) {
    for (const node of devicesAt(address).filter(isBattery)) {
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
