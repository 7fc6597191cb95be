import { StyleSheet } from 'react-native';
import { DialogButtons } from '../../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import type { CopyOffer } from './CopyOffer';

export const CopyOfferDialog = ({ offer }: { offer: CopyOffer }) =>
  offer.isOpen && (
    <Dialog label={I18n.t('rhythm_tips7')} onClose={offer.close}>
      <Label style={styles.text}>{I18n.t('rhythm_tips7')}</Label>
      <DialogButtons
        cancel={I18n.t('modal_txt15')}
        confirm={I18n.t('next_step')}
        onClose={offer.decline}
        onConfirm={offer.accept}
      />
    </Dialog>
  );

const styles = StyleSheet.create({
  text: { paddingHorizontal: space.l, paddingTop: space.xl, paddingBottom: space.s, textAlign: 'center' },
});
