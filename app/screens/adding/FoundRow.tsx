/*
 * Draws one search result as two targets side by side: the disc lights the device up, the rest of
 * the row chooses it. Picture and name are worked out from what the device tells about itself and,
 * failing that, from the kind of page. The row keeps no state; whether it is lit or chosen comes
 * from outside.
 */
import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../components/Button';
import { Picture } from '../../components/Picture';
import { palette } from '../../components/palette';
import { RowContent } from '../../components/Row';
import { radius, space } from '../../components/style';
import { Touch } from '../../components/Touch';
import { CurtainIconUtil } from '../../core/CurtainIconUtil';
import { constant } from '../../core/constant';
import { DeviceIconUtil } from '../../core/DeviceIconUtil';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/pictures';
import type { AddingHost } from './AddingHost';
import type { FoundDevice } from './AddingPage';

type Look = { picture: PictureName; name: string };

const { APPEARANCE_MOTORIZED_SWITCH, APPEARANCE_MOTORIZED_CURTAINS, APPEARANCE_GENERIC_SENSOR } = constant;
/**
 * The picture helper for panels expects the state of a unit. A device that was only scanned has
 * none yet, so all of it is off.
 */
const nothing = { isHsl: false, isCtl: false, isLevel: false, onOff: false };

/** A device that hasn't told its kind is taken for what the page looks for. */
function lookOf({ apperance, pid, cid, isLit }: FoundDevice, kind: AddingHost['kind']): Look {
  const lamp = isLit ? 'LAMP_ON' : 'LAMP_OFF';
  // Tested before the kind of the page, so a panel looks like a panel on a sensor or curtain page
  // too.
  if (apperance === APPEARANCE_MOTORIZED_SWITCH) {
    const panel = { ...nothing, apperanceType: constant.SWITCH_TYPE, pid, cid };
    // If there is no picture for this product the lamp stands in, while the name still says
    // switch.
    return { picture: DeviceIconUtil.initImg(panel) ?? lamp, name: I18n.t('on_off') };
  }
  // On a sensor page everything but a panel ends here, so the curtain test below is reached from
  // the other pages only.
  if (apperance === APPEARANCE_GENERIC_SENSOR || kind === 'sensor') {
    return { picture: 'DEVICE_CGQ_ICON', name: I18n.t('bottom4') };
  }
  if (apperance === APPEARANCE_MOTORIZED_CURTAINS || kind === 'curtain') {
    return { picture: CurtainIconUtil.initImg(pid, 0, cid), name: I18n.t('bottom3') };
  }
  // What is left counts as a lamp: on a page of kind `any`, for example, a device of unknown
  // appearance.
  return { picture: lamp, name: I18n.t('bottom2') };
}

type Props = {
  device: FoundDevice;
  kind: AddingHost['kind'];
  isChosen: boolean;
  onChoose: () => void;
  /** Lights the device up; lamps only. */
  onBlink?: () => void;
};

/** A new device, told apart by its address, or by lighting it up. */
export function FoundRow({ device, kind, isChosen, onChoose, onBlink }: Props) {
  const { btAddr, isLit, isClose } = device;
  const { picture, name } = lookOf(device, kind);
  const { field, accent } = palette();
  // The disc has a transparent border from the start, so lighting up only colours it and nothing
  // shifts. The accent has to come after `styles.disc` to win.
  const disc = [styles.disc, { backgroundColor: field }, isLit && { borderColor: accent }];
  // Without `onBlink` the disc is a plain view, and pressing it does nothing. The address is part
  // of both labels, because several rows can share the same name.
  return (
    <View style={styles.row}>
      {onBlink ? (
        <PictureButton
          label={`${I18n.t('light_up')}, ${btAddr}`}
          picture={picture}
          checked={isLit}
          onPress={onBlink}
          style={disc}
        />
      ) : (
        <View style={disc}>
          <Picture name={picture} />
        </View>
      )}
      <Touch label={`${name}, ${btAddr}`} role="radio" checked={isChosen} onPress={onChoose} style={styles.choice}>
        <RowContent
          label={name}
          note={btAddr}
          right={
            <>
              {isClose && <Picture name="ICON_TOUCH_NEARBY" />}
              <Picture name={isChosen ? 'CHOOSE_ICON_PRE' : 'CHOOSE_ICON_NOR'} />
            </>
          }
        />
      </Touch>
    </View>
  );
}

/**
 * Diameter of the disc and least height of the part beside it, so that both targets are equally
 * tall.
 */
const SIZE = 56;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.xs,
  },
  disc: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: 'transparent',
  },
  choice: { flex: 1, minHeight: SIZE, flexDirection: 'row', alignItems: 'center', gap: space.m },
});
