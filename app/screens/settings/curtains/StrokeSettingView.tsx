import { Button } from '../../../components/controls/Button';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { MotorCard } from './MotorCard';
import type { StrokeSetting } from './StrokeSetting';

export const StrokeSettingView = ({ screen, state: { level } }: ViewOf<StrokeSetting>) => (
  <Page title={I18n.t('stroke_setting')}>
    <MotorCard
      name={screen.name}
      pid={screen.params.pid}
      cid={screen.params.cid}
      position={level}
      onMove={screen.move}
      onDraw={screen.jog}
      onStop={screen.stop}
    />
    <Button kind="warn" label={I18n.t('clear_stroke')} onPress={() => screen.setLimit('clear')} />
    <Button kind="plain" label={I18n.t('set_up_stroke')} onPress={() => screen.setLimit('upper')} />
    <Button kind="plain" label={I18n.t('set_down_stroke')} onPress={() => screen.setLimit('lower')} />
  </Page>
);
