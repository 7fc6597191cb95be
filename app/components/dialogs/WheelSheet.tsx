import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { twoDigits } from '../../core/numberTexts';
import { WheelPicker } from '../controls/WheelPicker';
import { Label } from '../look/Label';
import { space } from '../look/style';
import { DialogButtons } from './ConfirmDialog';
import { Dialog } from './Dialog';

/** One place of a number, such as the minutes of a time in seconds. */
export type Wheel = {
  /** Stands behind the wheel. */
  unit: string;
  /** What a screen reader says in place of a short unit. */
  name?: string;
  /** What one step of it is worth. */
  step: number;
  count: number;
  /** The text of a position; two digits when absent. */
  entry?: (position: number) => string;
};

type Props = {
  title: string;
  /** The largest step first. */
  wheels: readonly Wheel[];
  value: number;
  onConfirm: (value: number) => void;
  /** Told the draft, for a caller that opens on it again. */
  onClose: (draft: number) => void;
};

const positionsOf = (value: number, wheels: readonly Wheel[]) =>
  wheels.map(({ step }, place) => Math.floor((place === 0 ? value : value % wheels[place - 1].step) / step));

/** Sets a number on wheels. They turn a draft: only Confirm hands it on. */
export function WheelSheet({ title, wheels, value, onConfirm, onClose }: Props) {
  const [start] = useState(() => positionsOf(Math.max(0, value), wheels));
  const [positions, setPositions] = useState(start);
  const draft = wheels.reduce((sum, { step }, place) => sum + step * positions[place], 0);
  const close = () => onClose(draft);
  return (
    <Dialog title={title} onClose={close} atBottom>
      <View style={styles.wheels}>
        {wheels.map(({ unit, name = unit, step, count, entry = twoDigits }, place) => (
          <Fragment key={step}>
            <WheelPicker
              label={name ? `${title}, ${name}` : title}
              // A value that came from elsewhere may lie beyond the first wheel's end
              items={Array.from({ length: Math.max(count, start[place] + 1) }, (_, position) => entry(position))}
              index={positions[place]}
              onChange={to => setPositions(all => all.map((position, at) => (at === place ? to : position)))}
            />
            {!!unit && <Label aria-hidden>{unit}</Label>}
          </Fragment>
        ))}
      </View>
      <DialogButtons onClose={close} onConfirm={() => onConfirm(draft)} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  wheels: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.xl },
});
