import { type ReactNode, useCallback, useMemo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { listKeys } from '../../../components/controls/touchKeys';
import { Label } from '../../../components/look/Label';
import { space, type } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import { useCell } from '../../../components/page/useCell';
import { useInsets } from '../../../components/page/useInsets';
import { Tabs } from '../../../components/tabs/Tabs';
import { I18n } from '../../../core/I18n';
import { ChooserLine, type Line, linesOf } from './ChooserLines';
import type { TargetChooser } from './TargetChooser';

type Props = {
  title: string;
  chooser: TargetChooser;
  /** The button below the list; "Confirm" unless told. */
  action?: string;
  warns?: boolean;
  /** "Done" in the title bar takes the place of the button. */
  endsInBar?: boolean;
  /** Called only with a choice that keeps the table's limits. */
  onConfirm: () => void;
  /** The screen's dialogs. */
  children?: ReactNode;
};

/** What fills a phone's screen. */
const FIRST_LINES = 13;

const keyOf = ({ key }: Line) => key;

/** The page of every screen that chooses targets. */
export function ChooserPage({ title, chooser, endsInBar, children, ...action }: Props) {
  const listing = useCell(chooser.listing);
  const lines = useMemo(() => linesOf(chooser), [chooser, listing]);
  const renderItem = useCallback(
    ({ item }: { item: Line }) => <ChooserLine chooser={chooser} line={item} />,
    [chooser],
  );
  const { bottom } = useInsets();
  const { tabs } = chooser;
  return (
    <Page
      title={title}
      right={endsInBar ? I18n.t('add_home_txt1') : undefined}
      onRight={() => chooser.isValid() && action.onConfirm()}
      scrolls={false}
      footer={!endsInBar && !chooser.isEmpty && <Action chooser={chooser} {...action} />}
    >
      {tabs.length > 1 && (
        <View style={styles.tabs}>
          <Tabs labels={tabs.map(I18n.t)} index={listing.tab} onChange={chooser.showTab} />
        </View>
      )}
      <View {...listKeys} style={styles.frame}>
        <FlatList
          key={listing.tab}
          data={lines}
          keyExtractor={keyOf}
          renderItem={renderItem}
          initialNumToRender={FIRST_LINES}
          windowSize={3}
          ListEmptyComponent={<NoData />}
          contentContainerStyle={[styles.list, endsInBar && { paddingBottom: space.l + bottom }]}
        />
      </View>
      {children}
    </Page>
  );
}

function Action({ chooser, action = I18n.t('modal_txt2'), warns, onConfirm }: Omit<Props, 'title' | 'children'>) {
  useCell(chooser.changes);
  const { count, table } = chooser;
  const isLacking = count === 0 && table.needsChoice;
  return (
    <>
      <Label kind="note" colour="muted" aria-live="polite" style={styles.count}>
        {isLacking ? I18n.t('toast9') : count > 0 && `${I18n.t('chosen_count')}: ${count}`}
      </Label>
      <Button
        kind={warns ? 'warn' : 'main'}
        label={action}
        disabled={isLacking}
        onPress={() => chooser.isValid() && onConfirm()}
      />
    </>
  );
}

const styles = StyleSheet.create({
  tabs: { paddingTop: space.l, paddingHorizontal: space.l },
  frame: { flex: 1 },
  list: { flexGrow: 1, paddingVertical: space.s, paddingHorizontal: space.l },
  count: { minHeight: type.note.lineHeight, textAlign: 'center' },
});
