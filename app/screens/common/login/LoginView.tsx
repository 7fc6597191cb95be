/*
 * Draws the login form from the state of its screen and hands each entry and press back to it. The
 * view keeps nothing itself: edit() changes the state, submit() checks it, and a fault returns
 * through the state to the field that it names.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Picture } from '../../../components/look/Picture';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import type { TextKey } from '../../../i18n/en';
import type { LoginFields, LoginScreen } from './LoginScreen';

const LOGO = 88;

export function LoginView<Params>({ screen, state }: ViewOf<LoginScreen<Params>>) {
  const field = (name: keyof LoginFields, label: TextKey, hint: TextKey) => ({
    label: I18n.t(label),
    titled: true,
    literal: true,
    placeholder: I18n.t(hint),
    value: state[name],
    fault: state.fault?.field === name ? I18n.t(state.fault.text) : undefined,
    // Editing any field also clears the fault, so a message goes as soon as the user types, even
    // in another field.
    onChange: (text: string) => screen.edit(name, text),
    // The keyboard's submit key takes the same way as the button; submit() ignores a second call
    // while a login is running.
    onSubmitEditing: () => screen.submit(),
  });
  return (
    <Page title={I18n.t(screen.title)}>
      {screen.logo && (
        <View style={styles.logo}>
          <Picture name={screen.logo} size={LOGO} wide />
        </View>
      )}
      {screen.asksForServer && <TextField {...field('ip', 'ip_address', 'gateway_tips1')} keyboardType="url" />}
      <TextField {...field('name', 'account', screen.nameTexts.hint)} />
      <TextField {...field('password', 'password', 'please_input_pwd')} secret />
      {/* It can always be pressed, and then says what is missing. */}
      <Button
        label={I18n.t('login')}
        kind={state.name && state.password ? 'main' : 'plain'}
        onPress={() => screen.submit()}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ logo: { alignItems: 'center' } });
