import { type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { DialogButtons } from '../../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { space, touchSize } from '../../../components/look/style';
import { I18n } from '../../../core/I18n';
import type { FoundDevice } from '../AddingPage';
import type { Sought } from '../deviceLook';
import { FoundRow } from './FoundRow';

type Props = {
  kind: Sought;
  found: readonly FoundDevice[];
  /** Address of the device that is chosen. */
  chosen?: string;
  /** Nothing more will be found. */
  isOver?: boolean;
  /** How the search is getting on. */
  status: ReactNode;
  onChoose: (btAddr: string) => void;
  onBlink?: (device: FoundDevice) => void;
  onConfirm: () => void;
  onClose: () => void;
};

/** The new devices around, one of which is chosen. */
export function FoundDialog(props: Props) {
  const { kind, found, chosen, isOver = false, status, onChoose, onBlink, onConfirm, onClose } = props;
  const { height } = useWindowDimensions();
  return (
    <Dialog title={I18n.t('modal_txt6')} onClose={onClose} atBottom>
      {status}
      <FlatList
        data={found}
        keyExtractor={device => device.btAddr}
        renderItem={({ item }) => (
          <FoundRow
            device={item}
            kind={kind}
            isChosen={item.btAddr === chosen}
            onChoose={() => onChoose(item.btAddr)}
            onBlink={onBlink && kind === 'light' ? () => onBlink(item) : undefined}
          />
        )}
        extraData={chosen}
        ListEmptyComponent={<Hint isDue={isOver} />}
        style={{ height: height * 0.45, flexGrow: 0 }}
      />
      <DialogButtons disabled={!chosen} onConfirm={onConfirm} onClose={onClose} />
    </Dialog>
  );
}

type StatusProps = {
  text: string;
  /** Stands in place of the sign that the search goes on. */
  sign?: ReactNode;
  children?: ReactNode;
};

/** The line above the devices. */
export const SearchStatus = ({ text, sign, children }: StatusProps) => (
  <View style={styles.status}>
    {sign ?? <ActivityIndicator color={palette().accent} aria-hidden />}
    <Label kind="note" colour="muted" style={styles.text}>
      {text}
    </Label>
    {children}
  </View>
);

/** Whoever has found nothing by then is told what may be the matter. */
const PATIENCE = 8000;

function Hint({ isDue }: { isDue: boolean }) {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => clearTimeout(timer);
  }, []);
  if (!isDue && !isLate) return null;
  return (
    <Label colour="muted" style={styles.hint}>
      {I18n.t('search_tips3')}
    </Label>
  );
}

const styles = StyleSheet.create({
  status: {
    minHeight: touchSize,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
  text: { flex: 1 },
  hint: { padding: space.xl, textAlign: 'center' },
});
