import type { SystemBarsProps } from './SystemBars';

/** A browser's bars are its own. */
export const SystemBars = (_bars: SystemBarsProps) => null;
