/** What changed in the home document: the payload of the app event `create`. */
export const HomeChange = {
  /** Rooms or groups. */
  ROOMS: 0,
  /** Another network is current. */
  SWITCHED: 1,
  SCENES: 2,
  QUICK_CONTROLS: 3,
  /** A home was created or joined. */
  ENTERED: 4,
  /** A home was deleted, or the list was loaded anew. */
  REMOVED: 5,
  /** The demo home was entered. */
  DEMO: 6,
} as const;
export type HomeChange = (typeof HomeChange)[keyof typeof HomeChange];

/** The tabs of the main screen. */
export const Tab = { HOME: 1, LIGHTS: 2, CURTAINS: 3, SENSORS: 4, MINE: 5 } as const;
export type Tab = (typeof Tab)[keyof typeof Tab];

/** Whose rooms `RoomManagement` arranges. */
export const RoomsOf = { LIGHTS: 0, CURTAINS: 1, SENSORS: 2 } as const;
export type RoomsOf = (typeof RoomsOf)[keyof typeof RoomsOf];
