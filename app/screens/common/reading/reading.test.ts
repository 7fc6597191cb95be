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

test('an answer never replaces a choice, and what is spared is a choice only where it differs', () => {
  const screen = open();
  const values = new DeviceValues<{ current: number; range: number[] }>(screen, {}, ['range']);
  values.choose({ current: 150, range: [0, 50] });
  values.read({ current: 350, range: [0, 50] });
  expect([values.now.current, values.asChosen]).toEqual([150, { current: 150 }]);

  values.release('current');
  expect([values.now.current, values.asChosen]).toEqual([350, {}]);
});

test('a Save runs what carries a choice, and a choice stays one until all that carries it was taken', async () => {
  constant.JOIN_MESH = 1;
  const screen = open();
  const values = new DeviceValues<{ name: string; level: number; time: number }>(
    screen,
    { name: 'Lamp', level: 1, time: 1 },
    ['name'],
  );
  const refused = new Set(['both']);
  let written: string[] = [];
  const step = (label: string, ...of: (keyof typeof values.now)[]) => ({
    of,
    async write() {
      written.push(label);
      // The user goes on while it is written
      if (label === 'level') values.choose({ level: 3 });
      return !refused.has(label);
    },
  });
  async function save() {
    written = [];
    const steps = [step('always'), step('name', 'name'), step('level', 'level'), step('both', 'name', 'time')];
    return [await values.save(screen, steps), written, values.asRead, values.asChosen];
  }

  expect(await save()).toEqual([true, ['always'], { name: 'Lamp', level: 1, time: 1 }, {}]);
  values.choose({ name: 'Top lamp', level: 2 });
  const half = { name: 'Lamp', level: 2, time: 1 };
  expect(await save()).toEqual([false, ['always', 'name', 'level', 'both'], half, { name: 'Top lamp', level: 3 }]);

  // Typed back to what it was, it may still have to replace what was tried
  refused.clear();
  values.choose({ name: 'Lamp', level: 2 });
  values.release('level');
  expect(await save()).toEqual([true, ['always', 'name', 'both'], half, {}]);
});
