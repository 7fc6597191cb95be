import { ScrollView, StyleSheet, View } from 'react-native';
import { DialogButtons } from '../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../components/dialogs/Dialog';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { Background } from '../../components/page/Background';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { Splash } from './Splash';
import { StartPicture } from './StartPicture';

/** Only the two buttons answer the question. */
const keepOpen = () => {};

export const SplashView = ({ screen, state }: ViewOf<Splash>) => (
  <View style={styles.page}>
    <Background />
    <StartPicture size={260} />
    <Label kind="figure">{constant.APP_NAME}</Label>
    {state.isFirst && (
      <Dialog title={I18n.t('privacy_tips1')} atBottom onClose={keepOpen}>
        <ScrollView style={styles.terms} bounces={false}>
          <Label style={styles.text}>
            {I18n.t('privacy_tips2')}
            <Label colour="accent" role="link" onPress={() => screen.openPolicy()}>
              {I18n.t('privacy_tips3')}
            </Label>
            {I18n.t('privacy_tips4')}
          </Label>
        </ScrollView>
        <DialogButtons
          cancel={I18n.t('disagree')}
          confirm={I18n.t('agree_and_use')}
          onClose={() => screen.disagree()}
          onConfirm={() => screen.agree()}
        />
      </Dialog>
    )}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl, paddingBottom: '25%' },
  terms: { flexGrow: 0, flexShrink: 1 },
  text: { paddingHorizontal: space.l, paddingVertical: space.m },
});
