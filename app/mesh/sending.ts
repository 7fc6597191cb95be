import { RemoteUtil } from '../cloud/RemoteUtil';
import { BleUtil } from '../core/ble/BleUtil';
import { constant } from '../core/constant';
import { type ControlId, isReportComplete } from './units/lookups';

/**
 * How a slider's value travels: while the finger moves (`type` 0) it fades in and nobody answers, the last one (`type`
 * 1) applies at once and is acknowledged.
 */
export function sliderSend(type: number, lastAck: number) {
  const isMoving = type === 0;
  constant.SLIDER_IS_MOVE = isMoving;
  return {
    isMoving,
    /** The way through the cloud is too slow for a moving finger: of its levels only the last one is sent. */
    isSkipped: isMoving && !RemoteUtil.SET_DATA_TRANSMIT_BY_BLE,
    transition: isMoving ? constant.TRANSITION_TIME_PROCESS : constant.TRANSITION_TIME_STOP,
    ack: isMoving ? constant.ACK_TYPE_NONE : lastAck,
  };
}

/** Groups don't answer, except while devices are still missing from the report. */
export const groupAck = () => (isReportComplete() ? constant.ACK_TYPE_NONE : constant.ACK_TYPE_REMOTE);

/** Percent as a lamp takes it: 1 % is the lowest light that it can give. */
export const toLevel = (percent: number) => (percent === 1 ? 1 : Math.trunc(BleUtil.percent2Level(percent)));

/** The native module takes whole numbers only, and what was typed or came from a server may be a text. */
export const int = (value: number | string) => Number.parseInt(String(value), 10);

export const ints = <Values extends readonly number[]>(values: Values) =>
  values.map(int) as readonly number[] as Values;

/** NaN for what is no id; nothing is sent to it. */
export const toGroupId = (group: ControlId) => int(group);
