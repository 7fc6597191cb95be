/*
 * Checks firmware updates over both ways: through the network for mains devices, and over a direct
 * link for battery devices. The direct way starts with `connect`, after which `write` sends a
 * packet and gives back the device's reply. Two protocols are played through, one that ends with a
 * check value and one in which the device asks for blocks.
 */
import { ZiRuzUdi } from '../..';
import type { Bytes } from '../../contract';
import { addressBytes, u32 } from '../bytes';
import { simulation } from '../simulation';
import { mesh, outline } from '../testing';

beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
});

it('updates the mains devices of one app id, which then show the new version', async () => {
  // The file name carries app id and version: 61700 and 2.5, which the curtain shows afterwards as
  // "61700 2.5".
  ZiRuzUdi.otaUpdate('/files/', '61700_2_5.bin', 30);
  const events = await mesh.answers();
  const percents = events.flatMap(([name, payload]) => (name === 'onOtaStatus' ? payload.percent : []));
  // Equal to its own sorted copy, so the progress never falls.
  expect(percents).toEqual([...percents].sort((one, other) => one - other));
  expect(events.at(-2)).toEqual(['onOtaStatus', { status: 0, percent: 100 }]);
  const [name, devices] = events.at(-1) ?? [];
  expect(name).toBe('allDevices');
  expect(devices).toContainEqual(expect.objectContaining({ deviceName: 'Curtain', ver: '61700 2.5' }));
  // The floor lamp still has major version 1, so the update hasn't reached it.
  expect(devices).toContainEqual(expect.objectContaining({ deviceName: 'Floor lamp', versionMajor: 1 }));
});

describe('a battery device takes its firmware over a link of its own', () => {
  // Wakes a battery device and links the phone directly to it. The phone leaves the network before
  // it connects, hence `onMeshStatus 0` among the events.
  async function connect(name: string) {
    const address = mesh.addressOf(name);
    simulation.press(address);
    ZiRuzUdi.exitDevice(addressBytes(address));
    expect(await mesh.next('onDeviceExited')).toEqual({ srcType: 2, addr: addressBytes(address) });
    ZiRuzUdi.exitNet();
    ZiRuzUdi.connect(address, 'abcdefgh');
    const events = outline(await mesh.answers());
    // Earlier events may vary; the last four show that the link is ready for writing.
    expect(events.slice(-4)).toEqual(['onMeshStatus 0', 'onCharFound', 'onMtuChanged 180', 'onDeviceStatusChanged']);
    return address;
  }

  // Gives the data that the device sends back, or undefined where it stays silent. The first event
  // just echoes the packet.
  const write = async (characteristic: string, data: Bytes) => {
    // The image characteristic is written with the third argument true, the command
    // characteristics with false.
    const isImage = characteristic.startsWith('00006387');
    expect(ZiRuzUdi.sendPacket(data, 0, isImage, 'service', characteristic)).toBe(0);
    const [sent, received] = await mesh.answers();
    expect(sent).toEqual(['onDataSent', { uuid: characteristic, data }]);
    return received?.[1];
  };

  it('and compares its check value', async () => {
    const command = 'a3dd50bf-f7a7-4e99-838e-570a086c661b';
    const data = 'a2e86c7a-d961-4091-b74f-2409e72efe26';
    const uuid = command.toUpperCase();
    const sensor = await connect('Door sensor');
    const digits = [...'123456789'].map(digit => digit.charCodeAt(0));
    // A reply of [0] means that the step was taken.
    expect(await write(command, [1])).toEqual({ uuid, data: [0] });
    expect(await write(command, [2, ...u32(digits.length)])).toEqual({ uuid, data: [0] });
    expect(await write(data, digits)).toBeUndefined();
    // A wrong check value is turned down without ending the transfer: the right one still works
    // right after it.
    expect(await write(command, [3, 0, 0, 0, 0])).not.toEqual({ uuid, data: [0] });
    // The CRC-32 of the text "123456789" is 0xCBF43926, sent here with the lowest byte first.
    expect(await write(command, [3, 0x26, 0x39, 0xf4, 0xcb])).toEqual({ uuid, data: [0] });
    expect(simulation.device(sensor).version).toEqual([1, 9]);
  });

  it('or asks for it block by block', async () => {
    const command = '00006487-3c17-d293-8e48-14fe2e4da212';
    const data = '00006387-3c17-d293-8e48-14fe2e4da212';
    const uuid = command.toUpperCase();
    await connect('Remote');
    expect(await write(command, [1, ...Array(16).fill(7)])).toEqual({ uuid, data: [16, 1, 1] });
    expect(await write(command, [2, 7, 7, 12, 0, 0, 0])).toBeUndefined();
    // Half of the block gets no reply; after 2000 bytes the device answers with [17].
    expect(await write(data, Array(1000).fill(7))).toBeUndefined();
    expect(await write(data, Array(1000).fill(7))).toEqual({ uuid, data: [17] });
    expect(await write(command, [3, 7, 7])).toEqual({ uuid, data: [16, 3, 1] });
    // The last command brings no answer, so there is just the echo of the packet.
    expect(await write(command, [4])).toBeUndefined();
  });
});
