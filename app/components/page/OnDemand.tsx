import { useNavigation } from '@react-navigation/native';
import { type ComponentType, useEffect, useState } from 'react';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { Background } from './Background';
import { Empty } from './Empty';
import { GoBack, Page } from './Page';

/** Screens that come together: in a browser when the first one opens, or before, when there was time. */
export type Area<Screens> = {
  /** Missing until they are there. */
  screens?: Screens;
  /** After a failure it can be tried again. */
  load(): Promise<void>;
};

export function area<Screens>(bring: () => Promise<{ screens: Screens }>): Area<Screens> {
  let loading: Promise<void> | undefined;
  const result: Area<Screens> = {
    load() {
      loading ??= bring().then(
        ({ screens }) => {
          result.screens = screens;
        },
        error => {
          loading = undefined;
          throw error;
        },
      );
      return loading;
    },
  };
  return result;
}

/** A screen of the area. While that is on its way the background of its page shows. */
export const onDemand = <Name extends string>(from: Area<Record<Name, ComponentType>>, name: Name) =>
  function OnDemand() {
    const navigation = useNavigation();
    const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>(from.screens ? 'ready' : 'loading');

    useEffect(() => {
      if (status !== 'loading') return;
      const failed = (error: unknown) => {
        console.warn(`${name} could not be loaded`, error);
        setStatus('failed');
      };
      from.load().then(() => setStatus('ready'), failed);
    }, [status]);

    const Screen: ComponentType | undefined = from.screens?.[name];
    if (Screen) return <Screen />;
    if (status !== 'failed') return <Background />;
    return (
      <GoBack value={navigation.canGoBack() ? () => navigation.goBack() : undefined}>
        <Page title={constant.APP_NAME}>
          <Empty text={I18n.t('load_failed')} action={I18n.t('retry')} onAction={() => setStatus('loading')} />
        </Page>
      </GoBack>
    );
  };
