import { ConfirmDialog, DialogButtons } from '../../components/dialogs/ConfirmDialog';
import { Card } from '../../components/lists/Card';
import { CheckRow } from '../../components/lists/CheckRow';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { RemoteNet } from './RemoteNet';

export const RemoteNetView = ({ screen, state }: ViewOf<RemoteNet>) => (
  <Page title={I18n.t('remote_network')}>
    <Card>
      {state.entries.map(entry => (
        <CheckRow
          key={entry.name}
          label={entry.name}
          picture="SET_ICON_SIGNAL"
          single
          checked={entry.isChecked}
          onPress={() => screen.toggle(entry)}
        />
      ))}
    </Card>
    <DialogButtons onConfirm={screen.confirm} onClose={() => screen.navigation.goBack()} />
    {state.showsTip && (
      <ConfirmDialog
        title={I18n.t('remote_network_tips1')}
        text={I18n.t('remote_network_tips2')}
        onConfirm={screen.listenToRemote}
        onClose={screen.closeTip}
      />
    )}
  </Page>
);
