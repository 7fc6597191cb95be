import { NavigationBar } from 'expo-navigation-bar';
import { useEffect } from 'react';
import { Appearance, Platform, StatusBar } from 'react-native';

export type SystemBarsProps = {
  /** What lies below the clock, and below the keys at the lower edge of some Android phones, is dark. */
  isTopDark: boolean;
  isBottomDark: boolean;
};

/** Has the phone write on its own bars so that it can be read on the app's colours. */
export function SystemBars({ isTopDark, isBottomDark }: SystemBarsProps) {
  useEffect(() => {
    // The keyboard of iPhones matches the app.
    if (Platform.OS === 'ios') Appearance.setColorScheme(isBottomDark ? 'dark' : 'light');
  }, [isBottomDark]);
  return (
    <>
      <StatusBar barStyle={isTopDark ? 'light-content' : 'dark-content'} />
      <NavigationBar style={isBottomDark ? 'light' : 'dark'} />
    </>
  );
}
