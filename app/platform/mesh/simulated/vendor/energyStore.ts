import { u16BE, u32BE } from '../bytes';

/** What an energy store reports every minute: its charge in tenths of a percent, its energy in Wh, and its state. */
export const energyReport = [...u16BE(764), ...u32BE(3820), 1];
