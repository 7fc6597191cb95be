import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { constant } from '../../core/constant';

type Handlers<Value> = {
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: Value) => void;
  /** Told the final value. */
  onRelease: (value: Value) => void;
};

type Pace<Value> = {
  toldAt: number;
  /** What the drag that goes on has told last. */
  told?: Value;
  tellLast?: () => void;
};

/** Lamps aren't asked for their state while a value moves: however the drag ends, they are again. */
function endDrag(pace: Pace<unknown>) {
  if (pace.told !== undefined) constant.SLIDER_IS_MOVE = false;
  pace.told = undefined;
}

/**
 * The value of a widget that a finger moves. It is the owner's, except while the finger holds it, and from then on until
 * the owner has another one than before.
 */
export function useHeld<Value>(value: Value, handlers: Handlers<Value>) {
  const latest = useRef(handlers);
  latest.current = handlers;

  // Values may be records, made anew for each drawing.
  const key = JSON.stringify(value);
  const [held, setHeld] = useState<{ value: Value; over?: string }>();
  useEffect(() => setHeld(now => (now?.over ? undefined : now)), [key]);
  const isHeld = held && (!held.over || held.over === key);

  const pace = useRef<Pace<Value>>({ toldAt: 0 }).current;
  // Before the screen hands back what it knows.
  useLayoutEffect(
    () => () => {
      pace.tellLast?.();
      endDrag(pace);
    },
    [pace],
  );

  const isDue = () => {
    const now = Date.now();
    const due = now - pace.toldAt > constant.DELAY_SEND_DATA;
    if (due) pace.toldAt = now;
    return due;
  };
  const release = (last: Value) => {
    pace.tellLast = undefined;
    endDrag(pace);
    setHeld({ value: last, over: key });
    latest.current.onRelease(last);
  };

  return {
    shown: isHeld ? held.value : value,
    /** The finger has it, or had it last. */
    isHeld: !!isHeld,
    isDragged: held !== undefined && !held.over,
    grab(next: Value) {
      pace.tellLast = undefined;
      pace.toldAt = Date.now();
      pace.told = undefined;
      setHeld({ value: next });
    },
    move(next: Value) {
      setHeld({ value: next });
      if (next === pace.told || !isDue()) return;
      pace.told = next;
      latest.current.onMove?.(next);
    },
    release,
    /** The touch turned out to mean something else. What it has told already becomes final. */
    drop() {
      if (pace.told === undefined) setHeld(undefined);
      else release(pace.told);
    },
    /** A final value from a key, which may be held down: the last one always arrives. */
    step(next: Value) {
      if (isDue()) return release(next);
      setHeld({ value: next, over: key });
      const tellLast = () => {
        if (pace.tellLast !== tellLast) return;
        pace.tellLast = undefined;
        latest.current.onRelease(next);
      };
      pace.tellLast = tellLast;
      setTimeout(tellLast, constant.DELAY_SEND_DATA);
    },
  };
}
