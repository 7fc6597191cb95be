/*
 * Sends vendor messages through ZiRuzUdi to simulated devices and compares the events that come
 * back. The mesh is started and the home joined before each test; a product under test is then
 * placed and added, and its replies are collected with mesh.answers or mesh.next. Settings written
 * by one message are read back by a later one, so the order of the messages matters. Whole event
 * lists are compared in places, so events of an earlier step have to be collected before the next
 * message goes out.
 */
import { crc32 } from '../../../crc32';
import { ZiRuzUdi } from '../..';
import { addressBytes, readI32, u16 } from '../bytes';
import type { ProductName } from '../products';
import { simulation } from '../simulation';
import { mesh } from '../testing';

beforeEach(async () => {
  mesh.start();
  // Later tests address group 3, the worktop light and the curtain without placing them, so they
  // rely on this home.
  await mesh.joinHome();
});

/** Puts a device of that kind into the phone's network. */
async function join(product: ProductName) {
  const address = simulation.place(product);
  ZiRuzUdi.addSingleDevice(address);
  // Takes the events of joining off the queue; otherwise they would show up among the replies that
  // a test compares.
  await mesh.answers();
  return addressBytes(address);
}

/**
 * Splitting " 31 254 " leaves empty texts at its ends, which Number would turn into zeros. The
 * filter drops them but keeps the text "0", and a side with nothing on it becomes an empty list.
 */
const bytesOf = (text: string) => text.split(' ').filter(Boolean).map(Number);

