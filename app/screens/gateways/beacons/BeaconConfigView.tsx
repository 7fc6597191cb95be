/*
 * Draws the form in which a device is set up as a beacon: the device, a text field for each entry
 * of FIELDS, the on/off switch and two buttons below. Edits go out through `screen.change` and
 * come back in `screen.setting`, while the state carries the address, the chooser and the fault. A
 * fault names a single field, so no more than one row shows it. The dialog exists only while
 * `chooser` is set, and it reads its devices from the screen's own beacon list.
 */
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { TextField } from '../../../components/controls/TextField';
import { DialogButtons } from '../../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Card } from '../../../components/lists/Card';
import { CheckRow } from '../../../components/lists/CheckRow';
import { Row } from '../../../components/lists/Row';
import { space } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { useCell } from '../../../components/page/useCell';
import { I18n } from '../../../core/I18n';
import { discOf, LampDisc } from '../../common/cards/LampDisc';
import type { BeaconConfig } from './BeaconConfig';
import { FIELDS } from './beaconFrame';

/** The same in every language. */
const LABELS = { uuid: 'UUID', major: 'Major', minor: 'Minor' };

/**
 * FIELDS sets the order and the limits of the text fields. A byte takes two hexadecimal digits, so
 * the uuid with its 16 bytes may have 32 characters, and major and minor with 2 bytes may have 4
 * each.
 */
export function BeaconConfigView({ screen, state: { btAddr, chooser, fault } }: ViewOf<BeaconConfig>) {
  const { setting } = screen;
  // The defaults are for a particular device, so that button waits for an address; clearing needs
  // none.
  const buttons = (
    <View style={styles.buttons}>
      <Button
        kind="plain"
        label={I18n.t('default_config')}
        disabled={!btAddr}
        onPress={screen.fillDefault}
        style={styles.button}
      />
      <Button kind="plain" label={I18n.t('clear_config')} onPress={screen.clear} style={styles.button} />
    </View>
  );
  // Without `canChoose` the device row gets no handler at all, so the address the form was opened
  // with can't be swapped here.
  return (
    <Page title={I18n.t('config')} right={I18n.t('add_home_txt1')} onRight={screen.finish} footer={buttons}>
      <Card>
        <Row
          label={I18n.t('device')}
          value={btAddr}
          note={btAddr ? undefined : I18n.t('toast9')}
          fault={fault?.field === 'device' ? I18n.t(fault.text) : undefined}
          onPress={screen.canChoose ? screen.openChooser : undefined}
        />
      </Card>
      {FIELDS.map(({ field, size, missing }) => (
        <TextField
          key={field}
          label={LABELS[field]}
          titled
          placeholder={I18n.t(missing)}
          clearable
          literal
          wraps={field === 'uuid'}
          maxLength={2 * size}
          value={setting[field]}
          fault={fault?.field === field ? I18n.t(fault.text) : undefined}
          onChange={text => screen.change({ [field]: text })}
        />
      ))}
      <Card>
        <SwitchRow label={I18n.t('on_off')} value={setting.isOn} onChange={isOn => screen.change({ isOn })} />
      </Card>
      {chooser && <Chooser screen={screen} ticked={chooser.ticked} />}
    </Page>
  );
}

/**
 * A tick only marks a device. It is taken over by the confirm button, which stays disabled until
 * something is ticked.
 */
function Chooser({ screen, ticked }: { screen: BeaconConfig; ticked?: string }) {
  // Following the cell lets devices that answer late still appear while the dialog is open.
  const nodes = useCell(screen.beacons.nodes);
  const { height } = useWindowDimensions();
  // A tick doesn't change `nodes`, so `extraData` is what makes the list draw its check marks
  // again. The list takes at most 60% of the window, 480 of a height of 800, and `flexGrow: 0`
  // keeps a short one short.
  return (
    <Dialog title={I18n.t('config')} atBottom onClose={screen.closeChooser}>
      <FlatList
        data={nodes}
        extraData={ticked}
        keyExtractor={({ btAddr }) => btAddr}
        renderItem={({ item: { btAddr, unit } }) => (
          <CheckRow
            label={unit.name}
            picture={<LampDisc {...discOf(unit)} />}
            single
            checked={btAddr === ticked}
            onPress={() => screen.tick(btAddr)}
          />
        )}
        ListEmptyComponent={<NoData isCompact />}
        style={{ maxHeight: height * 0.6, flexGrow: 0 }}
      />
      <DialogButtons disabled={!ticked} onConfirm={screen.takeTicked} onClose={screen.closeChooser} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.m },
  button: { flex: 1 },
});
