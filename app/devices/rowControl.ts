import type { DeviceUnit } from '../core/home/deviceTypes';
import { MeshUtil } from '../mesh/MeshUtil';
import { command, type Look, type Send, sending, type Target } from './expectedState';

const canDim = ({ isLevel, isCtl, isHsl }: DeviceUnit) => isLevel || isCtl || isHsl;

/** Of a light, or of a curtain that is so far open. */
export const lookAt = (percent: number): Look => (percent > 0 ? { onOff: true, level: percent } : { onOff: false });

const sendOnOff = sending(MeshUtil.onOff, MeshUtil.onOffGroup);
const sendLevel = sending(MeshUtil.level, MeshUtil.levelGroup);

/** Switches what a row stands for. */
export const switchRow = (row: Target, on: boolean) => command(row, { onOff: on }, sendOnOff(on));

/** Gives the lamps of a row a light. Of a movement only the last value, with `type` 1, is shown in the lists. */
export function shine(row: Target, look: Look, type: number, send: Send, canObey = canDim) {
  if (type === 1) command(row, look, send, canObey);
  else send(row);
}

export function dimRow(row: Target, percent: number, isFinal: boolean) {
  const type = isFinal ? 1 : 0;
  shine(row, lookAt(percent), type, sendLevel(percent, type));
}
