/*
 * Shows the camera under a title and hands what it reads to the screen's seen, which drops
 * repeats. The album button leads to fromAlbum, which takes a picture's code without that check.
 */
import type { ReactNode } from 'react';
import { ScanView } from '../../../components/camera/ScanView';
import { Page } from '../../../components/page/Page';
import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';
import type { ScanScreen } from './ScanScreen';

type Props = {
  screen: Pick<ScanScreen, 'seen' | 'fromAlbum'>;
  title?: TextKey;
  /** The code may also be in a picture on the phone. */
  album?: boolean;
  /** Dialogs. */
  children?: ReactNode;
};

export const ScanPage = ({ screen, title = 'scan_it', album, children }: Props) => (
  <Page title={I18n.t(title)} right={album ? I18n.t('album') : undefined} onRight={screen.fromAlbum} scrolls={false}>
    <ScanView onScan={screen.seen} />
    {children}
  </Page>
);
