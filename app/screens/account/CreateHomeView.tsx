/*
 * Draws the form of the CreateHome screen. Each field shows its part of the screen's state and
 * hands every edit back to it, and both the button and submitting from a field start the creation.
 * The theme decides whether the user sees three fields or the name alone.
 */
import { Button } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { TextKey } from '../../i18n/en';
import type { CreateHome } from './CreateHome';

const PASSWORD_LENGTH = 4;

export function CreateHomeView({ screen, state }: ViewOf<CreateHome>) {
  const create = () => screen.create();
  // A fault shows only at the field it names, and goes with the next edit, since screen.edit
  // clears it.
  const field = (name: 'name' | 'meshId' | 'password', label: TextKey, hint: TextKey) => ({
    label: I18n.t(label),
    titled: true,
    placeholder: I18n.t(hint),
    value: state[name],
    fault: state.fault?.field === name ? I18n.t(state.fault.text) : undefined,
    onChange: (text: string) => screen.edit(name, text),
    onSubmitEditing: create,
  });

  // The built-in themes ask for the name alone.
  if (constant.IS_THEME_IMAGE_LOCAL) {
    // The id and the password keep their empty first values here, so the server allots the id.
    return (
      <Page title={I18n.t('create_home_btn')}>
        <TextField {...field('name', 'home_name', 'add_home_txt3')} />
        <Button label={I18n.t('create_home_btn')} onPress={create} />
      </Page>
    );
  }
  return (
    <Page title={I18n.t('add_home_title')}>
      <TextField {...field('name', 'add_home_txt2', 'add_home_txt2')} />
      <TextField {...field('meshId', 'home_id', 'please_input_home_id')} literal note={I18n.t('home_id_tips')} />
      <TextField {...field('password', 'add_home_txt4', 'add_home_txt5')} secret maxLength={PASSWORD_LENGTH} />
      <Button label={I18n.t('add_home_txt1')} onPress={create} />
    </Page>
  );
}
