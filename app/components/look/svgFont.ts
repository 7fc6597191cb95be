import { Platform } from 'react-native';

/** Drawn texts in the typeface of all others; phones take theirs by themselves. */
export const svgFont = Platform.select({ web: 'system-ui, -apple-system, "Segoe UI", Roboto, sans-serif' });
