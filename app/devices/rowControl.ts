import { MeshUtil } from '../mesh/MeshUtil';
import { command, type Look, sending, type Target } from './expectedState';

/** Of a light, or of a curtain that is so far open. */
export const lookAt = (percent: number): Look => (percent > 0 ? { onOff: true, level: percent } : { onOff: false });

const sendOnOff = sending(MeshUtil.onOff, MeshUtil.onOffGroup);
const sendLevel = sending(MeshUtil.level, MeshUtil.levelGroup);

/** Switches what a row stands for. */
export const switchRow = (row: Target, on: boolean) => command(row, { onOff: on }, sendOnOff(on));

export const dimRow = (row: Target, percent: number, isFinal: boolean) =>
  command(row, lookAt(percent), sendLevel(percent, isFinal ? 1 : 0), isFinal);
