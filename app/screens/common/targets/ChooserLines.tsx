import { memo, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { CheckRow } from '../../../components/lists/CheckRow';
import { CardPlace } from '../../../components/lists/RowList';
import { Label } from '../../../components/look/Label';
import { space, touchSize } from '../../../components/look/style';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { SceneEntry } from '../../../core/home/homeTypes';
import { isOffline } from '../../../core/home/reach';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { discOf, LampDisc } from '../cards/LampDisc';
import type { KindList, Section } from './sections';
import type { TargetChooser } from './TargetChooser';

const DISC = 36;

/** Where a line stands in its card. */
type Place = { index: number; count: number };

export type Line = { key: string } & (
  | { type: 'all'; list: KindList }
  | { type: 'heading'; list: KindList; section: Section }
  | ({ type: 'row'; row: ControlRow } & Place)
  | ({ type: 'scene'; scene: SceneEntry } & Place)
);

/** The tab on show as one flat list. */
export function linesOf(chooser: TargetChooser): Line[] {
  if (chooser.isSceneTab) {
    const { scenes } = chooser.listing.value;
    return scenes.map((scene, index) => ({
      key: `${scene.sceneId}`,
      type: 'scene',
      scene,
      index,
      count: scenes.length,
    }));
  }
  const lines: Line[] = [];
  for (const list of chooser.shownLists) {
    if (list.all) lines.push({ key: list.kind, type: 'all', list });
    for (const section of list.sections) {
      const { id, name, rows } = section;
      if (name !== undefined) lines.push({ key: `${list.kind} ${id}`, type: 'heading', list, section });
      rows.forEach((row, index) => {
        lines.push({ key: `${id} ${unitKey(row)}`, type: 'row', row, index, count: rows.length });
      });
    }
  }
  return lines;
}

type Of = { chooser: TargetChooser };

/** A line follows its own tick, and is not drawn again for any other. */
const useTick = (chooser: TargetChooser, read: () => boolean) => useSyncExternalStore(chooser.changes.watch, read);

export function ChooserLine({ chooser, line }: Of & { line: Line }) {
  switch (line.type) {
    case 'all':
      return <All chooser={chooser} list={line.list} />;
    case 'heading':
      return <Heading chooser={chooser} list={line.list} section={line.section} />;
    case 'row':
      return <Target chooser={chooser} row={line.row} index={line.index} count={line.count} />;
    case 'scene':
      return <Scene chooser={chooser} scene={line.scene} index={line.index} count={line.count} />;
  }
}

function All({ chooser, list }: Of & { list: KindList }) {
  const isChosen = useTick(chooser, () => chooser.isAllChosen(list));
  const isCurtains = list.kind === constant.CURTAIN_TYPE;
  const { inOneList, parts } = chooser.table;
  return (
    <View style={[styles.all, parts && styles.aboveRows]}>
      <CardPlace index={0} count={1}>
        <CheckRow
          label={list.all?.name ?? ''}
          note={isCurtains && inOneList ? I18n.t('bottom3') : undefined}
          picture={isCurtains ? 'HOME_ICON_CHUANG' : list.kind === constant.LIGHT_TYPE ? 'LAMP_ICON_OFF' : undefined}
          checked={isChosen}
          onPress={() => chooser.toggleAll(list)}
        />
      </CardPlace>
    </View>
  );
}

function Heading({ chooser, list, section }: Of & { list: KindList; section: Section }) {
  const isChosen = useTick(chooser, () => section.hasTick && chooser.isSectionChosen(section, list));
  const { name = '', hasTick } = section;
  return hasTick ? (
    <View style={styles.room}>
      <CheckRow label={name} checked={isChosen} onPress={() => chooser.toggleSection(section, list)} />
    </View>
  ) : (
    <Label kind="note" colour="muted" role="heading" aria-level={2} style={styles.caption}>
      {name}
    </Label>
  );
}

const Target = memo(({ chooser, row, ...place }: Of & Place & { row: ControlRow }) => {
  const isChosen = useTick(chooser, () => chooser.isRowChosen(row));
  return (
    <CardPlace {...place}>
      <View style={styles.target}>
        <TargetPicture chooser={chooser} row={row} />
        <View style={styles.text}>
          <CheckRow
            label={row.name}
            note={isOffline(row) ? I18n.t('offline') : undefined}
            single={row.isGroup && chooser.table.oneGroup}
            checked={isChosen}
            onPress={() => chooser.toggleRow(row)}
          />
        </View>
      </View>
    </CardPlace>
  );
});
Target.displayName = 'Target';

/** It switches the lamp, so that the user sees which one it is. */
function TargetPicture({ chooser, row }: Of & { row: ControlRow }) {
  const disc = <LampDisc {...discOf(row)} size={DISC} />;
  if (!chooser.canIdentify(row)) return <View style={styles.picture}>{disc}</View>;
  return (
    <Touch
      label={`${row.name}, ${I18n.t('on_off')}`}
      role="switch"
      checked={row.onOff}
      onPress={() => chooser.identify(row)}
      style={styles.picture}
    >
      {disc}
    </Touch>
  );
}

function Scene({ chooser, scene, ...place }: Of & Place & { scene: SceneEntry }) {
  const isChosen = useTick(chooser, () => chooser.scene?.sceneId === scene.sceneId);
  return (
    <View style={place.index === 0 && styles.all}>
      <CardPlace {...place}>
        <CheckRow label={scene.name} single checked={isChosen} onPress={() => chooser.toggleScene(scene)} />
      </CardPlace>
    </View>
  );
}

const styles = StyleSheet.create({
  all: { paddingTop: space.s },
  aboveRows: { paddingBottom: space.l },
  room: { paddingTop: space.s },
  caption: { paddingTop: space.xl, paddingBottom: space.s, paddingHorizontal: space.l },
  target: { flexDirection: 'row', alignItems: 'center', paddingLeft: space.s },
  picture: { width: touchSize, height: touchSize, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, marginLeft: -space.s },
});
