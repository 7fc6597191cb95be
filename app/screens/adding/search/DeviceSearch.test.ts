import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ScanDataEntry } from '../../../core/home/deviceTypes';
import type { Adding } from '../Adding';
import { newcomer, openPage, said, wait } from '../testing';

const found = (adding: Adding) => adding.dialogOf('search')?.found ?? [];
const report = (btAddr: string, type: number, rssi: number): ScanDataEntry => ({
  apperance: 0,
  btAddr,
  pid: 0,
  cid: 0,
  type,
  rssi,
});

test.each([
  ['light', [62, 94, 50]],
  ['curtain', [118]],
  ['sensor', [61, 58]],
] as const)('the page for each %s finds what belongs there', async (kind, products) => {
  const adding = await openPage(kind);
  adding.search.start('nearby');
  await wait();
  expect(found(adding).map(({ pid }) => pid)).toEqual(products);
});

test('what is held to the phone comes first, and can be told from the rest by its signals', async () => {
  const adding = await openPage();
  adding.search.start('nearby');
  await wait(100);
  const before = found(adding).map(({ btAddr }) => btAddr);
  const signals = {
    close: [-30, -32, -34, -36, -38, -40, -42, -44, -46, -48],
    far: [-35, -38, -41, -44, -47, -50, -53, -56, -59, -62],
  };
  for (const [btAddr, strengths] of Object.entries(signals)) {
    for (const rssi of strengths) appEvents.emit('scan_data', report(btAddr, 0, rssi));
  }
  appEvents.emit('scan_data', report(before[2], 0, -55));
  await wait(3000);
  const lamp = newcomer(160).address;
  expect(found(adding).map(({ btAddr }) => btAddr)).toEqual([before[2], lamp, 'close', before[0], before[1]]);
  expect(found(adding)[2].rssi).toBe(-40);
});

test('a lamp is lit up to see which one it is, and darkened again', async () => {
  const adding = await openPage();
  const lamp = newcomer(62);
  adding.search.start('nearby');
  await wait();
  const { light } = lamp.units[0];
  const states = [];
  for (let press = 0; press < 2; press += 1) {
    adding.search.blink(found(adding)[0]);
    states.push([found(adding)[0].isLit, newcomer(62).units[0].light.on]);
  }
  expect([light.on, ...states]).toEqual([false, [true, true], [false, false]]);
});

test('one device at most is chosen, and without one nothing is added', async () => {
  const adding = await openPage();
  adding.search.start('nearby');
  await wait();
  const [one, other] = found(adding);
  const chosen = [one, other, other].map(({ btAddr }) => {
    adding.search.choose(btAddr);
    return adding.dialogOf('search')?.chosen;
  });
  expect(chosen).toEqual([one.btAddr, other.btAddr, undefined]);
  adding.search.confirm();
  expect([said(), adding.state.dialog?.kind]).toEqual(['Please choose', 'search']);
});

test.each(['close', 'end'] as const)('the phone returns into its network when nothing was added (%s)', async leave => {
  const adding = await openPage();
  adding.search.start('nearby');
  await wait();
  expect([constant.JOIN_MESH, constant.IS_SCAN_DEVICE]).toEqual([0, true]);
  adding[leave]();
  await wait();
  expect([constant.JOIN_MESH, constant.IS_SCAN_DEVICE]).toEqual([1, false]);
});

test.each(['curtain', 'sensor'] as const)('no theme ends the search for a %s', async kind => {
  const adding = await openPage(kind);
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  adding.search.start('nearby');
  await wait(20_000);
  expect(adding.dialogOf('search')?.isOver).toBe(false);
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
});

test('some themes list only the strongest lamps, and search again when they are asked to', async () => {
  const adding = await openPage();
  constant.THEME_UID = constant.ORVINE_THEME_UID;
  constant.SCAN_DEVICE_NUM = 2;
  adding.search.start('nearby');
  await wait(10_000);
  const strengths = found(adding).map(({ rssi = 0 }) => rssi);
  expect(strengths).toEqual([...strengths].sort((a, b) => b - a));
  expect(adding.dialogOf('search')).toMatchObject({ isOver: true, found: { length: 2 } });
  adding.search.listen();
  await wait();
  expect(adding.dialogOf('search')).toMatchObject({ isOver: false, found: { length: 3 } });
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
  constant.SCAN_DEVICE_NUM = 10;
});
