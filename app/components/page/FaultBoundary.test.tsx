/*
 * Opens a broken page over a working one in a real stack and checks that a fault page takes its
 * place, that the fault is reported once and that Back returns to Main. One case throws while the
 * view is drawn, the other when the screen object is mounted.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, screen as drawn, fireEvent, render } from '@testing-library/react-native';
import { Text } from 'react-native';
import { I18n } from '../../core/I18n';
import { Screen } from '../../core/screen/Screen';
import { reportFault } from '../../platform/faults';
import { hostScreen } from './ScreenHost';

const Stack = createNativeStackNavigator();

let first: Sample | undefined;

class Sample extends Screen {
  state = {};
  mounted() {
    // Main mounts first, so `??=` keeps its screen and not the one opened over it.
    first ??= this;
  }
}

const fail = () => {
  throw new Error('broken');
};

class Failing extends Sample {
  mounted = fail;
}

test.each([
  ['a view', hostScreen(Sample, fail)],
  ['a screen', hostScreen(Failing, () => null)],
])('in place of %s that throws a page says so, and leads back', (_, broken) => {
  jest.spyOn(console, 'error').mockImplementation();
  first = undefined;
  render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Main" component={hostScreen(Sample, () => <Text>Main</Text>)} />
        <Stack.Screen name="NetManagement" component={broken} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  act(() => first?.navigation.navigate('NetManagement'));
  expect(drawn.getByText(I18n.t('screen_failed'))).toBeOnTheScreen();
  expect(reportFault).toHaveBeenCalledTimes(1);
  // Both cases share this mock: without clearing, the second would count the first one's report
  // too.
  jest.mocked(reportFault).mockClear();

  fireEvent.press(drawn.getByText('Back'));
  expect(drawn.queryByText(I18n.t('screen_failed'))).toBeNull();
  expect(drawn.getByText('Main')).toBeOnTheScreen();
});
