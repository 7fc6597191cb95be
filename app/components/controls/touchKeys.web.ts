import type { KeyboardEvent } from 'react';
import type { Role } from 'react-native';

/** These stand in lists through which the arrows lead. */
const LISTED: readonly Role[] = ['tab', 'menuitem', 'radio'];

const targets: Record<string, ((at: number, count: number) => number) | undefined> = {
  ArrowRight: (at, count) => (at + 1) % count,
  ArrowDown: (at, count) => (at + 1) % count,
  ArrowLeft: at => at - 1,
  ArrowUp: at => at - 1,
  Home: () => 0,
  End: () => -1,
};

/** The element and those of its role around it. */
function listOf(element: HTMLElement, role: Role): HTMLElement[] {
  for (let around = element.parentElement; around; around = around.parentElement) {
    const found = [...around.querySelectorAll<HTMLElement>(`[role=${role}]:not([aria-disabled=true])`)];
    if (found.length > 1 || around.matches('[role=tablist], [role=menu], [role=dialog], [tabindex]')) return found;
  }
  return [element];
}

/** Space presses whatever Enter does, and arrows move on. Only a tab is chosen by that: a choice may close its list. */
export const touchKeys = (role: Role) => ({
  onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const { key, currentTarget: element } = event;
    if (event.target !== element || event.altKey || role === 'button') return;
    if (key === ' ') {
      event.preventDefault();
      if (!event.repeat) element.click();
    }
    const target = LISTED.includes(role) && targets[key];
    if (!target) return;
    event.preventDefault();
    const list = listOf(element, role);
    const next = list.at(target(list.indexOf(element), list.length));
    next?.focus();
    if (role === 'tab') next?.click();
  },
});

export const checkedAs = (role: Role, checked: boolean | undefined) => ({
  [role === 'button' ? 'aria-pressed' : 'aria-checked']: checked,
});
