/*
 * Draws the sheet of a CommerceControl: a heading, the members of a group and the cards that suit
 * the target. It listens to two stores, the sheet for what is aimed at and the ColorControl for
 * the light itself. Choosing a member exchanges both target and control, and the same components
 * then show the member. Touches go back through the methods of the sheet or the control, except
 * that opening, closing and stopping a curtain are sent directly.
 */
import { useState, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { HoldPage } from '../../../components/controls/useFinger';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Card } from '../../../components/lists/Card';
import { Label } from '../../../components/look/Label';
import { space } from '../../../components/look/style';
import type { ViewOf } from '../../../components/page/ScreenHost';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { CurtainIconUtil } from '../../../core/theme/CurtainIconUtil';
import { drawCurtain, stopCurtain } from '../../../devices/curtainControl';
import { toLevel } from '../../../mesh/sending';
import type { ColorControl } from '../../../screens/colour/ColorControl';
import { FINAL } from '../../../screens/colour/lamp';
import {
  atLevel,
  isColourIdle,
  LevelCard,
  PowerCard,
  toDegrees,
  WhitePanel,
} from '../../../screens/colour/layouts/panels';
import { hasWhiteLight } from '../../../screens/colour/layouts/StandardLayout';
import { ProfessionalTabs } from '../../../screens/colour/layouts/VestrelLayout';
import { CurtainCard } from '../../../screens/common/cards/CurtainCard';
import { canDim, isCurtain } from '../../../screens/common/cards/DeviceRow';
import { tilePicture } from '../home/tiles';
import type { CommerceControl } from './CommerceControl';
import { HueRingPicker } from './HueRingPicker';
import { Members } from './Members';

type Lamp = ViewOf<ColorControl>;

/** A lamp's sheet shows its brightness, and grows to show the rest. A curtain's shows all at once. */
export function CommerceControlView({ sheet, onClose }: { sheet: CommerceControl; onClose: () => void }) {
  // The control is taken from the sheet's state first, since the second subscription depends on
  // it: after another member is chosen, it has to follow the new control.
  const { target, control, members, isUp, tab } = useSyncExternalStore(sheet.watch, () => sheet.state);
  const lamp = { screen: control, state: useSyncExternalStore(control.watch, () => control.state) };
  // Set through HoldPage while a finger holds a control, so that dragging a slider or the ring
  // doesn't scroll the sheet as well.
  const [isHeld, setHeld] = useState(false);
  const isLost = isOffline(target);
  // Without this the sheet can't grow, which is right for curtains, lamps that are offline and
  // lamps that can only be switched: they have nothing more to show.
  const grows =
    isCurtain(target) || isLost || !canDim(target)
      ? undefined
      : { isUp, onChange: (isUp: boolean) => sheet.setState({ isUp }) };

  // The order of the cases matters. A curtain keeps its own card even when offline. A lamp without
  // dimming is asked about before reachability, so offline it shows a disabled switch and not a
  // disabled slider. The full set is left for a lamp that is reached and whose sheet is up.
  function controls() {
    if (isCurtain(target)) return <Curtain {...lamp} target={target} />;
    if (!canDim(target)) return <PowerCard {...lamp} isPlain disabled={isLost} />;
    if (isLost) return <LevelCard {...lamp} disabled />;
    if (!isUp) return <LevelCard {...lamp} />;
    return (
      <>
        <PowerCard {...lamp} />
        {is.isVestrel(lamp.state.pid, lamp.state.cid) ? (
          <ProfessionalTabs {...lamp} tab={tab} onTab={tab => sheet.setState({ tab })} />
        ) : (
          <Standard {...lamp} />
        )}
      </>
    );
  }

  // The dialog keeps the name of the tile that was pressed, while the heading names the current
  // target, which may be one member. Members appear once the sheet is up, or at once if it can't
  // grow; otherwise an offline group would never show them.
  return (
    <Dialog label={sheet.params.row.name} atBottom grows={grows} onClose={onClose}>
      <View style={[styles.head, !grows && styles.first]}>
        <Label kind="title" role="heading" aria-level={2} numberOfLines={2} style={styles.name}>
          {target.name}
        </Label>
        {isLost && !isCurtain(target) && (
          <Label kind="note" colour="muted">
            {I18n.t('offline')}
          </Label>
        )}
        <Button kind="plain" label={I18n.t('edit')} onPress={sheet.edit} />
      </View>
      <ScrollView
        bounces={false}
        scrollEnabled={!isHeld}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <HoldPage value={setHeld}>
          {members.length > 0 && (isUp || !grows) && (
            <Members members={members} chosen={target} onChoose={sheet.choose} onRelease={sheet.release} />
          )}
          {controls()}
        </HoldPage>
      </ScrollView>
    </Dialog>
  );
}

/**
 * The cards depend on what the lamp can do. A group gets the white card in any case. A hue from
 * the ring is sent with saturation 100 and the present level, so picking a colour leaves the
 * brightness as it was; an unknown level counts as 0.
 */
function Standard(lamp: Lamp) {
  const { screen, state } = lamp;
  return (
    <>
      {state.isHsl && (
        <Card title={I18n.t('color_adjust')} picture="CONTROL_RGB_ICON">
          <HueRingPicker
            hue={toDegrees(state.hsl?.h ?? 0)}
            isIdle={isColourIdle(state)}
            onChange={(hue, type) =>
              screen.setColour({ ...atLevel(state, { hue, saturation: 100 }), l: toLevel(state.level ?? 0) }, type)
            }
          />
        </Card>
      )}
      {(screen.params.isGroup || hasWhiteLight(state)) && (
        <Card title={I18n.t('temperature_adjust')} picture="CONTROL_OTC_ICON">
          <WhitePanel {...lamp} fades stepPictures={['CONTROL_OTC_ICON_SMALL', 'CONTROL_OTC_ICON_IG']} />
        </Card>
      )}
      <LevelCard {...lamp} />
    </>
  );
}

/**
 * The picture is drawn with the level from the control's state, not the one in the tile's row, so
 * it follows the curtain while the sheet is open. An unknown level is drawn as 0, but the card's
 * position receives it unchanged.
 */
function Curtain({ screen, state: { level, pid, cid }, target }: Lamp & { target: ControlRow }) {
  return (
    <CurtainCard
      name={target.name}
      isOffline={isOffline(target)}
      picture={tilePicture({ ...target, level: level ?? 0 })}
      pictures={[CurtainIconUtil.initOnImg(pid, cid), CurtainIconUtil.initOffImg(pid, cid)]}
      position={level}
      onMove={percent => screen.setLevel(percent, FINAL)}
      onDraw={isOpen => drawCurtain(target, isOpen)}
      onStop={() => stopCurtain(target)}
    />
  );
}

/**
 * The extra space in first stands above the heading only when the sheet can't grow.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
  first: { paddingTop: space.l },
  name: { flex: 1 },
  content: { gap: space.l, padding: space.l, paddingTop: space.s },
});
