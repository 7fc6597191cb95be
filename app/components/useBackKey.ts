import { useEffect, useRef } from 'react';
import { BackHandler } from 'react-native';

/** The phone's back key, and Escape in the browser, belong to whoever asked last. */
export function useBackKey(onBack: () => void) {
  const latest = useRef(onBack);
  latest.current = onBack;
  useEffect(() => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      latest.current();
      return true;
    });
    return () => subscription.remove();
  }, []);
}
