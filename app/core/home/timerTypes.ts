import type { ScheduleEntry } from '../../platform/mesh/contract';

/** Rising, from Sunday 0 to Saturday 6. A timer without any runs once. */
export type Weekdays = readonly number[];

export type TimerTime = { hour: number; minute: number; days: Weekdays };

/** A unit, group or room, and the state that it is put into: it has only the values that the timer sets. */
export type TimerTarget = {
  /** Address text of a device, or id of a group or room. */
  controlId: string | number;
  index: number;
  onOff: boolean;
  /** Percent. */
  level?: number;
  /** One of these two at most, in the lamp's 16 bits. */
  hue?: number;
  temperature?: number;
};

/**
 * An action that was read keeps the form in which it came, and goes back in it: other apps write more than this one
 * understands.
 */
type AsRead = { fromGateway?: unknown; fromMesh?: ScheduleEntry };

export type TargetAction = { kind: 'target' } & TimerTarget & AsRead;
type SceneAction = { kind: 'scene'; sceneId: number } & AsRead;
export type TimerAction = TargetAction | SceneAction | ({ kind: 'unknown' } & AsRead);

/** A timer as it is saved; a new one has no id yet. */
export type TimerDraft = TimerTime & { id?: number; actions: readonly TimerAction[] };

/** The phone stores none: they live in a gateway, or in the devices that have a clock. */
export type Timer = TimerDraft & { id: number; isOn: boolean };
