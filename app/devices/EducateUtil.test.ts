import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { currentNet } from '../core/home/homes';
import { I18n } from '../core/I18n';
import { schoolScenes } from '../core/stored';
import { device, enterHome } from '../mesh/testing';
import { recordCalls } from '../platform/mesh/testing';
import { EducateUtil } from './EducateUtil';

const PANEL = 'AA:BB:CC:00:00:01';
const vAddr = [0xcc, 0, 0, 1];
const LEVEL = [0x62, 0x03];

/** A scene's command to one place. */
const command = (place: number, ...data: number[]) => [10, 5, place, ...data, ...Array(8 - data.length).fill(0)];

test('the six scenes lie on their buttons, also after the language has changed', async () => {
  constant.ALL_DEVICES = [device(PANEL, 50)];
  enterHome();
  await I18n.setLanguage(1);
  await EducateUtil.syncSwitchSetting('');
  expect(schoolScenes.read()?.map(({ name }) => name)).toContain('上课');
  await I18n.setLanguage(2);

  const calls = recordCalls();
  const outcome = EducateUtil.syncSwitchSetting(PANEL);
  for (let key = 0; key < 6; key++) appEvents.emit('button_setting_status', { addr: vAddr, srcType: 1, status: 0 });
  expect(await outcome).toBe('done');
  const sent = calls.flatMap(([name, ...args]) => (name === 'vendorSend' ? [args] : []));
  expect(sent.map(([address, unit, op, data]) => [address, unit, op, (data as number[])[0]])).toEqual(
    [1, 0, 4, 2, 3, 5].map(button => [vAddr, 0, 0x7ffa, button]),
  );
  expect(currentNet()?.scene).toEqual(schoolScenes.read());
});

test('a scene commands the places of its lights', () => {
  const calls = recordCalls();
  const [, attendClass] = EducateUtil.defaultScenes();
  EducateUtil.multiControl(attendClass.item ?? []);
  expect(calls).toEqual([
    ['multiControl', EducateUtil.lightNames().flatMap((_, place) => command(place, ...LEVEL, 0xff, 0xff))],
  ]);

  calls.length = 0;
  const lamp = { controlId: PANEL, index: 0, name: 'Classroom1', isGroup: false };
  const white = { ...lamp, groupId: 3, isHsl: true, hue: -1, level: 50, temperature: 4000 };
  EducateUtil.multiControl([white, { ...lamp, name: 'Corridor' }]);
  expect(calls).toEqual([['multiControl', command(3, 0x92, 0x03, 0xee, 0x7f, 0xa0, 0x0f)]]);
});

test('a light is known by its name in any language', () => {
  expect(['Blackboard1', '黑板1', 'Classroom9', 'Corridor'].map(EducateUtil.positionOf)).toEqual([0, 0, 11, -1]);
});

test('a found lamp is lit up and darkened', () => {
  const calls = recordCalls();
  EducateUtil.controlScanDevices(PANEL, true);
  EducateUtil.controlScanDevices(PANEL, false);
  const address = [1, 0, 0, 0xcc, 0xbb, 0xaa];
  expect(calls).toEqual([
    ['discoverableControl', address, 866, [0xff, 0x7f]],
    ['discoverableControl', address, 866, [0, 0]],
  ]);
});
