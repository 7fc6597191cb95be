import type { FocusScope } from './focusScope';

/** How far back the focus can return. */
const LONGEST_TRAIL = 30;

/** What had the focus, the latest first. */
let trail: HTMLElement[] = [];

document.addEventListener('focusin', ({ target }) => {
  const before = trail.filter(element => element !== target && element.isConnected);
  trail = [target as HTMLElement, ...before].slice(0, LONGEST_TRAIL);
});

const isInReach = (element: Element | null) =>
  element !== null && element !== document.body && element.getClientRects().length > 0 && !element.closest('[inert]');

/** What had the focus last in a part of the page, of what is still there. */
export const lastFocused = (part: HTMLElement) => trail.find(element => part.contains(element) && isInReach(element));

export function focusScope(): FocusScope {
  let scope: HTMLElement | null = null;
  return {
    props: {
      ref(view) {
        scope = view as HTMLElement | null;
        // It only holds the focus until a key moves it on.
        scope?.style.setProperty('outline', 'none');
      },
      tabIndex: -1,
    },
    take() {
      if (!scope || isInReach(document.activeElement)) return;
      const target = lastFocused(scope) ?? scope.querySelector<HTMLElement>('[role=menuitem]') ?? scope;
      target.focus({ preventScroll: true });
    },
  };
}
