/*
 * Lays out an option list as a page, either as cards in a scrolling page or as a virtualized list
 * that scrolls itself. Both forms draw the same row, whose tap goes to `screen.pick`, and the
 * ticks come back through `state`. Searching changes which rows are seen but not the choice,
 * because the screen answers from the table's full options.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { TextField } from '../../../components/controls/TextField';
import { Card } from '../../../components/lists/Card';
import { CheckRow } from '../../../components/lists/CheckRow';
import { CardPlace } from '../../../components/lists/RowList';
import { space } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { useInsets } from '../../../components/page/useInsets';
import { I18n } from '../../../core/I18n';
import { CopyOfferDialog } from '../copy/CopyOfferDialog';
import { CustomRow } from './CustomRow';
import type { OptionList } from './OptionList';
import type { Option } from './optionTable';

type Props<Value> = ViewOf<OptionList<unknown, Value>>;

/** With more rows than this only those near the screen are drawn, and the list opens at the ticked one. */
const FEW = 20;
/**
 * Used for the drawn height as well as for `getItemLayout`, which must agree or the list would
 * open at the wrong place. Row 10, for example, starts at 570.
 */
const ROW_HEIGHT = 57;
/** So many rows show above the ticked one. */
const LEAD = 3;

/** `children` stand below a short list. */
export function OptionListView<Value>({ screen, state, children }: Props<Value> & { children?: ReactNode }) {
  const { title, options, answers, custom, search } = state.table;
  // 20 rows still make a short list and 21 a long one. A search field forces the long form
  // whatever the count; without one, a custom row keeps the short form, so that it scrolls along
  // below the options. The page must not scroll around a long list, or the list would lose its
  // windowing.
  const isLong = search || (options.length > FEW && !custom);
  return (
    <Page
      title={title}
      right={answers === 'tap' ? undefined : I18n.t('add_home_txt1')}
      onRight={screen.finish}
      scrolls={!isLong}
    >
      {isLong ? <LongList screen={screen} state={state} /> : <ShortList screen={screen} state={state} />}
      {custom && <CustomRow screen={screen} state={state} custom={custom} />}
      {children}
      <CopyOfferDialog offer={screen.copyOffer} />
    </Page>
  );
}

/**
 * Ticks are found with `includes`, so values that are objects would have to be the very same ones
 * as in the options.
 */
const OptionRow = <Value,>({ screen, state: { table, ticked }, option }: Props<Value> & { option: Option<Value> }) => (
  <CheckRow
    label={option.name}
    note={option.note}
    picture={option.picture ?? table.picture}
    single={!table.several}
    checked={ticked.includes(option.value)}
    onPress={() => screen.pick(option.value)}
  />
);

/**
 * Starts a new card wherever the number differs from the row before, so the order of the options
 * matters: 1, 1, 2, 1 makes three cards. Options without a number form one card together.
 */
function inCards<Value>(options: readonly Option<Value>[]) {
  const cards: Option<Value>[][] = [];
  options.forEach((option, place) => {
    if (place === 0 || option.card !== options[place - 1].card) cards.push([]);
    cards[cards.length - 1].push(option);
  });
  return cards;
}

/**
 * With no options, the custom row below is enough by itself; otherwise the page says that there is
 * nothing. Cards and rows are keyed by value, so no value may occur twice.
 */
function ShortList<Value>(props: Props<Value>) {
  const { title, options, custom, several } = props.state.table;
  if (options.length === 0) return custom ? null : <NoData />;
  return (
    <View role={several ? 'group' : 'radiogroup'} aria-label={title} style={styles.cards}>
      {inCards(options).map(card => (
        <Card key={String(card[0].value)}>
          {card.map(option => (
            <OptionRow key={String(option.value)} {...props} option={option} />
          ))}
        </Card>
      ))}
    </View>
  );
}

function LongList<Value>(props: Props<Value>) {
  const { screen, state } = props;
  const { title, options, search } = state.table;
  const { bottom } = useInsets();
  // Upper and lower case are told apart, and an empty search finds every option.
  const found = useMemo(() => options.filter(({ name }) => name.includes(state.search)), [options, state.search]);
  // Worked out once, at the first drawing, so later ticks don't move the list. A tick at place 25
  // opens it at 22; a tick at place 2 gives -1 and no tick gives -4, and both open it at the top.
  // Emptying the search makes the list anew, which starts at this place again.
  const [first] = useState(() => options.findIndex(({ value }) => state.ticked.includes(value)) - LEAD);
  return (
    <>
      {search && (
        <TextField
          label={I18n.t('search')}
          value={state.search}
          onChange={text => screen.setState({ search: text })}
          style={styles.search}
        />
      )}
      <FlatList
        // Another search is another list, which starts at its top
        key={state.search}
        role="radiogroup"
        aria-label={title}
        data={found}
        extraData={state.ticked}
        keyExtractor={({ value }) => String(value)}
        renderItem={({ item, index }) => (
          <View style={styles.row}>
            <CardPlace index={index} count={found.length}>
              <OptionRow {...props} option={item} />
            </CardPlace>
          </View>
        )}
        getItemLayout={(_, index) => ({ index, length: ROW_HEIGHT, offset: index * ROW_HEIGHT })}
        initialScrollIndex={state.search || first <= 0 ? undefined : first}
        initialNumToRender={FEW}
        windowSize={5}
        ListEmptyComponent={<NoData />}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.list, { paddingBottom: space.xl + bottom }]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  cards: { gap: space.l },
  search: { marginHorizontal: space.l, marginTop: space.l },
  list: { flexGrow: 1, padding: space.l },
  row: { height: ROW_HEIGHT },
});
