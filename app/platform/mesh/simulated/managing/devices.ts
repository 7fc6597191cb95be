/*
 * Turns the nodes of the connected network into the lists that the app reads: full device beans,
 * unit states or groups. All three start from `listedDevices`, so they agree on which devices
 * exist. Other modules call `sendNewDeviceList` after devices came or went, and `sendDeviceList`
 * serves plain requests.
 */
import type { DeviceBean, MeshModule, UnitInfo, UnitStatus } from '../../contract';
import type { Light } from '../light';
import type { Network } from '../network';
import type { Node, Unit } from '../node';
import { phone } from '../phone';
import { productOf } from '../products';
import { isBattery } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';

/** What the phone takes the unit to show. */
const lightOf = (unit: Unit) => unit.assumed ?? unit.light;

/**
 * Lightness is passed in apart from the light, so that one colour can be told both as it shows now
 * and as it will come back.
 */
const colours = ({ hue, saturation, temperature, deltaUv }: Light, lightness: number) => ({
  hsl: { hue, saturation, lightness },
  ctl: { temperature, lightness, deltaUv },
});

function unitInfo(unit: Unit): UnitInfo {
  const light = lightOf(unit);
  // A unit that was switched off at level 30000 tells level 0 here and 30000 as `restoreLevel`.
  const level = light.on ? light.level : 0;
  const restored = colours(light, light.level);
  return {
    groupList: unit.groups,
    onoff: light.on,
    functionId: light.functionId,
    level,
    restoreLevel: light.level,
    ...colours(light, level),
    restoreHsl: restored.hsl,
    restoreCtl: restored.ctl,
  };
}

function unitStatus(unit: Unit, index: number): UnitStatus {
  // `on` and `level` are taken out because the status tells them differently: `on` as the number
  // `onoff`, and `level` as 0 while the unit is off. The rest is spread in unchanged.
  const { on, level, ...light } = lightOf(unit);
  return { unit: index, onoff: Number(on), level: on ? level : 0, ...light };
}

export function deviceBean(node: Node): DeviceBean {
  const { appId, companyId } = productOf(node);
  const [versionMajor, versionMinor] = node.version;
  return {
    btAddrStr: node.address,
    vAddr: node.vAddr,
    deviceName: node.stored.name ?? '',
    appId,
    productId: node.productId,
    companyId,
    ver: `${appId} ${versionMajor}.${versionMinor}`,
    versionMajor,
    versionMinor,
    profileVer: node.profileVersion,
    rssi: signalOf(node),
    deleted: false,
    supportStorage: node.supportStorage,
    unitInfoList: node.units.map(unitInfo),
  };
}

/** In dBm; every device has its own distance. */
export const signalOf = (node: Node) => (node.found ? -30 : -41 - (node.vAddr[0] % 18));

/**
 * Unplugged devices count here, unlike in `listedDevices`. `reset` relies on this: a network keeps
 * its names as long as one mains device belongs to it, plugged in or not.
 */
export const mainsDevices = (network: Network) => world.membersOf(network).filter(node => !isBattery(node));

/** The devices that the phone lists. Battery devices sleep, and become known when they wake. */
export function listedDevices() {
  // Without a connection, or once the list was cleared, this gives an empty array, so callers send
  // an empty list rather than none.
  const network = phone.connectedTo();
  return network && !phone.listCleared ? mainsDevices(network).filter(node => !node.isUnplugged) : [];
}

/**
 * Gives an object with the address as key and one entry per unit, in the order of the units.
 */
const byAddress = <Entry>(entry: (unit: Unit, index: number) => Entry) =>
  Object.fromEntries(listedDevices().map(node => [node.address, node.units.map(entry)]));

export function sendDeviceList() {
  // Marks in `outdated` end with each full list, whoever asked for it.
  phone.outdated.clear();
  scheduler.send('allDevices', listedDevices().map(deviceBean));
}

/** Tells the app that devices came or went. */
export function sendNewDeviceList() {
  // The number goes out before the list it belongs to; the tests expect this order.
  scheduler.send('deviceNum', listedDevices().length);
  sendDeviceList();
}

export const devices = {
  allDevices: sendDeviceList,
  allDevicesStatus: () => scheduler.send('allDevicesStatus', byAddress(unitStatus)),
  allDevicesGroup: () =>
    scheduler.send(
      'allDevicesGroup',
      byAddress((unit, index) => ({ unit: index, groups: unit.groups })),
    ),
  sendDeviceConfigChanged: sendDeviceList,
  API_clear_list() {
    // Sends no event and leaves the devices in their network; later lists are empty while this is
    // set.
    phone.listCleared = true;
  },
  setDeviceNum() {},
} satisfies Partial<MeshModule>;
