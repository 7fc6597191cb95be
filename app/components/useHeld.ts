import { useEffect, useRef, useState } from 'react';
import { constant } from '../core/constant';

type Handlers<Value> = {
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: Value) => void;
  /** Told the final value. */
  onRelease: (value: Value) => void;
};

/**
 * The value of a widget that a finger moves. It is the owner's, except while the finger holds it, and from then on until
 * the owner has another one than before.
 */
export function useHeld<Value>(value: Value, handlers: Handlers<Value>) {
  const latest = useRef(handlers);
  latest.current = handlers;
  const pace = useRef<{ toldAt: number; last?: ReturnType<typeof setTimeout> }>({ toldAt: 0 }).current;

  // Values may be records, made anew for each drawing.
  const key = JSON.stringify(value);
  const [held, setHeld] = useState<{ value: Value; over?: string }>();
  useEffect(() => setHeld(now => (now?.over ? undefined : now)), [key]);
  useEffect(() => () => clearTimeout(pace.last), [pace]);

  const isHeld = held && (!held.over || held.over === key);
  const keep = (next: Value) => setHeld({ value: next, over: key });
  const isDue = () => {
    const now = Date.now();
    const due = now - pace.toldAt > constant.DELAY_SEND_DATA;
    if (due) pace.toldAt = now;
    return due;
  };

  return {
    shown: isHeld ? held.value : value,
    grab(next: Value) {
      pace.toldAt = Date.now();
      setHeld({ value: next });
    },
    move(next: Value) {
      setHeld({ value: next });
      if (isDue()) latest.current.onMove?.(next);
    },
    release(next: Value) {
      clearTimeout(pace.last);
      keep(next);
      latest.current.onRelease(next);
    },
    /** The touch turned out to mean something else. */
    drop: () => setHeld(undefined),
    /** A final value from a key, which may be held down: the last one always arrives. */
    step(next: Value) {
      clearTimeout(pace.last);
      keep(next);
      if (isDue()) latest.current.onRelease(next);
      else pace.last = setTimeout(() => latest.current.onRelease(next), constant.DELAY_SEND_DATA);
    },
  };
}
