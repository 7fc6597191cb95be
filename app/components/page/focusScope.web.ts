import type { FocusScope } from './focusScope';

const isInReach = (element: Element | null | undefined): element is HTMLElement =>
  element instanceof HTMLElement &&
  element !== document.body &&
  element.getClientRects().length > 0 &&
  !element.closest('[inert]');

export function focusScope(): FocusScope {
  let scope: HTMLElement | null = null;
  let last: Element | undefined;
  return {
    props: {
      ref(view) {
        scope = view as HTMLElement | null;
        // It only holds the focus until a key moves it on.
        scope?.style.setProperty('outline', 'none');
      },
      tabIndex: -1,
      onFocus(event) {
        last = event.target as unknown as Element;
      },
    },
    take() {
      if (isInReach(document.activeElement)) return;
      const target = isInReach(last) ? last : (scope?.querySelector<HTMLElement>('[role=menuitem]') ?? scope);
      target?.focus({ preventScroll: true });
    },
  };
}
