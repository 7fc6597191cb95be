/*
 * Draws the settings screen from the data that cards() returns, with one row component choosing
 * the control by the kind of setting. It keeps no state of its own: a press or a choice calls a
 * function of the screen, and the screen's changes bring the next drawing. Which dialog stands
 * over the page follows from state.dialog alone. The wheels count from 0 while languages and scan
 * numbers begin with 1, so the conversion happens here, in both directions.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { SwitchRow } from '../../components/controls/Switch';
import { ValueSlider } from '../../components/controls/ValueSlider';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { WheelSheet } from '../../components/dialogs/WheelSheet';
import { Card } from '../../components/lists/Card';
import { Row, rowStyle } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import { type AppSetting, LANGUAGES, type Setting } from './AppSetting';
import { ChangePasswordDialog } from './ChangePasswordDialog';

/**
 * Also the number of entries on the wheel: indexes 0 to 98 show as 1 to 99.
 */
const MOST_SCANNED = 99;

export function AppSettingView({ screen, state }: ViewOf<AppSetting>) {
  const { isUpdateApk, progress } = state;
  // Compared with undefined, not tested for truth, so that a download that has just begun shows
  // (0%).
  const banner = I18n.t('new_version_update') + (progress === undefined ? '' : `(${progress}%)`);
  return (
    <Page title={I18n.t('page5_txt6')}>
      {isUpdateApk && <Button label={banner} onPress={screen.update.start} />}
      {screen.cards().map(settings => (
        <Card key={settings[0].label}>
          {settings.map(setting => (
            <SettingRow key={setting.label} setting={setting} />
          ))}
        </Card>
      ))}
      <SettingDialog screen={screen} state={state} />
    </Page>
  );
}

/**
 * The switch on kind narrows the type, so each branch sees just the fields of its own kind. A new
 * kind of setting needs a branch here.
 */
function SettingRow({ setting }: { setting: Setting }) {
  const label = I18n.t(setting.label);
  switch (setting.kind) {
    case 'link':
      return <Row label={label} value={setting.value} onPress={setting.open} />;
    case 'switch':
      return <SwitchRow label={label} value={setting.isOn} onChange={setting.turn} />;
    // The slider works with the positive reach and shows the level behind it: 60 reads as -60 dBm.
    // The visible label is hidden from screen readers because the slider is given the same text.
    case 'slider':
      return (
        <View style={rowStyle}>
          <Label aria-hidden>{label}</Label>
          <View style={styles.slider}>
            <ValueSlider
              label={label}
              value={setting.value}
              format={reach => `${-reach} dBm`}
              onRelease={setting.put}
            />
          </View>
        </View>
      );
  }
}

function SettingDialog({ screen, state: { dialog, fault, logNumber } }: ViewOf<AppSetting>) {
  switch (dialog) {
    // With English in force, language() is 2, the wheel stands at index 1, and confirming that
    // entry calls setLanguage(2).
    case 'language':
      return (
        <WheelSheet
          title={I18n.t('language_select')}
          wheels={[{ unit: '', step: 1, count: LANGUAGES.length, entry: at => I18n.t(LANGUAGES[at]) }]}
          value={I18n.language() - 1}
          onConfirm={at => screen.setLanguage(at + 1)}
          onClose={screen.close}
        />
      );
    // A count of 8 puts the wheel at index 7, whose entry reads 8 and confirms as 8.
    case 'scanNum':
      return (
        <WheelSheet
          title={I18n.t('scan_num')}
          wheels={[{ unit: '', step: 1, count: MOST_SCANNED, entry: at => String(at + 1) }]}
          value={constant.SCAN_DEVICE_NUM - 1}
          onConfirm={at => screen.setScanNum(at + 1)}
          onClose={screen.close}
        />
      );
    // The digits are spaced out for reading aloud: 4821 shows as 4 8 2 1. There is nothing to
    // decide, so confirming and closing do the same and no cancel button is offered.
    case 'logNumber':
      return (
        <ConfirmDialog
          title={I18n.t('remote_log')}
          confirm={I18n.t('close')}
          cancel={false}
          onConfirm={screen.close}
          onClose={screen.close}
        >
          <Label kind="figure" style={styles.number}>
            {[...String(logNumber)].join(' ')}
          </Label>
        </ConfirmDialog>
      );
    // Confirming doesn't close this dialog by itself. changePassword closes it on success, or
    // sends back a fault that is shown at its field.
    case 'password':
      return (
        <ChangePasswordDialog
          fault={fault}
          onConfirm={(old, password) => screen.changePassword(old, password)}
          onClose={screen.close}
        />
      );
    default:
      return null;
  }
}

const styles = StyleSheet.create({ slider: { flex: 1 }, number: { paddingVertical: space.l, textAlign: 'center' } });
