/*
 * Lays out the controller's page: its readings, the ways to its groups and firmware, and the
 * delete button with its question. It keeps no state of its own; taps go to the screen, which
 * decides whether they lead anywhere.
 */
import { Button } from '../../../components/controls/Button';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { WakePrompt } from '../../../screens/common/waking/WakePrompt';
import type { OrvineTimer } from './OrvineTimer';

/**
 * Charge and time start as empty strings, so `||` shows `UNKNOWN` until a report arrives. The rows
 * for groups and firmware stay tappable without a version, because that tap is what brings up the
 * wake prompt.
 */
export function OrvineTimerView({ screen, state }: ViewOf<OrvineTimer>) {
  const { name, btAddr } = screen.params;
  return (
    <Page
      title={name}
      footer={<Button kind="warn" label={I18n.t('delete')} disabled={!screen.canDelete} onPress={screen.askToDelete} />}
    >
      <Card>
        <Row label={I18n.t('electricity')} note={state.electricity || UNKNOWN} />
        <Row label={I18n.t('time')} value={state.timeTxt || UNKNOWN} />
        <Row label={I18n.t('address')} value={btAddr} />
      </Card>
      <Card>
        <Row label={I18n.t('orvine_timer_tips1')} onPress={screen.openGroups} />
        <Row label={I18n.t('current_version')} value={screen.waking.version || UNKNOWN} onPress={screen.openFirmware} />
      </Card>
      <WakePrompt waking={screen.waking} />
      {state.isAskingToDelete && (
        <DeleteDialog
          question={`${I18n.t('modal_txt9')} ${btAddr}？`}
          onConfirm={screen.delete}
          onClose={screen.closeQuestion}
        />
      )}
    </Page>
  );
}
