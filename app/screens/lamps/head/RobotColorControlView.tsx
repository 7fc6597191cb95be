/*
 * Draws the switch, the reset button, one large dial and a row of tiles for a light head. Tabs
 * choose a group of values, tiles and arrows choose one value within it, and only that one is on
 * the dial. The choice lives in this view, while the values and all sending belong to the screen
 * object. Changes of the dial go to screen.set with the chosen name, and the redraw brings the new
 * values back to dial and tiles.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { Touch } from '../../../components/controls/Touch';
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { Card } from '../../../components/lists/Card';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { Tabs } from '../../../components/tabs/Tabs';
import { I18n } from '../../../core/I18n';
import { HeadDial } from './HeadDial';
import { type HeadValue, headValues } from './headValues';
import type { RobotColorControl } from './RobotColorControl';

/** Optics, and action. */
const TABS: readonly (readonly HeadValue[])[] = [
  ['level', 'temperature', 'focalLength'],
  ['robotLevel', 'swing'],
];

export function RobotColorControlView({ screen, state }: ViewOf<RobotColorControl>) {
  const [tab, setTab] = useState(0);
  // One choice for each tab, so going back to a tab finds the value that was last chosen there.
  // They start as level and robotLevel.
  const [chosenByTab, setChosen] = useState(TABS.map(([first]) => first));
  const [isMenuOpen, setMenuOpen] = useState(false);
  // A getter that puts light and motors together anew at each drawing. The on/off switch reads the
  // state directly.
  const { values } = screen;
  const [names, chosen] = [TABS[tab], chosenByTab[tab]];
  // Replaces the entry of the open tab only, in a new array, since React skips a drawing when it
  // gets the same one.
  const choose = (name: HeadValue) => setChosen(chosenByTab.map((other, at) => (at === tab ? name : other)));
  // Gives no handler where there is no neighbour, which disables the arrow. For level the index is
  // 0, names[-1] is undefined, and so the left arrow is off.
  const stepTo = (neighbour?: HeadValue) => neighbour && (() => choose(neighbour));
  // The dial has the chosen name as its key, so another choice mounts a new one. An open typing
  // dialog can't carry over to a value with other limits.
  return (
    <Page
      title={screen.params.name}
      right={I18n.t('robot_tips1')}
      rightPicture="SET_ICON_MORE"
      onRight={() => setMenuOpen(true)}
    >
      <Card>
        <View style={styles.head}>
          <View style={styles.power}>
            <SwitchRow
              label={I18n.t('on_off')}
              picture={state.onOff ? 'ZDHCJ_ICON_ON' : 'ZDHCJ_ICON_OFF'}
              value={state.onOff}
              onChange={on => screen.turn(on)}
            />
          </View>
          <Button kind="plain" label={I18n.t('robot_reset')} pulses onPress={screen.reset} style={styles.reset} />
        </View>
      </Card>
      <Tabs labels={[I18n.t('optics'), I18n.t('angle')]} index={tab} onChange={setTab} />
      <Card>
        <HeadDial
          key={chosen}
          name={chosen}
          value={values[chosen]}
          // A colour temperature travels with the level.
          disabled={chosen === 'temperature' && values.level === undefined}
          onChange={(value, type) => screen.set(chosen, value, type)}
          onPrevious={stepTo(names[names.indexOf(chosen) - 1])}
          onNext={stepTo(names[names.indexOf(chosen) + 1])}
        />
      </Card>
      <View role="radiogroup" style={styles.tiles}>
        {names.map(name => (
          <Tile key={name} name={name} value={values[name]} isChosen={name === chosen} onPress={() => choose(name)} />
        ))}
      </View>
      {isMenuOpen && (
        <ActionSheet
          title={I18n.t('robot_tips1')}
          actions={[
            { label: I18n.t('copy'), picture: 'CONTROL_ICON_FZ', onPress: screen.copy },
            { label: I18n.t('paste'), picture: 'CONTROL_ICON_ZT', onPress: screen.paste },
          ]}
          onClose={() => setMenuOpen(false)}
        />
      )}
    </Page>
  );
}

type TileProps = { name: HeadValue; value?: number; isChosen: boolean; onPress: () => void };

/**
 * Tiles act as a radio group, so the chosen state is also told to screen readers. A value that is
 * still unknown goes to format as undefined, in the spoken label as well as in the visible text.
 */
function Tile({ name, value, isChosen, onPress }: TileProps) {
  const { label, format, pictures } = headValues[name];
  const { card, accent } = palette();
  // The ring of the chosen tile is an inset shadow and not a border: it takes no room, so nothing
  // shifts when the choice changes. The first of the two pictures is the one for the chosen state.
  return (
    <Touch
      label={`${I18n.t(label)}, ${format(value)}`}
      role="radio"
      checked={isChosen}
      onPress={onPress}
      style={[styles.tile, { backgroundColor: card }, isChosen && { boxShadow: `inset 0 0 0 2px ${accent}` }]}
    >
      <Picture name={pictures[isChosen ? 0 : 1]} size={28} />
      <Label kind="note" colour="muted" style={styles.name}>
        {`${I18n.t(label)} `}
      </Label>
      <Label kind="title">{format(value)}</Label>
    </Touch>
  );
}

/**
 * Side by side, growth of 1000 against 1 gives nearly all spare width to the switch. On a line of
 * its own the button grows to fill that line.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  // Where the two don't fit side by side, the button takes a line of its own.
  power: { flexGrow: 1000, flexBasis: 204 },
  reset: { flexGrow: 1, margin: space.m },
  tiles: { flexDirection: 'row', gap: space.s },
  tile: { flex: 1, alignItems: 'center', gap: space.xs, paddingVertical: space.m, borderRadius: radius.card },
  name: { textAlign: 'center' },
});
