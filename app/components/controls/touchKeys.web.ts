import type { FocusEvent, KeyboardEvent } from 'react';
import type { Role, ViewProps } from 'react-native';

/** These stand in lists through which the arrows lead. */
const LISTED: readonly Role[] = ['tab', 'menuitem', 'radio'];

/** Such a list is a single stop for Tab, which comes to what is chosen. */
const chosen: Partial<Record<Role, string>> = { tab: '[aria-selected=true]', radio: '[aria-checked=true]' };

const targets: Record<string, ((at: number, count: number) => number) | undefined> = {
  ArrowRight: (at, count) => (at + 1) % count,
  ArrowDown: (at, count) => (at + 1) % count,
  ArrowLeft: at => at - 1,
  ArrowUp: at => at - 1,
  Home: () => 0,
  End: () => -1,
};

const within = (around: Element, selector: string) => [...around.querySelectorAll<HTMLElement>(selector)];

/** The element and those of its role around it. */
function listOf(element: HTMLElement, role: Role): HTMLElement[] {
  const group = role === 'radio' && element.closest('[role=radiogroup]');
  if (group) return within(group, '[role=radio]:not([aria-disabled=true])');
  for (let around = element.parentElement; around; around = around.parentElement) {
    const found = within(around, `[role=${role}]:not([aria-disabled=true])`);
    if (found.length > 1 || around.matches('[role=tablist], [role=menu], [role=dialog], [tabindex]')) return found;
  }
  return [element];
}

let isTabbing = false;
document.addEventListener(
  'keydown',
  ({ key }) => {
    if (key !== 'Tab') return;
    isTabbing = true;
    setTimeout(() => {
      isTabbing = false;
    });
  },
  true,
);

/** The browser's own step, which follows at once, passes over the rest of the list. */
function leave(list: readonly HTMLElement[], from: EventTarget) {
  const others = list.filter(element => element !== from && element.tabIndex === 0);
  for (const element of others) element.tabIndex = -1;
  setTimeout(() => {
    for (const element of others) element.tabIndex = 0;
  });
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
    if (key === 'Tab' && chosen[role]) leave(listOf(element, role), element);
    const target = LISTED.includes(role) && targets[key];
    if (!target) return;
    event.preventDefault();
    const list = listOf(element, role);
    const next = list.at(target(list.indexOf(element), list.length));
    next?.focus();
    if (role === 'tab') next?.click();
  },
  onFocus({ currentTarget: element, relatedTarget }: FocusEvent<HTMLElement>) {
    const selector = isTabbing && chosen[role];
    if (!selector) return;
    const list = listOf(element, role);
    if (!list.includes(relatedTarget as HTMLElement)) list.find(each => each.matches(selector))?.focus();
  },
});

/** Props for a long list: the arrows lead from row to row, and along what a row holds, and Tab leaves it. */
export const listKeys: ViewProps & { onKeyDown(event: KeyboardEvent<HTMLElement>): void } = {
  onKeyDown(event) {
    const { key, target, currentTarget } = event;
    const element = target as HTMLElement;
    const stops = within(currentTarget, '[tabindex="0"]');
    if (event.defaultPrevented || event.altKey || !stops.includes(element)) return;
    if (key === 'Tab') leave(stops, element);
    const step = targets[key];
    if (!step) return;
    event.preventDefault();
    const isAlong = key === 'ArrowLeft' || key === 'ArrowRight';
    const line = isAlong ? stops : stops.filter(stop => stop.role === element.role);
    line.at(step(line.indexOf(element), line.length))?.focus();
  },
};

export const checkedAs = (role: Role, checked: boolean | undefined) => ({
  [role === 'button' ? 'aria-pressed' : 'aria-checked']: checked,
});
