import { useEffect, useRef } from 'react';

const waiting: { current: () => void }[] = [];

function escaped(event: KeyboardEvent) {
  if (event.key === 'Escape') waiting.at(-1)?.current();
}

export function useBackKey(onBack: () => void) {
  const latest = useRef(onBack);
  latest.current = onBack;
  useEffect(() => {
    if (!waiting.length) document.addEventListener('keydown', escaped);
    waiting.push(latest);
    return () => {
      waiting.splice(waiting.indexOf(latest), 1);
      if (!waiting.length) document.removeEventListener('keydown', escaped);
    };
  }, []);
}
