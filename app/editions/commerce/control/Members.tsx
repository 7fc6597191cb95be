/*
 * Shows a group's members as draggable chips in a wrapping area and turns each gesture into one of
 * two callbacks. The area measures itself and hands its chips a test for points outside it. A chip
 * adds the finger's position to its own place in the area, remembers the result while it is
 * dragged, and acts on it when the finger lifts. The list itself never changes here: the owner has
 * to pass new members after a release.
 */
import { useRef, useState } from 'react';
import { Animated, type LayoutRectangle, StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { useFinger } from '../../../components/controls/useFinger';
import { glide } from '../../../components/look/glide';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space, touchSize } from '../../../components/look/style';
import { keyboard } from '../../../components/page/keyboard';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { countText } from '../../../core/numberTexts';

type Props = {
  members: readonly ControlRow[];
  /**
   * Compared by identity, so it must be the very object found in the members. An equal copy would
   * leave every chip unchecked.
   */
  chosen: ControlRow;
  onChoose: (member: ControlRow) => void;
  onRelease: (member: ControlRow) => void;
};

/** A finger that moves less far only presses. */
const SLOP = 8;
/** More would push the controls out of sight. */
const FIRST_SHOWN = 6;

/** The members of a group. One is pressed to be controlled alone, or dragged away from the others to leave them. */
export function Members({ members, chosen, onChoose, onRelease }: Props) {
  const [showsAll, setShowsAll] = useState(false);
  // With 6 members or fewer the slice is the whole list, so the button for more does not appear. A
  // chosen member further down stays hidden until that button is pressed.
  const shown = showsAll ? members : members.slice(0, FIRST_SHOWN);
  // A ref and not state: a new layout needs no drawing, and the same object is filled in place, so
  // the check below reads the latest size.
  const area = useRef({ width: 0, height: 0 }).current;
  // Points exactly on the edge still count as inside.
  const isOutside = (x: number, y: number) => x < 0 || y < 0 || x > area.width || y > area.height;
  return (
    <View style={styles.members}>
      <View
        onLayout={({ nativeEvent: { layout } }) => Object.assign(area, layout)}
        style={[styles.area, { borderColor: palette().line }]}
      >
        {shown.map(member => (
          <Member
            key={unitKey(member)}
            name={member.name}
            isChosen={member === chosen}
            isOutside={isOutside}
            onChoose={() => onChoose(member)}
            onRelease={() => onRelease(member)}
          />
        ))}
      </View>
      {shown.length < members.length && (
        <Button
          kind="plain"
          label={`${I18n.t('show_more')}, ${countText(shown.length, members.length)}`}
          onPress={() => setShowsAll(true)}
        />
      )}
      {members.length > 1 && (
        <Label kind="note" colour="muted" style={styles.hint}>
          {I18n.t('members_tips')}
        </Label>
      )}
    </View>
  );
}

type MemberProps = {
  name: string;
  /**
   * Also picks the chip's colours, besides the checked state told to screen readers.
   */
  isChosen: boolean;
  /** Of a point, seen from the corner of the members' area. */
  isOutside: (x: number, y: number) => boolean;
  onChoose: () => void;
  onRelease: () => void;
};

function Member({ name, isChosen, isOutside, onChoose, onRelease }: MemberProps) {
  // Created once by the initialiser, so the chip keeps its offset when state changes draw it
  // again.
  const [shift] = useState(() => new Animated.ValueXY());
  // Undefined until the finger has moved far enough to drag. This is what tells a press from a
  // drag on lifting.
  const [where, setWhere] = useState<'inside' | 'outside'>();
  // The chip's layout position within the area. The drag shifts it by a transform, which leaves
  // the layout alone, so this stays the resting place.
  const place = useRef<Pick<LayoutRectangle, 'x' | 'y'>>({ x: 0, y: 0 }).current;
  // Where in the chip the finger came down. Moves are measured from here, so the chip does not
  // jump to the finger.
  const touched = useRef({ x: 0, y: 0 }).current;
  const finger = useFinger({
    onTouch: point => Object.assign(touched, point),
    onMove({ x, y }) {
      const moved = { x: x - touched.x, y: y - touched.y };
      // A move of 3 across and 4 down is a distance of 5 and is ignored. Once a drag has begun the
      // limit no longer applies, so coming back to the start is a drop inside and not a press.
      if (!where && Math.hypot(moved.x, moved.y) < SLOP) return;
      shift.setValue(moved);
      // The finger's point is relative to the chip, so the chip's place is added to get a point in
      // the area. A chip at x 100 with the finger at 30 gives 130.
      setWhere(isOutside(place.x + x, place.y + y) ? 'outside' : 'inside');
    },
    onLift() {
      // The chip returns to its place after every gesture, also when it leaves, as the owner may
      // keep it in the list.
      glide(shift, { x: 0, y: 0 });
      setWhere(undefined);
      if (where === 'outside') onRelease();
      else if (!where) onChoose();
    },
  });
  // Serves accessibility actions and keys alike, so both names and keys are listed. The result
  // tells whether the action was handled.
  const act = (action: string) => {
    if (['activate', 'Enter', ' '].includes(action)) onChoose();
    else if (['leave', 'Delete', 'Backspace'].includes(action)) onRelease();
    else return false;
    return true;
  };

  const { accent, field, warn } = palette();
  return (
    <Animated.View
      accessible
      role="radio"
      aria-label={name}
      aria-checked={isChosen}
      tabIndex={0}
      accessibilityActions={[{ name: 'activate' }, { name: 'leave', label: I18n.t('leave_group') }]}
      onAccessibilityAction={event => act(event.nativeEvent.actionName)}
      onLayout={({ nativeEvent: { layout } }) => Object.assign(place, layout)}
      {...keyboard(act)}
      {...finger}
      style={[
        styles.member,
        finger.style,
        { backgroundColor: isChosen ? accent : field, transform: shift.getTranslateTransform() },
        where && styles.lifted,
        where === 'outside' && { boxShadow: `0 0 0 2px ${warn}` },
      ]}
    >
      <Label kind="note" colour={isChosen ? 'onAccent' : 'text'} numberOfLines={1} style={styles.name}>
        {name}
      </Label>
    </Animated.View>
  );
}

/**
 * The raised chip needs its own stacking order to pass over its neighbours, and the area and the
 * wrapper need theirs to pass over what follows. The name takes no touches, so they land on the
 * chip and their positions are relative to it.
 */
const styles = StyleSheet.create({
  // A member is dragged over what stands below.
  members: { zIndex: 1, gap: space.s },
  area: {
    zIndex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    padding: space.s,
    borderWidth: 1,
    borderRadius: radius.card,
  },
  member: {
    maxWidth: '100%',
    minHeight: touchSize,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.small,
  },
  lifted: { zIndex: 1, boxShadow: '0 6px 16px #00000066' },
  name: { pointerEvents: 'none' },
  hint: { paddingHorizontal: space.l },
});
