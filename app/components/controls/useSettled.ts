import { useEffect, useRef } from 'react';

/** Tells the last of many values once no other has followed for so many ms: browsers don't say that a scroll ended. */
export function useSettled<Value>(ms: number, onSettled: (value: Value) => void) {
  const latest = useRef(onSettled);
  useEffect(() => {
    latest.current = onSettled;
  });
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return (value: Value) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => latest.current(value), ms);
  };
}
