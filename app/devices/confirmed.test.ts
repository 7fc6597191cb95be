/*
 * Plays silent and answering devices against `confirmAll` and `confirm`. Each write notes its
 * address in `sent`, `answer` emits the reply of one device, and the fake clock is stepped by
 * hand, so order and time of the repeats can be checked. An answer has to be emitted after the
 * send that it belongs to, because a write is listened for only while it is on its way.
 */
import { appEvents } from '../core/events';
import { meshEvents } from '../platform/mesh';
import { addressBytes } from '../platform/mesh/simulated/bytes';
import { confirm, confirmAll, deviceWrite } from './confirmed';

const [A, B, C] = ['11:22:33:44:55:01', '11:22:33:44:55:02', '11:22:33:44:55:03'];

let sent: string[];
const writeOf = (btAddr: string) =>
  deviceWrite(
    btAddr,
    () => sent.push(btAddr),
    'onDeviceDeleted',
    ({ status }) => status === 0,
  );
const answer = (btAddr: string, status = 0) =>
  meshEvents.emit('onDeviceDeleted', { srcType: 2, addr: addressBytes(btAddr), status });

beforeEach(() => {
  jest.useFakeTimers();
  sent = [];
});

test('one by one: a silent device gets three tries, and the others still get theirs', async () => {
  const progress: number[] = [];
  const failed = confirmAll([A, B, C], writeOf, { onProgress: done => progress.push(done) });
  // Neither answer counts: B isn't asked yet, and status 1 makes the verdict false, which doesn't
  // restart A's 3000 ms.
  answer(B);
  answer(A, 1);
  jest.advanceTimersByTime(8999);
  expect(sent).toEqual([A, A, A]);
  jest.advanceTimersByTime(1);
  answer(B);
  answer(C);
  expect([await failed, sent, progress]).toEqual([[A], [A, A, A, B, C], [1, 2, 3]]);
  expect(jest.getTimerCount()).toBe(0);
});

test('all at once: only the silent ones are repeated, and not while answers still come', async () => {
  const failed = confirmAll([A, B, C], writeOf, { together: true });
  jest.advanceTimersByTime(2000);
  answer(B);
  // B's answer at 2000 restarted the wait for all, so A and C are repeated at 5000 and not at
  // 3000.
  jest.advanceTimersByTime(2999);
  expect(sent).toEqual([A, B, C]);
  jest.advanceTimersByTime(1);
  answer(C);
  // C's answer moved the deadline to 8000, when A gets its third try. It is given up at 11,000.
  jest.advanceTimersByTime(6000);
  expect([await failed, sent]).toEqual([[A], [A, B, C, A, C, A]]);
});

test('a series ends at its first failure', async () => {
  const isTaken = confirm([{ send: () => sent.push('unanswered') }, writeOf(A), writeOf(B)]);
  jest.advanceTimersByTime(30_000);
  expect([await isTaken, sent]).toEqual([false, ['unanswered', A, A, A]]);
});

test('an item with several writes is done when each was taken, in their order', async () => {
  const failed = confirmAll(
    [
      [A, B],
      [C, A],
    ],
    devices => devices.map(writeOf),
    { together: true },
  );
  // Too early, as the first item still waits for A. The next answer sends its B, but leaves the
  // second item waiting for C.
  answer(B);
  answer(A);
  jest.advanceTimersByTime(3000);
  answer(C);
  answer(B);
  jest.advanceTimersByTime(9000);
  expect([await failed, sent]).toEqual([[[C, A]], [A, C, B, B, C, A, A, A]]);
});

test('items of one device take turns, and a silent device is given up with all of them', async () => {
  const order: string[] = [];
  const items = ['A1', 'A2', 'B1', 'B2'];
  const addressOf = (item: string) => (item.startsWith('A') ? A : B);
  const turns = { together: true, turnOf: addressOf, onConfirmed: (item: string) => order.push(item) };
  const failed = confirmAll(items, item => writeOf(addressOf(item)), turns);
  expect(sent).toEqual([A, B]);
  answer(B);
  answer(B);
  // A1 uses up its three tries, and A2 leaves the queue without being sent.
  jest.advanceTimersByTime(9000);
  expect([await failed, order, sent]).toEqual([
    ['A1', 'A2'],
    ['B1', 'B2'],
    [A, B, B, A, A],
  ]);
});

test('nothing is sent into the next network', async () => {
  const failed = confirmAll([A, B, C], writeOf);
  answer(A);
  // B was sent and C wasn't, yet both come back as failed.
  appEvents.emit('join_mesh', '21222324');
  jest.advanceTimersByTime(30_000);
  expect([await failed, sent]).toEqual([
    [B, C],
    [A, B],
  ]);
});
