import { StyleSheet, View } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { Touch } from '../../../components/controls/Touch';
import { RowContent } from '../../../components/lists/Row';
import { Tick } from '../../../components/lists/Tick';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import type { FoundDevice } from '../AddingPage';
import { deviceLook, type Sought } from '../deviceLook';

type Props = {
  device: FoundDevice;
  kind: Sought;
  isChosen: boolean;
  onChoose: () => void;
  /** Lights the device up; lamps only. */
  onBlink?: () => void;
};

/** A new device, told apart by its address, or by lighting it up. */
export function FoundRow({ device, kind, isChosen, onChoose, onBlink }: Props) {
  const { btAddr, isLit, isClose } = device;
  const look = deviceLook(device, kind);
  const { field, accent } = palette();
  const disc = [styles.disc, { backgroundColor: field }, isLit && { borderColor: accent }];
  return (
    <View style={styles.row}>
      {onBlink ? (
        <PictureButton
          label={`${I18n.t('light_up')}, ${btAddr}`}
          picture={look.picture}
          checked={isLit}
          onPress={onBlink}
          style={disc}
        />
      ) : (
        <View style={disc}>
          <Picture name={look.picture} />
        </View>
      )}
      <Touch label={`${look.kind}, ${btAddr}`} role="radio" checked={isChosen} onPress={onChoose} style={styles.choice}>
        <RowContent
          label={look.kind}
          note={btAddr}
          right={
            <>
              {isClose && <Picture name="ICON_TOUCH_NEARBY" />}
              <Tick checked={isChosen} single />
            </>
          }
        />
      </Touch>
    </View>
  );
}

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
