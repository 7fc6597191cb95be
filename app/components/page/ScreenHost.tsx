import {
  type NavigationProp,
  type ParamListBase,
  StackActions,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { View as Frame, StyleSheet } from 'react-native';
import { appEvents } from '../../core/events';
import type { Navigation, Screen } from '../../core/screen/Screen';
import { backKey } from '../../platform/system/backKey';
import { DialogLayer } from '../dialogs/DialogLayer';
import { endStaleToast } from '../dialogs/toastPlace';
import { FaultBoundary } from './FaultBoundary';
import { focusScope } from './focusScope';
import { GoBack } from './Page';
import { Refusals } from './refusals';

// Parameters hold functions, which the stack's own state must not: it keeps a number instead.
type Ticket = { ticket: number } | undefined;
const opened = new Map<number, unknown>();
let lastTicket = 0;

function takeTicket(params: unknown): Ticket {
  if (params === undefined) return undefined;
  lastTicket += 1;
  opened.set(lastTicket, params);
  return { ticket: lastTicket };
}

function stackNavigation(stack: NavigationProp<ParamListBase>, key: string): Navigation {
  const routes = () => stack.getState().routes;
  const popAbove = (index: number) => {
    const count = routes().length - 1 - index;
    if (count > 0) stack.dispatch(StackActions.pop(count));
  };
  return {
    key,
    navigate(name: string, params?: unknown) {
      stack.navigate(name, takeTicket(params), { pop: true });
    },
    push(name: string, params?: unknown) {
      stack.dispatch(StackActions.push(name, takeTicket(params)));
    },
    replace(name: string, params?: unknown) {
      stack.dispatch({ ...StackActions.replace(name, takeTicket(params)), source: key });
    },
    goBack() {
      const index = routes().findIndex(route => route.key === key);
      // Work that ends late may find its screen closed already.
      if (index >= 0) popAbove(index - 1);
    },
    goBackFrom(from) {
      const index = routes().findIndex(route => route.key === from);
      if (index > 0) popAbove(index - 1);
    },
    popToTop() {
      popAbove(0);
    },
  };
}

export type ViewOf<S extends { state: object }> = { screen: S; state: S['state'] };

type ScreenClass<Params, S extends Screen<Params, object>> = new (params: Params, navigation: Navigation) => S;

/** A screen that is ready to be shown; `takes` only lets the compiler compare its parameters with its route's. */
export type HostedScreen<Params> = ComponentType & { takes?: (params: Params) => void };

/** The component that gives a screen its life and draws its view. */
export function hostScreen<Params, S extends Screen<Params, object>>(
  Class: ScreenClass<Params, S>,
  View: ComponentType<ViewOf<S>>,
) {
  const Host: HostedScreen<Params> = () => {
    const stack = useNavigation<NavigationProp<ParamListBase>>();
    const route = useRoute();
    const ticket = (route.params as Ticket)?.ticket;
    const [screen] = useState(() => new Class(opened.get(ticket ?? 0) as Params, stackNavigation(stack, route.key)));
    const state = useSyncExternalStore(screen.watch, () => screen.state);
    const [keys] = useState(focusScope);

    useEffect(() => {
      let isOnTop = false;
      const focused = () => {
        // Of a screen that opens, the stack tells it once more.
        if (isOnTop) return;
        isOnTop = true;
        // For the console: what is on show, its state and what it can do.
        if (__DEV__) Object.assign(globalThis, { shownScreen: screen });
        endStaleToast();
        keys.take();
        screen.focused();
      };
      const focus = stack.addListener('focus', focused);
      const blur = stack.addListener('blur', () => {
        isOnTop = false;
        screen.blurred();
      });
      const back = backKey.addListener(() => stack.isFocused() && screen.backPressed());
      const theme = appEvents.addListener('change_theme', () => screen.redraw());
      const language = appEvents.addListener('setLanguage', () => screen.redraw());
      screen.mounted();
      if (stack.isFocused()) focused();
      return () => {
        focus();
        blur();
        back.remove();
        theme.remove();
        language.remove();
        screen.end();
      };
    }, [screen, stack, keys]);

    useEffect(() => {
      // A hot reload runs effects once more, when the parameters have been taken already.
      if (ticket === undefined || !opened.has(ticket)) return;
      const params = opened.get(ticket) as Params;
      if (params !== screen.params) screen.reopened(params);
      return () => {
        opened.delete(ticket);
      };
    }, [screen, ticket]);

    const leave = () => {
      if (!screen.backPressed()) screen.navigation.goBack();
    };
    const isFirst = stack.getState().routes[0]?.key === route.key;
    return (
      <Refusals value={screen.refusals}>
        <DialogLayer>
          <GoBack value={isFirst ? undefined : leave}>
            <Frame {...keys.props} style={styles.frame}>
              <FaultBoundary name={Class.name}>
                <View screen={screen} state={state as S['state']} />
              </FaultBoundary>
            </Frame>
          </GoBack>
        </DialogLayer>
      </Refusals>
    );
  };
  Host.displayName = Class.name;
  // A view that fails leaves its screen alive, which may be the one that hears the mesh. This is for the screen itself.
  const Guarded: HostedScreen<Params> = () => (
    <FaultBoundary name={Class.name}>
      <Host />
    </FaultBoundary>
  );
  return Guarded;
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
