import { useEffect, useRef } from 'react';

/** Runs after the last of many calls, for scrolling that has come to rest: the browser has no event for it. */
export function useSettled(ms: number) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return (run: () => void) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(run, ms);
  };
}
