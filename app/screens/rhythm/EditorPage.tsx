import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SwitchRow } from '../../components/controls/Switch';
import { ValueSlider } from '../../components/controls/ValueSlider';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import { I18n } from '../../core/I18n';
import { percentText } from '../../core/numberTexts';
import { FINAL, MOVING } from '../colour/lamp';
import { CopyOfferDialog } from '../common/copy/CopyOfferDialog';
import { tempColour } from './lightColours';
import type { AnyEditor } from './RhythmEditor';

type Of = { screen: AnyEditor };

/** What both forms of the editor stand on. */
export const EditorPage = ({ screen, footer, children }: Of & { footer?: ReactNode; children: ReactNode }) => (
  <Page title={I18n.t('rhythm_model_setting')} right={I18n.t('add_home_txt1')} onRight={screen.done} footer={footer}>
    {children}
    <Question screen={screen} />
    <CopyOfferDialog offer={screen.copyOffer} />
  </Page>
);

function Question({ screen }: Of) {
  const { close } = screen;
  switch (screen.state.dialog) {
    case 'leave':
      return <ConfirmDialog text={I18n.t('rhythm_tips6')} onConfirm={screen.leave} onClose={close} />;
    case 'timeNode':
      return (
        <ConfirmDialog
          text={I18n.t('rhythm_tips10')}
          confirm={I18n.t('close')}
          cancel={false}
          onConfirm={close}
          onClose={close}
        />
      );
    case 'switchOff':
      return (
        <ConfirmDialog
          text={I18n.t('rhythm_tips11')}
          confirm={I18n.t('modal_txt14')}
          cancel={I18n.t('modal_txt15')}
          onConfirm={screen.switchOff}
          onClose={close}
        />
      );
    default:
      return null;
  }
}

export const RhythmSwitch = ({ screen }: Of) => (
  <SwitchRow
    label={I18n.t('rhythm_tips4')}
    picture="RHYTHM_24_ICON"
    value={screen.isOn}
    onChange={screen.pressSwitch}
  />
);

const TEMPERATURES = [0, 25, 50, 75, 100].map(tempColour);

/** Sets the level or the colour temperature of the selected point. */
export function PointSlider({ screen, of }: Of & { of: 'level' | 'temp' }) {
  const { selected } = screen.state;
  const point = screen.points[selected];
  const [label, set] = of === 'level' ? [I18n.t('level'), screen.setLevel] : [I18n.t('temperature'), screen.setTemp];
  const look = of === 'level' ? { fill: tempColour(point.temp) } : { colours: TEMPERATURES, thumb: tempColour };
  return (
    <View style={styles.slider}>
      <Label kind="note" colour="muted" aria-hidden>
        {label}
      </Label>
      <ValueSlider
        key={selected}
        {...look}
        label={label}
        value={point[of]}
        jumps
        format={percentText}
        onMove={value => set(value, MOVING)}
        onRelease={value => set(value, FINAL)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ slider: { paddingTop: space.m, paddingHorizontal: space.l } });
