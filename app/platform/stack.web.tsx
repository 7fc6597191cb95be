import {
  BaseNavigationContainer,
  createNavigatorFactory,
  DarkTheme,
  StackRouter,
  useNavigationBuilder,
} from '@react-navigation/native';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { Stack as PhoneStack, StackRootProps } from './stack';

/** Until the window has been measured; without them nothing would be drawn so long. */
const metrics = {
  frame: { x: 0, y: 0, width: 0, height: 0 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

function Navigator(props: { initialRouteName?: string; children: ReactNode }) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, props);
  return (
    <NavigationContent>
      <SafeAreaProvider initialMetrics={metrics}>
        {state.routes.map(({ key }, index) => {
          const isCovered = index !== state.index;
          return (
            <View key={key} aria-hidden={isCovered} style={[StyleSheet.absoluteFill, isCovered && styles.hidden]}>
              {descriptors[key].render()}
            </View>
          );
        })}
      </SafeAreaProvider>
    </NavigationContent>
  );
}

/**
 * A browser only shows the top screen. The phones' stack would do the same here, and bring title bars along that the app
 * never draws: a twentieth of all that a start has to fetch.
 */
export const Stack: typeof PhoneStack = createNavigatorFactory(Navigator)();

/** The app has no addresses of its own, and so needs nothing that links screens to them. */
export function StackRoot({ ref, title, onChange, children }: StackRootProps) {
  useEffect(() => {
    document.title = title;
  }, [title]);
  return (
    <BaseNavigationContainer ref={ref} theme={DarkTheme} onReady={onChange} onStateChange={onChange}>
      {children}
    </BaseNavigationContainer>
  );
}

const styles = StyleSheet.create({ hidden: { display: 'none' } });
