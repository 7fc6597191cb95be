type Lockable = { lock?(orientation: string): Promise<void>; unlock?(): void };
const held: Lockable | undefined = globalThis.screen?.orientation;

export const orientation = {
  /** Browsers lock only what fills the whole screen. */
  lockPortrait: () => void held?.lock?.('portrait-primary').catch(() => undefined),
  unlock: () => held?.unlock?.(),
};
