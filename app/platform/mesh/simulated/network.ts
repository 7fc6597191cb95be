import type { AddressText, ScheduleEntry, StoredBatteryDevice } from '../contract';

/** One network, with what its devices keep in common. */
export type Network = {
  id: string;
  password: string;
  name: string;
  /** Both are -1 until somebody sets them. */
  theme: number;
  meshType: number;
  groupNames: Record<string, { name: string; version: number }>;
  sceneNames: Record<string, string>;
  batteryDevices: Record<AddressText, StoredBatteryDevice>;
  schedules: (ScheduleEntry | null)[];
  /** The weakest signal that its devices listen to, in dBm. */
  signalThreshold: number;
};

export const newNetwork = (id: string, password: string, name: string, more: Partial<Network> = {}): Network => ({
  id,
  password,
  name,
  theme: -1,
  meshType: -1,
  groupNames: {},
  sceneNames: {},
  batteryDevices: {},
  schedules: new Array(20).fill(null),
  signalThreshold: -100,
  ...more,
});
