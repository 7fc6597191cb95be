/*
 * Shows one value of a head as a handle on an arc, with its figure in the middle and arrows to the
 * neighbouring values. Dragging the handle and typing a number both end in the same onChange, and
 * the value comes back from the parent as a prop. The dial itself keeps only whether the typing
 * dialog is open. Range, step and wording come from headValues, so arc and dialog agree on the
 * limits.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cct2color } from '../../../components/colour/CIE1931/blackBody';
import { PictureButton } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Touch } from '../../../components/controls/Touch';
import { CircleView } from '../../../components/dial/CircleView';
import { DialPlace } from '../../../components/dial/DialButton';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { Label } from '../../../components/look/Label';
import { flatten, palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import { FINAL, MOVING } from '../../colour/lamp';
import { type HeadValue, headValues, typedValue } from './headValues';

type Props = {
  name: HeadValue;
  /** Missing until the head has told it. */
  value?: number;
  /**
   * Takes away the press on the figure and the handler for the release of the handle.
   */
  disabled: boolean;
  /**
   * The type is MOVING while the handle is dragged, and FINAL at its release or for a typed
   * number.
   */
  onChange: (value: number, type: number) => void;
  /** Lead to the dials beside this one, where there are any. */
  onPrevious?: () => void;
  onNext?: () => void;
};

/** The arc is open at the bottom, by so many degrees. */
const GAP = 80;

/** Fills the arc from where the value would be 0 up to its handle. */
function filling([handle]: readonly number[]) {
  const { accent, track, solidCard } = palette();
  const empty = flatten(track, solidCard);
  // Works on both sides of 0: a swing of -12 fills the arc from -12 to 0, a focal length of 22
  // fills it from its start at 15 up to 22.
  return (value: number) => (value >= Math.min(0, handle) && value <= Math.max(0, handle) ? accent : empty);
}

/** One value of a head on an arc; a press on its figure lets it be typed. */
export function HeadDial({ name, value, disabled, onChange, onPrevious, onNext }: Props) {
  const [isTyping, setTyping] = useState(false);
  const { label, prompt, range, step, format } = headValues[name];
  const [min, max] = range;
  // While the value is unknown the handle stands at the lower end of the range. Formatting
  // undefined instead keeps that end from being read as something the head has told. Once the
  // handle is dragged, the figure follows it.
  const textOf = (shown: number, isDragged: boolean) => format(value === undefined && !isDragged ? undefined : shown);
  // The arrows lie over the dial, so their row lets touches between the two buttons through to it.
  // An arrow without a neighbour is disabled.
  return (
    <View>
      <DialPlace>
        {size => (
          <CircleView
            {...{ min, max, step, format }}
            size={size - space.xxl}
            angle={GAP}
            handles={[{ label: I18n.t(label), value: value ?? min }]}
            colouring={name === 'temperature' ? () => cct2color : filling}
            onMove={moved => onChange(moved, MOVING)}
            onRelease={disabled ? undefined : last => onChange(last, FINAL)}
            renderCenterView={([shown], dragged) => (
              <Touch
                label={`${textOf(shown, dragged !== undefined)} ${I18n.t(label)}, ${I18n.t(prompt)}`}
                disabled={disabled}
                onPress={() => setTyping(true)}
                style={styles.centre}
              >
                <Label kind="figure">{textOf(shown, dragged !== undefined)}</Label>
                <Label colour="muted">{` ${I18n.t(label)} `}</Label>
              </Touch>
            )}
          />
        )}
      </DialPlace>
      <View style={styles.arrows} pointerEvents="box-none">
        <PictureButton
          label={I18n.t('previous_setting')}
          picture="CONTROL_ICON_LEFT"
          disabled={!onPrevious}
          onPress={onPrevious}
        />
        <PictureButton
          label={I18n.t('next_setting')}
          picture="CONTROL_ICON_RIGHT"
          disabled={!onNext}
          onPress={onNext}
        />
      </View>
      {isTyping && (
        <Entry name={name} value={value} onEnter={typed => onChange(typed, FINAL)} onClose={() => setTyping(false)} />
      )}
    </View>
  );
}

type EntryProps = Pick<Props, 'name' | 'value'> & { onEnter: (value: number) => void; onClose: () => void };

/**
 * Mounted only while the dialog is open, so each opening starts again from the current value and
 * without a fault.
 */
function Entry({ name, value, onEnter, onClose }: EntryProps) {
  const { prompt, range, format } = headValues[name];
  // Only the start of the text: a value that the head reports later doesn't overwrite what is
  // being typed. An unknown value starts as an empty field.
  const [text, setText] = useState(String(value ?? ''));
  // Set by the first refused confirmation and then kept. The fault shows only while the text is
  // also invalid, so it goes as soon as the number fits.
  const [isRefused, setRefused] = useState(false);
  const typed = typedValue(name, text);
  const confirm = () => {
    // Neither closes nor reports, so the text stays there to be corrected.
    if (typed === undefined) return setRefused(true);
    onClose();
    onEnter(typed);
  };
  const limits = range.map(format).join(' – ');
  // Only swing goes below 0, so it gets a keyboard with a minus sign; a number pad has none. The
  // limits are shown as a note from the start, and as the fault after a refusal.
  return (
    <ConfirmDialog title={I18n.t(prompt)} onConfirm={confirm} onClose={onClose}>
      <TextField
        autoFocus
        clearable
        label={I18n.t(prompt)}
        keyboardType={range[0] < 0 ? 'numbers-and-punctuation' : 'number-pad'}
        value={text}
        note={limits}
        fault={isRefused && typed === undefined ? limits : undefined}
        onChange={setText}
        onSubmitEditing={confirm}
        style={styles.field}
      />
    </ConfirmDialog>
  );
}

const styles = StyleSheet.create({
  centre: { alignItems: 'center', padding: space.xl },
  arrows: {
    position: 'absolute',
    left: space.xs,
    right: space.xs,
    bottom: space.xs,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  field: { marginHorizontal: space.l, marginTop: space.s },
});
