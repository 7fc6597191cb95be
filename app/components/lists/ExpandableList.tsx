/*
 * Turns groups into the sections of a SectionList: each header stands on the page itself, and the
 * items below it form a card by way of CardPlace. The caller draws both kinds of row. The notice
 * for an empty list shows when there are no groups; a group without items still has its header.
 */
import type { ReactNode } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import { space } from '../look/style';
import { Empty } from '../page/Empty';
import { useInsets } from '../page/useInsets';
import { CardPlace } from './RowList';

type Props<Header, Item> = {
  data: readonly { groupHeaderData: Header; groupListData: readonly Item[] }[];
  /**
   * Both ids are indexes from 0 in the data as it stands now, so they shift when something is put
   * in before them.
   */
  renderGroupHeader: (header: { item: Header; groupId: number }) => ReactNode;
  /**
   * Rows are keyed by their index too: state kept inside a row stays with the place, not with the
   * item.
   */
  renderGroupListItem: (row: { item: Item; rowId: number; groupId: number }) => ReactNode;
};

/** Rooms with their units, or groups with their members. It scrolls by itself: stand it on a page that doesn't. */
export function ExpandableList<Header, Item>({ data, renderGroupHeader, renderGroupListItem }: Props<Header, Item>) {
  const { bottom } = useInsets();
  return (
    <SectionList
      sections={data.map(({ groupHeaderData, groupListData }, groupId) => ({
        groupHeaderData,
        groupId,
        data: groupListData,
      }))}
      keyExtractor={(_, index) => String(index)}
      stickySectionHeadersEnabled={false}
      // In screens: every tick draws all rows again that are there.
      windowSize={5}
      renderSectionHeader={({ section }) => (
        <View style={styles.header}>
          {renderGroupHeader({ item: section.groupHeaderData, groupId: section.groupId })}
        </View>
      )}
      renderItem={({ item, index, section }) => (
        <CardPlace index={index} count={section.data.length}>
          {renderGroupListItem({ item, rowId: index, groupId: section.groupId })}
        </CardPlace>
      )}
      ListEmptyComponent={<Empty text={I18n.t('toast10')} />}
      contentContainerStyle={[styles.list, { paddingBottom: space.xl + bottom }]}
    />
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1, paddingHorizontal: space.l },
  header: { paddingTop: space.l, paddingBottom: space.s },
});
