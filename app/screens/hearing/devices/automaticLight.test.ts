import { constant } from '../../../core/constant';
import { defaultRhythm } from '../../../core/home/groups';
import { editNet } from '../../../core/home/homes';
import { SyncStorage } from '../../../core/SyncStorage';
import { enterHome, entry } from '../../../mesh/testing';
import * as location from '../../../platform/location';
import { meshEvents } from '../../../platform/mesh';
import { recordCalls } from '../../../platform/mesh/testing';
import { onForeground } from '../../../platform/system/life';
import { keepPosition } from '../network/position';
import { openPage } from '../testing';
import { followAutomaticLight } from './automaticLight';

jest.mock('../../../platform/system/life', () => ({ onForeground: jest.fn(() => ({ remove() {} })) }));

const A = 'AA:00:00:00:00:01';
const B = 'AA:00:00:00:00:02';
const rhythm = { isRhythmOpen: true, rhythmData: defaultRhythm() };
const position = jest.spyOn(location, 'currentPosition');

let calls: ReturnType<typeof recordCalls>;
const lamps = () => calls.flatMap(call => (call[0] === 'setDeviceCtl' ? [call[1]] : []));
const place = (longitude: string, latitude: string) => {
  SyncStorage.putValue('longitude', longitude);
  SyncStorage.putValue('latitude', latitude);
};

beforeEach(() => {
  jest.useFakeTimers();
  calls = recordCalls();
  position.mockReset();
  Object.assign(constant, { MESH_DEMO: 0, JOIN_MESH: 0 });
  place('113.9', '22.5');
  enterHome({
    devices: [entry(A, { group: [0, 160], ...rhythm }), entry(B, { group: [0, 160] })],
    groups: [{ groupId: 160, name: 'Hall', sort: 0 }],
  });
});

const groupOn = { countrolType: 2, target: [160] };

describe('lamps that were switched on by a sensor show the light of their rhythm', () => {
  test('all of a group that has one', () => {
    openPage(followAutomaticLight);
    editNet(net => Object.assign(net.groups[0], rhythm));
    meshEvents.emit('onAutoOn', groupOn);
    expect(lamps()).toEqual([A, B]);
  });

  test('in any other group those that have one of their own', () => {
    openPage(followAutomaticLight);
    meshEvents.emit('onAutoOn', groupOn);
    expect([lamps(), calls[0]]).toEqual([[A], ['setGroupOnoff', 160, 1]]);
  });

  test('a single one', () => {
    openPage(followAutomaticLight);
    meshEvents.emit('onAutoOnCheckDynamic', { countrolType: 1, target: [1, 0, 0, 0, 0, 0xaa, 0] });
    expect(lamps()).toEqual([A]);
  });

  test('as soon as the phone knows where it is, which every such report has it find out', async () => {
    place('0', '0');
    position.mockResolvedValueOnce('refused').mockResolvedValueOnce({ longitude: 8.5, latitude: 47.4 });
    openPage(keepPosition, followAutomaticLight);
    const report = async () => {
      meshEvents.emit('onAutoOn', groupOn);
      await jest.advanceTimersByTimeAsync(0);
      return lamps();
    };
    const timers = jest.getTimerCount();
    expect([await report(), jest.getTimerCount()]).toEqual([[], timers]);
    expect(await report()).toEqual([A]);
  });
});

test('a group without a rhythm is shown as on at once, and nothing waits for a position', () => {
  place('0', '0');
  editNet(net => Object.assign(net.devices[0], { isRhythmOpen: false }));
  openPage(followAutomaticLight);
  const timers = jest.getTimerCount();
  meshEvents.emit('onAutoOn', groupOn);
  expect([calls[0], jest.getTimerCount()]).toEqual([['setGroupOnoff', 160, 1], timers]);
});

describe('the position', () => {
  const join = async () => {
    meshEvents.emit('onMeshStatus', 1);
    await jest.advanceTimersByTimeAsync(0);
  };

  test('is asked again after a pause when no fix came, and the last good one stays', async () => {
    position.mockResolvedValueOnce('failed').mockResolvedValueOnce({ longitude: 8.5, latitude: 47.4 });
    const home = openPage(keepPosition);
    await join();
    expect([SyncStorage.getText('longitude'), home.state.dialog]).toEqual(['113.9', 'location']);
    await jest.advanceTimersByTimeAsync(59_000);
    expect(position).toHaveBeenCalledTimes(1);
    await jest.advanceTimersByTimeAsync(1000);
    expect([SyncStorage.getText('longitude'), SyncStorage.getText('latitude')]).toEqual(['8.5', '47.4']);
    expect(home.state.dialog).toBeUndefined();
  });

  test('is not asked again when the user refused it, who is told once', async () => {
    place('0', '0');
    position.mockResolvedValue('refused');
    const home = openPage(keepPosition);
    await join();
    expect(home.state.dialog).toBe('location');
    home.setState({ dialog: undefined });
    await jest.advanceTimersByTimeAsync(600_000);
    await join();
    expect([position.mock.calls.length, home.state.dialog]).toEqual([2, undefined]);

    const allowed = jest.spyOn(location, 'isLocationAllowed').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
    const returns = jest.mocked(onForeground).mock.lastCall?.[0];
    for (const calls of [2, 3]) {
      returns?.(true);
      await jest.advanceTimersByTimeAsync(0);
      expect(position).toHaveBeenCalledTimes(calls);
    }
    expect(allowed).toHaveBeenCalledTimes(2);
  });
});
