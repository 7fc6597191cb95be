/*
 * Runs four sample screens through `hostScreen` in a real stack and compares a log of their life
 * with what navigation should cause. In the log + is mounted, = reopened, - unmounted and ^
 * focused. Before each test all four are opened, Main at the bottom and ChooseDevice on top, and
 * the log is emptied; `on` then steers from any open screen by its name.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, screen as drawn, render } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { RouteName } from '../../core/screen/routes';
import { type Navigation, Screen } from '../../core/screen/Screen';
import { hostScreen } from './ScreenHost';

type Params = { callback?: (result: string) => void; roomId?: number } | undefined;

const names = ['Main', 'Scene', 'EditScene', 'ChooseDevice'] as const;
type Name = (typeof names)[number];

/** What happened to the screens, and the one of each name that was opened last. */
let life: string[];
let opened: Partial<Record<Name, Screen<Params>>>;

const Stack = createNativeStackNavigator();

const hosted = names.map(name => {
  class Sample extends Screen<Params> {
    state = {};
    mounted() {
      opened[name] = this;
      life.push(`+${name}`);
    }
    reopened(params: Params) {
      super.reopened(params);
      life.push(`=${name}`);
    }
    unmounted() {
      life.push(`-${name}`);
    }
    focused() {
      life.push(`^${name}`);
    }
  }
  return { name, component: hostScreen<Params, Sample>(Sample, () => <Text>{name}</Text>) };
});

const on = (name: Name) => {
  const screen = opened[name];
  if (!screen) throw new Error(`${name} isn't open`);
  // The cast lets `navigate` take this file's own `Params` with any route.
  return screen.navigation as Omit<Navigation, 'navigate'> & { navigate(name: RouteName, params?: Params): void };
};

beforeEach(() => {
  life = [];
  opened = {};
  render(
    <NavigationContainer>
      <Stack.Navigator>
        {hosted.map(route => (
          <Stack.Screen key={route.name} {...route} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // `slice(1)` shifts the names by one, so `names[index]` is the screen before: Main opens Scene,
  // Scene opens EditScene, and so on. Each step has its own `act`, because the next one needs the
  // screen that this one mounts.
  for (const [index, name] of names.slice(1).entries()) act(() => on(names[index]).navigate(name));
  life = [];
});

test('a screen that opens comes on top once', () => {
  act(() => on('Scene').goBack());
  life = [];
  act(() => on('Main').navigate('Scene'));
  // The order counts here: mounted comes before focused, and focused is logged once even if the
  // stack reports it again.
  expect(life).toEqual(['+Scene', '^Scene']);
});

test('opening a screen that is open already returns to it, with new parameters', () => {
  act(() => on('ChooseDevice').navigate('Main', { roomId: 3 }));
  // Sorted, as the order in which screens close doesn't matter; by character code - comes before =
  // and = before ^.
  expect(life.sort()).toEqual(['-ChooseDevice', '-EditScene', '-Scene', '=Main', '^Main']);
  expect(opened.Main?.params).toEqual({ roomId: 3 });
});

test('going back from a screen closes it and all above it', () => {
  // Scene is at index 1 of four, so three screens are popped and Main is left.
  act(() => on('ChooseDevice').goBackFrom(on('Scene').key));
  expect(life.sort()).toEqual(['-ChooseDevice', '-EditScene', '-Scene', '^Main']);
  expect(drawn.getByText('Main')).toBeVisible();
});

test('a screen that has closed closes no other', () => {
  const late = on('ChooseDevice');
  act(() => late.goBack());
  // Its key is no longer among the routes, so nothing is popped; otherwise EditScene would close
  // as well.
  act(() => late.goBack());
  expect(drawn.getByText('EditScene')).toBeVisible();
});

test('a replaced screen is gone for good, and the next one can be given a function', () => {
  const callback = jest.fn();
  act(() => on('ChooseDevice').goBack());
  act(() => on('EditScene').replace('ChooseDevice', { callback } as never));
  // The route itself carries just a ticket number; the function reaches the screen from the map in
  // the host.
  opened.ChooseDevice?.params?.callback?.('done');
  expect(callback).toHaveBeenCalledWith('done');
  // The stack was Main, Scene, ChooseDevice after the replacement, so going back leads to Scene
  // and not to EditScene.
  act(() => on('ChooseDevice').goBack());
  expect(drawn.getByText('Scene')).toBeVisible();
});