/** Messages on one op and their answers, in their order: "sent > answered, sent > answered". */
it.each<[ProductName, op: number, answerOpcode: number, talk: string]>([
  ['whiteDriver', 5, 0x8005, '29 > 31 254 63 0, 65 > 67 254 1 2 1 2, 66 2 1 > 67 0, 65 > 67 254 1 2 2 1'],
  ['whiteDriver', 5, 0x8005, '81 > 83 254 160 15 0 0, 82 128 62 0 0 > 83 0, 81 > 83 254 128 62 0 0'],
  ['currentDriver', 5, 0x8005, '35 > 37 254 44 1, 36 250 0 > 37 0, 35 > 37 254 250 0'],
  ['sensorLamp', 14, 0x800e, '0 > 3 0, 1 4 >, 0 > 3 4'],
  ['sensorDeskLamp', 5, 0x8005, '93 > 95 254 0 0 44 1, 94 >, 93 > 95 254 0 0 164 1'],
  ['twoTemperatureLamp', 5, 0x8005, '50 > 52 254 0, 51 2 > 52 254 2, 87 3 > 88 254 3, 86 > 88 254 3'],

  ['backlitPanel', 5, 0x8005, '7 1 0 2 0 >, 8 0 0 >, 9 5 0 >, 10 > 11 1 0 2 0 0 0 5 0'],
  ['backlitPanel', 5, 0x8005, '12 > 14 254 0 0 0 0, 13 22 30 6 0 >, 12 > 14 254 22 30 6 0'],
  ['backlitPanel', 5, 0x8005, '32 > 34 1 0, 33 0 1 > 34 0 1, 32 > 34 0 1'],
  ['backlitPanel', 5, 0x8005, '69 22 0 6 0 > 70 0, 68 > 70 254 22 0 6 0, 72 255 > 73 0, 71 > 73 254 255'],
  ['twoColourPanel', 5, 0x8005, '126 1 2 3 4 5 6 > 127 0, 125 > 127 254 1 2 3 4 5 6'],
  ['backlitPanel', 32761, 0xfffb, '3 > 3 255 0'],
  ['backlitPanel', 32762, 0xfffb, '3 131 0 > 0'],
  ['elevenKeyRemote', 5, 0xfffc, `1 > ${'255 '.repeat(11)}`],
  ['sixKeyRemote', 5, 0x8005, `134 > 135 0 0 0 0 128 81 1 0 ${'0 '.repeat(40)}`],
  ['lightHeadRemote', 20, 0x8014, '0 > 2 255 255 255 255 255 255 255 255 255 255, 1 3 >, 0 > 2 3'],

  ['motionSensor', 5, 0x8005, '45 >, 24 1 7 0 >, 23 >'],
  ['switchSensor', 5, 0x8005, '30 26 0 > 31 0, 29 > 31 254 26 0'],
  ['radarSensor', 5, 0x8005, '112 1 2 0 3 0 4 0 5 0 6 7 0 > 113 0, 111 0 > 113 254 1 2 0 3 0 4 0 5 0 6 7 0'],
  ['presenceSensor', 5, 0x8005, '41 0 > 42 0, 40 > 42 254 0, 115 9 8 0 1 0 1 > 116 0, 114 > 116 254 9 8 0 1 0 1'],
  ['climateSensor', 0, 0x8000, '0 1 3 0 0 0 9 133 204 > 0 1 3 18 1 229 0 224 0 0 0 0 0 0 0 0 0 0 0 0 1 64 0 0'],

  ['curtain', 5, 0x8005, '43 > 44'],
  ['gateway', 12, 0x800c, '0 1 65 1 66 > 1 1, 0 1 65 8 66 66 66 66 66 66 66 66 > 1 0, 20 > 21 0, 24 1 > 25, 20 > 21 1'],
  [
    'wifiGateway',
    12,
    0x800c,
    '6 0 1 56 > 7 1, 6 1 65 1 65 > 7 2, 8 > 9 0 0, 6 1 65 2 56 48 > 7 0, 8 > 9 1 65 2 56 48, 14 > 15 25 241 2 3',
  ],
  ['platformGateway', 5, 0x8005, '20 > 22 254 1, 21 1 2 > 22 0, 20 > 22 254 0, 26 > 28 0, 38 > 39'],

  ['lightHead', 98292, 0xfff5, '3 1 90 0 > 3 0 0 0 3 1 90 0 0 2 30 0'],
  ['sunTrackingLight', 33, 0x8021, '1 0 0 0 0 0 0 0 0 > 2 0, 4 1 5 0 > 5 0, 3 > 5 254 1 5 0, 12 > 13 0, 17 1 >'],
  ['sunTrackingLight', 33, 0x8021, '20 44 1 >, 21 > 22 254 44 1, 24 > 25 254 0 0, 26 0 >, 15 > 16 254 0'],
])('%s answers on op %i', async (product, op, answerOpcode, talk) => {
  // One device serves the whole row, so exchanges build on each other: after "36 250 0" the
  // current driver answers 35 with 250 0 in place of 44 1.
  const address = await join(product);
  for (const exchange of talk.split(',')) {
    const [sent, answer] = exchange.split('>').map(bytesOf);
    ZiRuzUdi.vendorSend(address, 0, op, sent);
    // Events carry the opcode as a signed number of 16 bits: 0x8005 is 32773 and arrives as
    // -32763.
    const opcode = answerOpcode > 0x7fff ? answerOpcode - 0x10000 : answerOpcode;
    const reply = { srcType: 2, addr: address, status: 0, opcode, data: answer };
    // An empty right side demands silence, and a second reply to one message would fail as well.
    expect(await mesh.answers()).toEqual(answer.length ? [['onVendorDataReceived', reply]] : []);
  }
});

it('a group hears vendor messages; its sensor lamps answer, the others are silent', async () => {
  ZiRuzUdi.vendorSendGroup(3, 14, [1, 6]);
  ZiRuzUdi.vendorSendGroup(3, 14, [0]);
  // This write gets no reply from the group; the question to the worktop light at the end shows
  // that it arrived nevertheless, as 44 1.
  ZiRuzUdi.vendorSendGroup(3, 5, [36, 44, 1]);
  const answers = (await mesh.answers()).map(([, reply]) => reply);
  // Two lamps answer with the mode 6 that was just written; -32754 is 0x800e with a sign.
  expect(answers).toEqual(Array(2).fill(expect.objectContaining({ opcode: -32754, data: [3, 6] })));
  ZiRuzUdi.vendorSend(addressBytes(mesh.addressOf('Worktop light')), 0, 5, [35]);
  expect(await mesh.next('onVendorDataReceived')).toMatchObject({ data: [37, 254, 44, 1] });
});

