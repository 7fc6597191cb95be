import { appEvents } from '../../../core/events';
import { Loading } from '../../../core/screen/Loading';
import { addressBytes } from '../../../platform/mesh/simulated/bytes';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { said } from '../../testing';
import { inFurnishedHome, navigation, open, wait } from '../testing';
import { readLabel } from './deviceLabel';
import { ResetDevice } from './ResetDevice';
import { ScanDeviceByQR } from './ScanDeviceByQR';

inFurnishedHome();

const [ONE, OTHER] = ['C4:4F:33:AA:BB:01', 'C4:4F:33:AA:BB:02'];

test.each([
  ['c44f33aabb01', ONE],
  [ONE, ONE],
  ['C44F33AABB0', undefined],
  ['C44F33AABB0102', undefined],
  ['hello, world', undefined],
])('the label %s is %s', (text, address) => expect(readLabel(text)).toBe(address));

describe('a reset', () => {
  test('is asked for, lasts two seconds, and the phone returns when the screen is left', async () => {
    const calls = recordCalls();
    const screen = open(ResetDevice, undefined);
    screen.seen(ONE);
    screen.close();
    screen.seen(ONE);
    expect([screen.state.btAddr, calls]).toEqual([undefined, []]);
    screen.seen(OTHER);
    screen.reset();
    await wait(2000);
    expect(calls).toEqual([['exitNet'], ['resetDevice', addressBytes(OTHER)], ['stopAdvertise']]);
    screen.end();
    expect(calls.slice(3)).toEqual([['joinNet']]);
  });

  test('is stopped by leaving early', () => {
    const calls = recordCalls();
    const screen = open(ResetDevice, undefined);
    screen.seen(ONE);
    screen.reset();
    screen.end();
    expect(calls.slice(2)).toEqual([['stopAdvertise'], ['joinNet']]);
  });
});

describe('adding by label', () => {
  const callback = jest.fn();
  const scan = (text: string) => {
    callback.mockClear();
    const screen = open(ScanDeviceByQR, { tag: 'Page2', callback });
    screen.seen(text);
    return screen;
  };

  test('resets the device and hands it back as a new one', async () => {
    const btAddr = mesh.addressOf('Spotlights');
    scan(btAddr.toLowerCase());
    await wait(10_000);
    expect(simulation.device(btAddr).network).toBeUndefined();
    expect(callback.mock.calls).toEqual([[expect.objectContaining({ btAddr })]]);
    expect([navigation.goBack.mock.calls.length, Loading.tip.value]).toEqual([1, undefined]);
  });

  test('ends the scan for a device of another page', () => {
    const screen = scan(ONE);
    const calls = recordCalls();
    appEvents.emit('scan_data', { btAddr: OTHER, apperance: 1984, pid: 1, cid: 1 });
    appEvents.emit('scan_data', { btAddr: ONE, apperance: 1860, pid: 1, cid: 1 });
    expect([screen.state.apperance, callback.mock.calls, calls]).toEqual([1860, [], [['scanStopDevice']]]);
  });

  test('gives each label its own time, and then takes it again', async () => {
    const screen = scan(ONE);
    await wait(13_000);
    screen.seen(OTHER);
    await wait(14_000);
    expect([said(), Loading.tip.value]).toEqual([undefined, 'scan_device_by_qr_tips6']);
    await wait(1000);
    expect([said(), Loading.tip.value]).toEqual(['Add failed, please try again', undefined]);
    await wait(3000);
    screen.seen(OTHER);
    expect(Loading.tip.value).toBeDefined();
  });
});
