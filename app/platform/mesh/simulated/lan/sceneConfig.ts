/** The document in which a platform gateway keeps its timers and scenes. It keeps members that it doesn't know too. */
export type SceneConfig = {
  schedule?: GatewaySchedule[];
  advancedScene?: { id: number; actions: GatewayAction[]; [member: string]: unknown }[];
  [member: string]: unknown;
};

type GatewaySchedule = {
  onoff: boolean;
  id: number;
  name: string;
  dateType: string;
  /** Weekdays; 0 is Sunday. */
  date: number[];
  hour: number;
  minute: number;
  sceneID: number;
};

export type GatewayAction = { type: string; target: string; action: string; parameter: number[] };
