import type { Subscription } from './Emitter';

type Handler = () => boolean;

const handlers = new Set<Handler>();

/** In a browser the Escape key is the back key. An open dialog takes it before it comes here. */
window.addEventListener('keydown', ({ key }) => {
  if (key === 'Escape') [...handlers].reverse().some(handler => handler());
});

export const backKey = {
  addListener(handler: Handler): Subscription {
    handlers.add(handler);
    return { remove: () => handlers.delete(handler) };
  },
};
