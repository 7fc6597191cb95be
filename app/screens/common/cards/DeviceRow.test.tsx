import { fireEvent, render, screen } from '@testing-library/react-native';
import { palette } from '../../../components/look/palette';
import { constant } from '../../../core/constant';
import type { UnitKind } from '../../../core/home/homeTypes';
import { groupRow } from '../../../mesh/units/rows';
import { DeviceRow, type RowActions } from './DeviceRow';

const { LIGHT_TYPE, CURTAIN_TYPE } = constant;

test.each<[what: string, kind: UnitKind, isLine: number, level: number, shown: string]>([
  ['a lamp that is off', LIGHT_TYPE, 1, 0, '0%'],
  ['a lamp out of reach', LIGHT_TYPE, 0, 0, '–'],
  ['a curtain out of reach', CURTAIN_TYPE, 0, 0, '–'],
  ['a lamp out of reach whose level in a scene is known', LIGHT_TYPE, 0, 40, '40%'],
])('%s', (_, apperanceType, isLine, level, shown) => {
  const actions = { dimLight: jest.fn(), moveCurtain: jest.fn() } as unknown as RowActions;
  const row = { ...groupRow(0, 'Device', false), isLevel: true, apperanceType, isLine, level };
  render(<DeviceRow row={row} actions={actions} colours={palette()} language="en" />);
  const slider = screen.getByRole('adjustable');
  expect(slider.props['aria-valuetext']).toBe(shown);
  fireEvent(slider, 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  expect(actions.dimLight).toHaveBeenCalledTimes(isLine);
});
