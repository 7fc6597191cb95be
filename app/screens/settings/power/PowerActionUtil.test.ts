/*
 * Checks the records that PowerActionUtil sends against exact bytes, then reads the same bytes
 * back and compares the text shown to the user. The recorded calls grow over the tests, so each
 * looks at the last one.
 */
import { constant } from '../../../core/constant';
import type { PowerOn, PowerOnState } from '../../../core/screen/routeTypes';
import { recordCalls } from '../../../platform/mesh/testing';
import { PowerActionUtil, powerOnText } from './PowerActionUtil';

const calls = recordCalls();
const custom = (settingInfo: PowerOnState): PowerOn => ({ powerActionType: 4, settingInfo });

// The rows set the theme on the shared constant, so it is put back after each test.
afterEach(() => {
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
});

// Numbers are stored low byte first: 26200 is 88, 102, as 102 × 256 + 88. Off has two forms by
// theme, and both read back as off. The last row sets isHsl and isCtl together to show that the
// colour wins.
test.each<[text: string, PowerOn, record: number[], theme?: string]>([
  ['State before power failure', { powerActionType: 1 }, [0, 0, 0], '2'],
  ['Default off', { powerActionType: 2 }, [2, 0, 0], '2'],
  ['Default off', { powerActionType: 2 }, [3, 0, 0, 0], '14'],
  ['Default on', { powerActionType: 3 }, [2, 0, 1], '2'],
  ['Customize(Level100%)', custom({ isLevel: true, level: 100 }), [3, 0, 255, 255], '2'],
  [
    'Customize(Temperature40% Level50%)',
    custom({ isCtl: true, isLevel: true, level: 50, temperature: 26200, deltaUv: 258 }),
    [4, 0, 238, 127, 88, 102, 2, 1],
    '2',
  ],
  [
    'Customize(30% Level50%)',
    custom({ isHsl: true, isCtl: true, level: 50, hue: 19650, saturation: 65535 }),
    [5, 0, 238, 127, 194, 76, 255, 255],
    '2',
  ],
])('"%s" is written and read', (text, powerOn, record, theme = '') => {
  constant.THEME_UID = theme;
  PowerActionUtil.powerSet('AA:00:00:00:00:01', 2, powerOn);
  expect(calls.at(-1)).toEqual(['powerupStateSet', expect.anything(), 2, record, constant.ACK_TYPE_REMOTE]);
  const told = PowerActionUtil.readPowerSetting(record);
  expect(told && powerOnText(told)).toBe(text);
});

// "On" with a light sends that light, not the short on record; the missing hue and saturation
// become 0.
test('a group is given the values as they stand', () => {
  PowerActionUtil.groupPowerSet(160, { powerActionType: 3, settingInfo: { isHsl: true, level: 100 } });
  expect(calls.at(-1)).toEqual(['powerupStateSetGroup', 160, [5, 0, 255, 255, 0, 0, 0, 0], constant.ACK_TYPE_NONE]);
});
