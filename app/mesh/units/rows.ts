import type { ControlRow, DeviceUnit, UnitRow } from '../../core/home/deviceTypes';
import type { ControlState } from '../../core/home/homeTypes';

/** Of what is off and can't be anything else. */
export const off: ControlState = {
  onOff: false,
  isHsl: false,
  isCtl: false,
  isLevel: false,
  level: 0,
  temperature: 0,
  hue: 0,
  saturation: 0,
  deltaUv: 0,
};

const unselected = { isChecked: false, isSetting: 0 };

export const unitRow = (unit: DeviceUnit, name = unit.name): UnitRow => ({
  ...unit,
  name,
  level: unit.onOff ? unit.level : 0,
  ...unselected,
  type: 0,
  isGroup: false,
});

/** A group or room as a row. */
export const groupRow = (controlId: number, name: string, onOff: boolean): ControlRow => ({
  ...off,
  controlId,
  name,
  onOff,
  ...unselected,
  type: 1,
  isGroup: true,
  index: 0,
  group: [],
  apperanceType: '',
});
