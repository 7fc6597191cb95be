/*
 * Builds the root of the app: a window that fills the screen, in it a centred column of limited
 * width, and there the stack of screens inside the overlays. A theme change draws the root again
 * with the new palette. Changes of the stack are passed on to the back key, which gets the depth
 * and a way to go back.
 */
import { useNavigationContainerRef } from '@react-navigation/native';
import { useEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { contrast, palette } from './components/look/palette';
import { columnWidth } from './components/look/style';
import { onDemand } from './components/page/OnDemand';
import { Overlays } from './components/page/Overlays';
import { constant } from './core/constant';
import { appEvents } from './core/events';
import { Stack, StackRoot } from './platform/stack';
import { backKey } from './platform/system/backKey';
import { SystemBars } from './platform/system/SystemBars';
import { loadScreens, screens } from './screens/screens';
import { swipesBack } from './screens/swipeBack';

/**
 * Built once, outside of App: a component made anew at each draw would be a new type to React,
 * which would unmount the screen and lose its state.
 */
const routes = Object.entries(screens).map(([name, area]) => ({
  name,
  component: onDemand<string>(area, name),
  options: { gestureEnabled: swipesBack.has(name) },
}));

function watchTheme(redraw: () => void) {
  const subscription = appEvents.addListener('change_theme', redraw);
  return () => subscription.remove();
}

/**
 * Light is what stands out more from black than from white, as white itself does.
 */
const isLight = (colour: string) => contrast(colour, '#000000') > contrast(colour, '#ffffff');

export function App() {
  // React compares snapshots by identity, so palette has to return the same object until the theme
  // changes.
  const { base, barText, text } = useSyncExternalStore(watchTheme, palette);
  const stack = useNavigationContainerRef();
  useEffect(() => {
    loadScreens();
  }, []);
  // Until the navigator has a state, the depth counts as 1.
  const followStack = () => backKey.followStack(stack.getRootState()?.routes.length ?? 1, () => stack.goBack());

  return (
    <View style={[styles.window, { backgroundColor: base }]}>
      <View role="main" style={styles.phone}>
        <Overlays>
          <StackRoot ref={stack} title={constant.APP_NAME} background={base} onChange={followStack}>
            <Stack.Navigator initialRouteName="Splash" screenOptions={{ headerShown: false }}>
              {routes.map(route => (
                <Stack.Screen key={route.name} {...route} />
              ))}
            </Stack.Navigator>
          </StackRoot>
        </Overlays>
      </View>
      <SystemBars isTopDark={isLight(barText)} isBottomDark={isLight(text)} />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center' },
  phone: { flex: 1, width: '100%', maxWidth: columnWidth },
});
