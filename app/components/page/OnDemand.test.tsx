/*
 * Lets the first load of a screen fail and the second succeed, then mounts the screen again to
 * check that what was loaded is kept.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen as drawn, fireEvent, render } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Text } from 'react-native';
import { area, onDemand } from './OnDemand';

const Stack = createNativeStackNavigator();

test('a screen that could not be loaded says so, and can be asked for again', async () => {
  const warning = jest.spyOn(console, 'warn').mockImplementation();
  // The first call rejects and later ones resolve, so only a retry that really calls it again can
  // reach the scenes.
  const fetch = jest
    .fn<Promise<{ screens: { Scene: ComponentType } }>, []>()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ screens: { Scene: () => <Text>The scenes</Text> } });
  const Scene = onDemand(area(fetch), 'Scene');
  const show = () =>
    render(
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Scene" component={Scene} />
        </Stack.Navigator>
      </NavigationContainer>,
    );

  show();
  fireEvent.press(await drawn.findByText('Retry'));
  expect(await drawn.findByText('The scenes')).toBeVisible();

  // From now on it is there at once.
  show();
  // `getByText` doesn't wait, unlike `findByText` above: the screen has to be drawn by the time
  // `render` returns.
  expect(drawn.getByText('The scenes')).toBeVisible();
  expect(fetch).toHaveBeenCalledTimes(2);
  warning.mockRestore();
});
