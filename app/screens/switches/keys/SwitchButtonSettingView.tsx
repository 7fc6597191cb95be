/*
 * Draws the state of `SwitchButtonSetting` and passes presses back to that screen; it keeps no
 * state of its own. The function of the key decides the rows: `func.parameter` brings the step or
 * the scene row, and `func.kinds` the target rows. Loop and mode choices appear below the card
 * only when the screen's getters offer them. `Footer` holds back confirm until the panel has
 * answered, and `Dialogs` shows one dialog at a time.
 */
import { StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { Card } from '../../../components/lists/Card';
import { CheckRow } from '../../../components/lists/CheckRow';
import { Row } from '../../../components/lists/Row';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { Tabs } from '../../../components/tabs/Tabs';
import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { percentText, UNKNOWN } from '../../../core/numberTexts';
import { unitsText } from '../../../core/unitsText';
import { WakePrompt } from '../../common/waking/WakePrompt';
import { KeySelector } from '../drawing/PanelDrawing';
import { LOOPS, namesOf, targetsOf } from './binding';
import type { TargetKind } from './keyFunctions';
import type { SwitchButtonSetting } from './SwitchButtonSetting';

type Props = ViewOf<SwitchButtonSetting>;

/**
 * By target kind: the label of its row, and the question put before targets of the other kind give
 * way to it.
 */
const kindTexts = {
  light: { label: 'bottom2', replacesOthers: 'choose_device_over_tips6' },
  curtain: { label: 'bottom3', replacesOthers: 'choose_device_over_tips5' },
} as const;

export function SwitchButtonSettingView({ screen, state }: Props) {
  // `binding` is never undefined, since the getter falls back to a default. Rows therefore test
  // `state.binding` and show `UNKNOWN` until the real one is there; testing `binding` would pass
  // the default off as the panel's answer.
  const { binding, func } = screen;
  const { pid, cid } = screen.params;
  const functionLabel = screen.isBuiltIn ? 'button_setting5' : func.label;
  const nameLabel = I18n.t('name').trim();
  const faultOf = (row: 'function' | 'scene' | 'targets') =>
    state.fault?.row === row ? I18n.t(state.fault.text) : undefined;
  // A built-in key has no target rows, and the curtain row depends on `IS_CURTAIN_TAB_SHOW`. A
  // targets fault is drawn on the first row that remains, so a function with both kinds shows it
  // once.
  const kinds = screen.isBuiltIn ? [] : func.kinds.filter(kind => kind === 'light' || constant.IS_CURTAIN_TAB_SHOW);
  return (
    <Page title={I18n.t('button_setting1')} footer={<Footer screen={screen} state={state} />}>
      <KeySelector pid={pid} cid={cid} selected={state.key} nameOf={screen.nameOf} onPress={screen.select} />
      <Card>
        {screen.isNameFixed ? (
          <Row label={nameLabel} value={state.name} />
        ) : (
          <TextField
            titled
            clearable
            label={nameLabel}
            placeholder={I18n.t('edit_name')}
            value={state.name}
            fault={state.nameFault}
            onChange={screen.typeName}
            style={styles.field}
          />
        )}
        <Row
          label={I18n.t('button_setting2').trim()}
          value={state.binding ? I18n.t(functionLabel) : UNKNOWN}
          fault={faultOf('function')}
          onPress={screen.isFunctionFixed ? undefined : screen.chooseFunction}
        />
        {(func.parameter === 'step' || func.parameter === 'signedStep') && (
          <Row
            label={I18n.t(func.code === constant.BTN_FUNC_CURTAIN_ANGLE ? 'angle_control' : 'button_setting19')}
            value={percentText(binding.percent)}
            onPress={screen.choosePercent}
          />
        )}
        {func.parameter === 'scene' && (
          <Row
            label={I18n.t('button_setting11')}
            value={state.binding ? screen.sceneName : UNKNOWN}
            fault={faultOf('scene')}
            onPress={screen.chooseScene}
          />
        )}
        {kinds.map((kind, place) => (
          <TargetRow
            key={kind}
            kind={kind}
            screen={screen}
            state={state}
            fault={place === 0 ? faultOf('targets') : undefined}
          />
        ))}
      </Card>
      {screen.offersLoop && <Loops screen={screen} state={state} />}
      {screen.offersMode && (
        <Card>
          {[true, false].map(isAuto => (
            <CheckRow
              single
              key={String(isAuto)}
              label={I18n.t(isAuto ? 'auto_mode' : 'manual_mode')}
              checked={binding.isAuto === isAuto}
              onPress={() => screen.edit({ isAuto })}
            />
          ))}
        </Card>
      )}
      <Dialogs screen={screen} state={state} />
    </Page>
  );
}

function TargetRow({ screen, state, kind, fault }: Props & { kind: TargetKind; fault?: string }) {
  const net = currentNet();
  const targets = targetsOf(screen.binding, kind);
  const { label } = kindTexts[kind];
  // Counts all targets of the kind, while the note lists only those that `namesOf` finds in the
  // home: with three bound and one since removed, the count is 3 beside two names.
  const count = targets.length > 0 ? unitsText(targets.length, kind) : I18n.t('nothing');
  return (
    <Row
      label={I18n.t(label)}
      note={net && namesOf(net, targets).join(', ')}
      value={state.binding ? count : UNKNOWN}
      fault={fault}
      onPress={() => screen.pressTargets(kind)}
    />
  );
}

/**
 * The tab's place is the loop's value: `LOOPS` fills 0 to 2 and the tab for none comes last at 3,
 * which equals `NO_LOOP`. `LIGHT_MODES` follows the same order, so a change to `LOOPS` has to be
 * matched there.
 */
const Loops = ({ screen }: Props) => (
  <View>
    <View style={styles.loopHead}>
      <Label kind="note" colour="muted" role="heading" aria-level={2}>
        {I18n.t('loop_mode')}
      </Label>
      <PictureButton
        label={I18n.t('loop_mode_tips').split('\n')[0].trim()}
        picture="SET_ICON_SCENES"
        size={20}
        onPress={() => screen.setState({ dialog: 'loop' })}
      />
    </View>
    <Tabs labels={[...LOOPS, I18n.t('nothing')]} index={screen.binding.loop} onChange={loop => screen.edit({ loop })} />
  </View>
);

/**
 * Confirm needs the kind of contents to pick a format, and a built-in key has nothing to send. The
 * plain button only goes back: edits live in the screen, so an unconfirmed binding is lost and the
 * panel isn't written to.
 */
const Footer = ({ screen }: Props) => (
  <>
    {!screen.hasAnswered && (
      <Label kind="note" colour="muted" style={styles.waiting}>
        {I18n.t('keys_waiting')}
      </Label>
    )}
    <View style={styles.buttons}>
      <Button
        kind="plain"
        label={I18n.t('modal_txt3')}
        onPress={() => screen.navigation.goBack()}
        style={styles.button}
      />
      <Button
        label={I18n.t('modal_txt2')}
        disabled={!screen.hasAnswered || screen.isBuiltIn}
        onPress={screen.confirm}
        style={styles.button}
      />
    </View>
  </>
);

/**
 * An open dialog takes the place of the wake prompt, so the two never lie over each other.
 */
function Dialogs({ screen, state: { dialog } }: Props) {
  if (!dialog) return <WakePrompt waking={screen.waking} />;
  if (dialog !== 'loop') {
    const text = I18n.t(kindTexts[dialog].replacesOthers);
    // Agreeing only opens the chooser. The old targets go when its choice arrives and
    // `withTargets` drops the other kind, so leaving the chooser without confirming keeps them.
    return <ConfirmDialog text={text} onConfirm={() => screen.chooseTargets(dialog)} onClose={screen.closeDialog} />;
  }
  // The first line of the text is the title and the rest the body; `Loops` uses the same first
  // line as the label of its button.
  const [title, ...lines] = I18n.t('loop_mode_tips').split('\n');
  return (
    <ConfirmDialog
      title={title}
      text={lines.join('\n')}
      cancel={false}
      confirm={I18n.t('modal_txt3')}
      onConfirm={screen.closeDialog}
      onClose={screen.closeDialog}
    />
  );
}

const styles = StyleSheet.create({
  field: { padding: space.m },
  loopHead: { flexDirection: 'row', alignItems: 'center', paddingLeft: space.l, marginTop: -space.m },
  waiting: { textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: space.m },
  button: { flex: 1 },
});
