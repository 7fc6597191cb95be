/*
 * Draws the choice of a classroom: a row for the grade, one for the class, and a sheet with the
 * wheel of the row that was pressed. It holds nothing itself; presses and turns go to the screen,
 * whose new state draws the page again.
 */
import { Button } from '../../components/controls/Button';
import { WheelSheet } from '../../components/dialogs/WheelSheet';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { type CreateNet, type WheelName, wheels } from './CreateNet';

export function CreateNetView({ screen, state: { chosen, turned, open, lacking } }: ViewOf<CreateNet>) {
  // An undefined position means not chosen yet and leaves the row without a value; position 0 is a
  // choice, so the test must not be for falsiness.
  const row = (name: WheelName) => (
    <Row
      label={I18n.t(name)}
      fault={lacking === name ? I18n.t('toast9') : undefined}
      value={chosen[name] === undefined ? undefined : wheels[name].entry(chosen[name])}
      onPress={() => screen.setState({ open: name })}
    />
  );
  const action = I18n.t(constant.IS_THEME_IMAGE_LOCAL ? 'add_home_title' : 'modal_txt2');
  return (
    <Page title={I18n.t('page1_txt6')} footer={<Button label={action} onPress={screen.createNet} />}>
      <Card note={I18n.t('educate_tips2')}>
        {row('grade')}
        {row('class')}
      </Card>
      {open && (
        <WheelSheet
          title={I18n.t(open)}
          wheels={[{ ...wheels[open], unit: '', step: 1 }]}
          value={turned[open]}
          onConfirm={position => screen.choose(open, position)}
          onClose={position => screen.closeWheel(open, position)}
        />
      )}
    </Page>
  );
}
