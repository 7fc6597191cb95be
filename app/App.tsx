import { DarkTheme, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { StatusBar } from 'expo-status-bar';
import { StyleSheet, View } from 'react-native';
import { Overlays } from './components/Overlays';
import { columnWidth } from './components/style';
import { constant } from './core/constant';
import { screens } from './screens/screens';
import { swipesBack } from './screens/swipeBack';

const Stack = createNativeStackNavigator();

export function App() {
  const background = constant.THEME_COLOR.topNavigationBar.background;
  return (
    <View style={[styles.window, { backgroundColor: background }]}>
      <View style={styles.phone}>
        <NavigationContainer
          theme={{ ...DarkTheme, colors: { ...DarkTheme.colors, background } }}
          documentTitle={{ formatter: () => constant.APP_NAME }}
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
        <Overlays />
      </View>
      <StatusBar style="light" />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center' },
  // On a wide window the phone's layout stays in a centred column.
  phone: { flex: 1, width: '100%', maxWidth: columnWidth },
});
