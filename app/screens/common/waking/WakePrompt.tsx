import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { I18n } from '../../../core/I18n';
import type { Waking } from './Waking';

export function WakePrompt({ waking }: { waking: Waking }) {
  if (!waking.isPrompting) return null;
  const isSensor = waking.kind === 'sensor';
  return (
    <ConfirmDialog
      title={I18n.t(isSensor ? 'sensor_tips1' : 'remote_tips1')}
      text={I18n.t(isSensor ? 'wake_sensor_hint' : 'wake_panel_hint')}
      onConfirm={waking.confirm}
      onClose={waking.close}
    />
  );
}
