import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { enterHome } from '../../../mesh/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { handedOn, mount } from '../../common/settings/testing';
import { CurtainControl } from './CurtainControl';
import { StrokeSetting } from './StrokeSetting';

const btAddr = 'AA:00:00:00:00:01';
const item = { controlId: btAddr, index: 0, isGroup: false, name: 'Blind' };
const calls = recordCalls();
const callback = jest.fn();
jest.spyOn(console, 'log').mockImplementation();

const report = (...rows: Partial<ControlRow>[]) => appEvents.emit('all_devices', rows as ControlRow[]);

beforeEach(() => {
  enterHome();
  calls.length = 0;
});

test('of a curtain that never reported only what the user set goes back', () => {
  const screen = mount(CurtainControl, { item, tag: 'SceneDetails', callback });
  report({ controlId: 'AA:00:00:00:00:02', level: 80, angle: 10 });
  screen.turn(59);
  screen.editDelay();
  handedOn().callback(1500);
  screen.end();
  expect(calls.map(call => call.slice(2, 4))).toEqual([[1, 33 * 655]]);
  expect(callback.mock.lastCall).toStrictEqual([
    { controlId: btAddr, isGroup: false, unitIndex: 0, angle: 33, delayTime: 1500 },
  ]);
});

test('a list without news of the curtain leaves the sliders alone', () => {
  const screen = mount(CurtainControl, { item, tag: 'Page3', callback });
  report({ controlId: btAddr, level: 20, angle: 50 });
  report();
  report({ controlId: btAddr, level: 65 });
  expect(screen.state).toMatchObject({ level: 65, angle: 50 });
  screen.end();
});

test('a roller curtain is run to a place, and keeps it as a limit', () => {
  const screen = mount(StrokeSetting, { btAddr, pid: 117, cid: 32771 });
  screen.move(40);
  screen.jog(true);
  screen.stop();
  screen.setLimit('upper');
  const sent = calls.map(call => (call[0] === 'vendorSend' ? call[4] : call[3]));
  expect([sent, screen.state.level]).toEqual([[40 * 655, [85, 3, 1], [85, 3, 3], [85, 3, 9, 1]], 0]);
});
