/*
 * Checks which native calls the light mode messages end in, and with which arguments.
 */
import { recordCalls } from '../platform/mesh/testing';
import { LightModeUtil } from './LightModeUtil';

test('a light mode goes to a device or a group, and nowhere without an address', () => {
  const calls = recordCalls();
  LightModeUtil.lightModeControl('01:02:03:04:05:06', 1, LightModeUtil.LIGHT_MODE_ID7);
  LightModeUtil.lightModeGroupControl('161', 1, LightModeUtil.LIGHT_MODE_ID4);
  LightModeUtil.getLightMode('01:02:03:04:05:06');
  // A group id is no device address, so this call must leave no trace in the list.
  LightModeUtil.lightModeControl('161', 1, LightModeUtil.LIGHT_MODE_ID7);
  expect(calls).toEqual([
    ['lightModeControl', [6, 5, 4, 3, 2, 1], 1, 70, 0],
    ['lightModeControlGroup', 161, 1, 67, 0],
    ['lightModeStatusGet', [6, 5, 4, 3, 2, 1]],
  ]);
});
