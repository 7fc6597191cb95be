/*
 * Answers the app's beacon, signal threshold and tag calls for the simulated mesh. Beacon calls
 * pass through one selection that leaves battery devices out; those that change something save it
 * in the node's settings before they report DONE, so a later check reads it back. The threshold
 * belongs to the network instead and needs a connection.
 */
import type { Address, MeshModule } from '../../contract';
import { byte } from '../bytes';
import { listedDevices } from '../managing/devices';
import { phone } from '../phone';
import { devicesAt, isBattery, isLost } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';
import { DONE, toBytes } from './settings';

const beaconsAt = (address: Address) => devicesAt(address).filter(node => !isBattery(node));

export const beacons = {
  setMeshRssi(_address, rssi) {
    const network = phone.connectedTo();
    if (!network || isLost()) return;
    network.signalThreshold = rssi;
    world.save(network);
  },
  getMeshRssi() {
    const network = phone.connectedTo();
    if (network && !isLost()) scheduler.sendFromDevice('onSettingRssiGot', { setting_rssi: network.signalThreshold });
  },

  beaconCheck(address) {
    for (const { vAddr, settings } of beaconsAt(address)) {
      // The mode is kept as a list of one byte, and a device that was never started counts as mode
      // 0. In that mode the frame stays stored but is left out of the report.
      const [mode] = settings.beaconMode ?? [0];
      const advData = mode ? settings.beaconFrame : undefined;
      scheduler.sendFromDevice('onBeaconCheck', { addr: vAddr, mode, advData });
    }
  },
  beaconConfig(address, _interval, _mode, frame) {
    for (const node of beaconsAt(address)) {
      node.settings.beaconFrame = toBytes(frame);
      world.save(node);
      scheduler.sendFromDevice('onBeaconConfig', { status: DONE, addr: node.vAddr });
    }
  },
  beaconStart(address, mode) {
    for (const node of beaconsAt(address)) {
      node.settings.beaconMode = [byte(mode)];
      world.save(node);
      scheduler.sendFromDevice('onBeaconStart', { status: DONE, addr: node.vAddr });
    }
  },

  apiTagSyncSet() {},
  /** A tag is carried around close to the first devices of the network. */
  apiTagFind() {
    // The first three places give 300, 600 and 900 ms; fewer devices give fewer reports.
    for (const [place, node] of listedDevices().slice(0, 3).entries()) {
      phone.later(300 * (place + 1), () => scheduler.send('onTagFound', node.address));
    }
  },
} satisfies Partial<MeshModule>;
