import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { type Navigation, Screen } from '../../../core/screen/Screen';
import { device } from '../../../mesh/testing';
import { DeviceValues } from './DeviceValues';
import { type Heard, hearDevice } from './hearDevice';

const [A, B] = ['AA:00:00:00:00:01', 'AA:00:00:00:00:02'];

class Settings extends Screen {
  state = {};
  readonly values = new DeviceValues<{ current: number; range: number[] }>(this);
}

const open = () => new Settings(undefined, {} as Navigation);

test.each<[Heard, string[]]>([
  [A, [A, A]],
  [{ controlId: B, isGroup: false }, [B]],
  [{ controlId: 100, isGroup: true }, [B]],
  ['', []],
])('who hears %j gets the answers of %j', (heard, senders) => {
  constant.ALL_DEVICES = [device(A, 69, { vAddr: [1, 2, 3, 4] })];
  constant.ALL_DEVICES_UNITS = [
    { controlId: A, index: 0, group: [0] },
    { controlId: B, index: 1, group: [0, 100] },
  ] as DeviceUnit[];
  const screen = open();
  const got: string[] = [];
  hearDevice(screen, heard, appEvents, { get_current: (_, btAddr) => got.push(btAddr) });

  appEvents.emit('get_current', { srcType: 2, addr: [1, 0, 0, 0, 0, 0xaa], current: 1 });
  appEvents.emit('get_current', { srcType: 4, addr: [1, 2, 3, 4], current: 1 });
  appEvents.emit('get_current', { srcType: 2, addr: [2, 0, 0, 0, 0, 0xaa], current: 1 });
  appEvents.emit('get_current', { srcType: 4, addr: [9, 9, 9, 9], current: 1 });
  screen.end();
  expect(got).toEqual(senders);
});

test('an answer never replaces a choice, and only what differs from the device is a change', () => {
  const { values } = open();
  expect([values.now, values.changes]).toEqual([{}, {}]);

  values.choose({ current: 150, range: [0, 50] });
  values.read({ current: 350, range: [0, 50] });
  expect([values.now.current, values.changes]).toEqual([150, { current: 150 }]);

  values.release('current');
  expect([values.now.current, values.changes]).toEqual([350, {}]);
});
