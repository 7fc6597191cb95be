import { StyleSheet } from 'react-native';

/** Distances in points. */
export const space = { xs: 4, s: 8, m: 12, l: 16, xl: 24, xxl: 40 };

export const radius = { small: 8, card: 16, round: 999 };

/** Least height and width of whatever can be pressed. */
export const touchSize = 48;

/** The phone layout keeps this width on a wide window. */
export const columnWidth = 480;

/** Sizes of texts; their colours come from `palette()`. */
export const type = StyleSheet.create({
  figure: { fontSize: 34, lineHeight: 40, fontWeight: '300', fontVariant: ['tabular-nums'] },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  body: { fontSize: 16, lineHeight: 22 },
  strong: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  note: { fontSize: 13, lineHeight: 18 },
});
