import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { type Arrangement, arrangementOf, type Place, placesIn } from './arrangements';

/** Keys count from 1. */
type Props = { pid: number; cid: number; onPress: (key: number) => void };

const NAMED_ROW = 56;
const NAMED_WIDTH = 340;
/** Grids of more rows have them for keys of different heights. */
const MOST_ROWS = 5;
const ROUND_KEY = { small: 44, usual: 60, large: 88 };
const FRAME = space.m;
const BODY_RADIUS = { plate: 20, stick: 44, disc: radius.round };

const share = (value: number) => `${100 * value}%` as const;

function Body({ grid, style, keyAt }: { grid: readonly string[]; style: ViewStyle; keyAt(place: Place): ReactNode }) {
  const { solidCard, track } = palette();
  return (
    <View style={[styles.body, { backgroundColor: solidCard, borderColor: track }, style]}>
      <View style={styles.keys}>
        {placesIn(grid).map(place => {
          const { left, top, width, height } = place;
          const box = { left: share(left), top: share(top), width: share(width), height: share(height) };
          return (
            <View key={`${left}/${top}`} style={[styles.place, box]}>
              {keyAt(place)}
            </View>
          );
        })}
      </View>
    </View>
  );
}

function roundKey({ size: [width] }: Arrangement, place: Place): ViewStyle {
  const room = place.width * (width - 2 * FRAME);
  const size = Object.values(ROUND_KEY).findLast(each => each <= room) ?? ROUND_KEY.small;
  return { flexGrow: 0, width: size, height: size, borderRadius: radius.round, alignSelf: 'center' };
}

/** The panel as it looks, so that an installer knows it from the wall. */
export function PanelDrawing({ pid, cid, onPress }: Props) {
  const arrangement = arrangementOf(pid, cid);
  if (!arrangement) return null;
  const { grid, size, body = 'plate', printed, round } = arrangement;
  const { field, line } = palette();
  // The ten keys of this theme are those of a telephone.
  const firstNumber = constant.THEME_UID === constant.ROBOT_THEME_UID && is.getSwitchButtons(pid, cid) === 10 ? 0 : 1;

  function keyAt(place: Place) {
    const { key } = place;
    if (!key) return <View style={[styles.key, styles.blank, { borderColor: line }]} />;
    const print = printed?.[key] ?? String(key - 1 + firstNumber);
    return (
      <Touch
        label={`${I18n.t('panel_key')} ${typeof print === 'string' ? print : key}`}
        onPress={() => onPress(key)}
        style={[
          styles.key,
          { backgroundColor: field },
          arrangement && round?.includes(key) && roundKey(arrangement, place),
        ]}
      >
        {typeof print === 'string' ? <Label kind="strong">{print}</Label> : <Picture name={print.picture} />}
      </Touch>
    );
  }

  const shape = { width: size[0], height: size[1], borderRadius: BODY_RADIUS[body] };
  return <Body grid={grid} style={{ ...shape, ...(body === 'stick' && styles.stick) }} keyAt={keyAt} />;
}

/** The same keys under their names, one of them selected. */
export function KeySelector({
  pid,
  cid,
  selected,
  nameOf,
  onPress,
}: Props & { selected: number; nameOf(key: number): string }) {
  const arrangement = arrangementOf(pid, cid);
  if (!arrangement) return null;
  const grid = arrangement.named ?? arrangement.grid;
  const rows = grid.length > MOST_ROWS ? grid.length / 2 : grid.length;
  const { field, accent } = palette();
  const keyAt = ({ key = 0 }: Place) => (
    <Touch
      role="radio"
      label={nameOf(key) || `${I18n.t('panel_key')} ${key}`}
      checked={key === selected}
      onPress={() => onPress(key)}
      style={[styles.key, { backgroundColor: key === selected ? accent : field }]}
    >
      <Label colour={key === selected ? 'onAccent' : 'text'} numberOfLines={2} style={styles.name}>
        {nameOf(key)}
      </Label>
    </Touch>
  );
  const shape = { width: '100%', maxWidth: NAMED_WIDTH, height: rows * NAMED_ROW + 2 * FRAME } as const;
  return (
    <View role="radiogroup" aria-label={I18n.t('panel_key')}>
      <Body grid={grid} style={{ ...shape, borderRadius: BODY_RADIUS.plate }} keyAt={keyAt} />
    </View>
  );
}

const styles = StyleSheet.create({
  body: { alignSelf: 'center', padding: FRAME, borderWidth: 1 },
  stick: { paddingVertical: space.xl },
  keys: { flex: 1 },
  place: { position: 'absolute', justifyContent: 'center', padding: 2 },
  key: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', borderRadius: radius.small },
  blank: { borderWidth: 1 },
  name: { paddingHorizontal: space.xs, fontSize: 15, lineHeight: 19, textAlign: 'center' },
});
