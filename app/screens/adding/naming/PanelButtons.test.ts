import { ZiRuzUdi } from '../../../platform/mesh';
import { addressBytes } from '../../../platform/mesh/simulated/bytes';
import type { ProductName } from '../../../platform/mesh/simulated/products';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import type { Adding } from '../Adding';
import { add, openPage, said, wait } from '../testing';

let adding: Adding;
const lamp = () => simulation.device(mesh.addressOf('Spotlights')).units[0].light;

/** Adds a remote to the living room; its buttons are set up next. */
async function settle(product: ProductName) {
  const remote = simulation.place(product);
  await add(adding, remote);
  await wait(5000);
  adding.change('naming', { name: 'Remote' });
  adding.naming.save(false);
  await wait(50);
  return remote;
}

beforeEach(async () => {
  adding = await openPage();
});

test.each([
  ['sixKeyRemote', 10, 5],
  ['elevenKeyRemote', 6, 0],
  ['fourKeyRemote', undefined, 0],
] as const)('the buttons of a %s drive its room', async (product, count, toggle) => {
  const remote = await settle(product);
  expect(adding.dialogOf('buttons')?.count).toBe(count);
  await wait(3000);
  expect([adding.state.dialog, said()]).toEqual([undefined, 'Successful operation']);
  lamp().on = true;
  simulation.press(remote, toggle);
  await wait();
  expect(lamp().on).toBe(false);
});

test('a panel that has fallen asleep goes on when it is pressed', async () => {
  const remote = await settle('sixKeyRemote');
  await wait(100);
  ZiRuzUdi.lowPowerGoSleep(addressBytes(remote), 3);
  await wait(4000);
  const { done = 0 } = adding.dialogOf('buttons') ?? {};
  expect(adding.dialogOf('buttons')).toMatchObject({ isSilent: true });
  expect(done).toBeGreaterThan(0);
  simulation.press(remote);
  await wait(6000);
  expect([adding.state.dialog, said()]).toEqual([undefined, 'Successful operation']);
});

test('a panel that stays silent is given up after a minute', async () => {
  const remote = await settle('sixKeyRemote');
  simulation.silence(remote);
  await wait(59_000);
  expect(adding.dialogOf('buttons')).toMatchObject({ isSilent: true });
  await wait(4000);
  expect(adding.state.dialog).toBeUndefined();
  expect(said()).toContain('not responding');
});
