import { DarkTheme, NavigationContainer, useNavigationContainerRef } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { StatusBar } from 'expo-status-bar';
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { Overlays } from './components/Overlays';
import { contrast, palette } from './components/palette';
import { columnWidth } from './components/style';
import { constant } from './core/constant';
import { appEvents } from './core/events';
import { backKey } from './platform/backKey';
import { screens } from './screens/screens';
import { swipesBack } from './screens/swipeBack';

const Stack = createNativeStackNavigator();

function watchTheme(redraw: () => void) {
  const subscription = appEvents.addListener('change_theme', redraw);
  return () => subscription.remove();
}

export function App() {
  const { base, barText } = useSyncExternalStore(watchTheme, palette);
  const isTextLight = contrast(barText, '#000000') > contrast(barText, '#ffffff');
  const stack = useNavigationContainerRef();
  const followStack = () => backKey.followStack(stack.getRootState()?.routes.length ?? 1, () => stack.goBack());

  return (
    <View style={[styles.window, { backgroundColor: base }]}>
      <View style={styles.phone}>
        <Overlays>
          <NavigationContainer
            ref={stack}
            theme={{ ...DarkTheme, colors: { ...DarkTheme.colors, background: base } }}
            documentTitle={{ formatter: () => constant.APP_NAME }}
            onReady={followStack}
            onStateChange={followStack}
          >
            <Stack.Navigator initialRouteName="Splash" screenOptions={{ headerShown: false }}>
              {Object.entries(screens).map(([name, component]) => (
                <Stack.Screen
                  key={name}
                  name={name}
                  component={component}
                  options={{ gestureEnabled: swipesBack.has(name) }}
                />
              ))}
            </Stack.Navigator>
          </NavigationContainer>
        </Overlays>
      </View>
      <StatusBar style={isTextLight ? 'light' : 'dark'} />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center' },
  phone: { flex: 1, width: '100%', maxWidth: columnWidth },
});
