import { DarkTheme, NavigationContainer, type NavigationContainerRef } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode, Ref } from 'react';

/** The screens that lie on one another, with the phone's own transitions and back gesture. */
export const Stack = createNativeStackNavigator();

export type StackRootProps = {
  ref: Ref<NavigationContainerRef<ReactNavigation.RootParamList>>;
  /** Of the browser's window. */
  title: string;
  /** Shows between two screens while one slides in. */
  background: string;
  /** The first screen is there, or one has opened or closed. */
  onChange: () => void;
  children: ReactNode;
};

/** Holds the state of the stack. */
export const StackRoot = ({ ref, background, onChange, children }: StackRootProps) => (
  <NavigationContainer
    ref={ref}
    theme={{ ...DarkTheme, colors: { ...DarkTheme.colors, background } }}
    onReady={onChange}
    onStateChange={onChange}
  >
    {children}
  </NavigationContainer>
);