it('an old panel keeps a record for each of its keys', async () => {
  const panel = await join('oldPanel');
  const record = [7, 1, 0, 1, 2, 3, 4, 5, 6, 1, 0, 0, 0, 0, 0, 0];
  ZiRuzUdi.vendorSend(panel, 0, 5, [0, 2, ...record]);
  const { data } = await mesh.next('onVendorDataReceived');
  expect(data).toHaveLength(2 + 4 * 16);
  // Two bytes lead the answer and each record takes 16, so the record written for key 2 is the
  // third and begins at 2 + 32.
  expect(data.slice(2 + 32, 2 + 48)).toEqual(record);
});

it('a lamp sends the energy that it recorded, behind a check value', async () => {
  const lamp = await join('sensorLamp');
  const ask = async () => {
    // 98260 plus 0x8000 is 0x1ffd4, whose low 16 bits are the 0xffd4 under which the sensor lamp
    // sends its record.
    ZiRuzUdi.vendorSend(lamp, 0, 98260, [184, 10]);
    return (await mesh.answers()).map(([, reply]) => (reply as { data: number[] }).data);
  };
  // Without an energy setting the type falls back to OFF, which is answered by a single frame of
  // four zeros.
  expect(await ask()).toEqual([[0, 0, 0, 0]]);
  ZiRuzUdi.vendorSend(lamp, 0, 98257, [1, ...u16(60), 1, ...Array(32).fill(0)]);
  // Collects whatever the setting brings back, so that the next question sees frames of the record
  // alone.
  await mesh.answers();
  const [start, ...frames] = await ask();
  // Taking the last frame off leaves only data frames for the check below. A day of 24 readings of
  // two bytes makes 48 bytes, which fit in one frame of 64.
  const end = frames.pop() ?? [];
  // The refusal also begins with 0, so only a byte other than zero tells the start of a record
  // from it.
  expect(start[0] === 0 && start.some(Boolean)).toBe(true);
  // The check value follows the leading 2 of the last frame and covers the readings alone, without
  // the four bytes that lead each data frame.
  expect(readI32(end, 1)).toBe(crc32(frames.flatMap(frame => frame.slice(4))));
});

it('a product that changed is listed anew', async () => {
  const driver = await join('whiteDriver');
  ZiRuzUdi.vendorSend(driver, 0, 5, [30, 81, 0]);
  ZiRuzUdi.ping(driver);
  ZiRuzUdi.vendorSend(driver, 0, 5, [50]);
  const events = await mesh.answers();
  // The new list has to arrive once, between the replies to the two vendor messages.
  expect(events.map(([name]) => name)).toEqual(['onVendorDataReceived', 'allDevices', 'onVendorDataReceived']);
  expect(events[1][1]).toContainEqual(expect.objectContaining({ productId: 81 }));
});

it('channels are driven by messages of their own, and curtains stopped', async () => {
  const controller = await join('channelController');
  // The level is 238 + 127 * 256 = 32750, and the 2 picks the third channel, counted from 0.
  ZiRuzUdi.vendorSend(controller, 0, 26, [5, 2, 238, 127]);
  ZiRuzUdi.vendorSend(addressBytes(mesh.addressOf('Curtain')), 0, 4099, []);
  ZiRuzUdi.allDevicesStatus();
  const [dimmed, stopped, [, states]] = await mesh.answers();
  expect([dimmed[0], stopped[0]]).toEqual(['onLevelStatus', 'onLevelStatus']);
  // The list must have exactly three channels in this order, so the message may not have touched
  // the first two.
  expect(Object.values(states as object)).toContainEqual(
    [0, 0, 32750].map(level => expect.objectContaining({ level })),
  );
});
