import { constant } from '../../core/constant';
import { SyncStorage } from '../../core/SyncStorage';
import { currentPosition } from '../../platform/location';
import { followHomePosition, storedHomePosition } from './homePosition';

jest.mock('../../platform/location');

const munich = { longitude: 11.6, latitude: 48.1 };
const oslo = { longitude: 10.7, latitude: 59.9 };

function follow(fix: Awaited<ReturnType<typeof currentPosition>>) {
  jest.mocked(currentPosition).mockResolvedValue(fix);
  const visit = { told: [] as object[], end: () => {} };
  followHomePosition({ untilEnd: end => (visit.end = end) }, position => visit.told.push(position));
  return visit;
}

beforeEach(() => {
  for (const prefix of ['', 'flat', 'cabin']) SyncStorage.putValue(`${prefix}longitude`, '');
  constant.UUID = 'flat';
});

test("a home keeps its own place, and one without takes the phone's last", async () => {
  const first = follow(munich);
  expect(first.told).toEqual([]);
  await Promise.resolve();

  constant.UUID = 'cabin';
  const second = follow(oslo);
  await Promise.resolve();
  expect(second.told).toMatchObject([munich, oslo]);

  constant.UUID = 'flat';
  const third = follow('refused');
  await Promise.resolve();
  expect(third.told).toMatchObject([munich]);
});

test('a fix that comes after the screen has closed is kept, but not told', async () => {
  const visit = follow(munich);
  visit.end();
  await Promise.resolve();
  expect(visit.told).toEqual([]);
  expect(storedHomePosition()).toMatchObject(munich);
});
