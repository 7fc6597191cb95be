import { constant } from '../../../core/constant';
import { meshEvents } from '../../../platform/mesh';
import type { Bytes } from '../../../platform/mesh/contract';
import type { Adding } from '../Adding';
import { newcomer, openPage, said, wait } from '../testing';

let adding: Adding;
const search = () => adding.dialogOf('search');
const lamp = () => {
  const device = search()?.found.find(({ pid }) => pid === 94);
  if (!device) throw new Error('The lamp has not been found');
  return device;
};

beforeEach(async () => {
  adding = await openPage();
  adding.search.start('relay');
});

test('another device lights up the lamp and invites it, while the phone stays in its network', async () => {
  await wait(6000);
  expect(search()).toMatchObject({ isOver: true, isLinked: true });
  adding.search.blink(lamp());
  expect(newcomer(94).units[0].light.on).toBe(true);
  adding.search.choose(lamp().btAddr);
  adding.search.confirm();
  expect(constant.JOIN_MESH).toBe(1);
  await wait(3000);
  expect(adding.dialogOf('naming')).toMatchObject({ pid: 94 });
});

test('packets name the lamp and are numbered, sixteen from each random base', async () => {
  const sent: Bytes[] = [];
  adding.listen(meshEvents, 'onDataSent', ({ data }) => sent.push(data));
  jest.spyOn(Math, 'random').mockReturnValue(0.7);
  await wait(6000);
  const { btAddr } = lamp();
  for (let packet = 0; packet < 17; packet += 1) adding.search.blink(lamp());
  await wait();
  const target = btAddr
    .split(':')
    .reverse()
    .map(byte => Number.parseInt(byte, 16));
  // 0.7 gives the digit b.
  expect(sent[0]).toEqual([0xb0, 0x0b, 192, 254, ...target, 0x62, 3, 255, 255]);
  expect(sent[1]).toEqual([0xb1, 0x0b, 192, 254, ...target, 0x62, 3, 0, 0]);
  expect([sent[15][0], sent[16][0]]).toEqual([0xbf, 0xb0]);
  jest.restoreAllMocks();
});

test('a link that is lost is opened again after a pause; meanwhile nothing is sent', async () => {
  await wait(6000);
  meshEvents.emit('onDeviceStatusChanged', { status: 1 });
  adding.search.choose(lamp().btAddr);
  adding.search.confirm();
  expect(said()).toBe('Disconnected');
  adding.search.blink(lamp());
  expect([said(), lamp().isLit, search()?.isLinked]).toEqual(['Disconnected', false, false]);
  await wait(900);
  expect(search()?.isLinked).toBe(false);
  await wait(500);
  expect(search()?.isLinked).toBe(true);
});
