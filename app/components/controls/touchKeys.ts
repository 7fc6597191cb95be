import type { Role, ViewProps } from 'react-native';

/** Props for what a keyboard does to something that can be pressed. Phones bring that themselves. */
export const touchKeys = (_role: Role) => ({});

/** Props for a long list: the arrows lead from row to row, and along what a row holds, and Tab leaves it. */
export const listKeys: ViewProps = {};

/** Props for whether it is checked; a button that stays down has no word of its own on phones. */
export const checkedAs = (_role: Role, checked: boolean | undefined) => ({ 'aria-checked': checked });
