/*
 * Lays out the school's first page from its state: the wall switch, the lamps by place, the handle
 * for the scenes, and above them whatever panel or dialog is open. A home that is no classroom
 * gets an invitation to add one instead of the lamps. Nothing is kept here: presses call the page,
 * or its `adding` object for empty places, and what they change comes back as new state.
 */
import { StyleSheet, View } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { useSwipe } from '../../../components/controls/useSwipe';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Grid } from '../../../components/lists/Grid';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space, touchSize } from '../../../components/look/style';
import { Empty } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { EducateUtil } from '../../../devices/EducateUtil';
import { HomeDialogs } from '../../../screens/hearing/HomeDialogs';
import { OfflineNotice } from '../../../screens/hearing/OfflineNotice';
import { FIRST_ROOM_PLACE, placeOf } from '../places';
import { EducateScene } from '../scenes/EducateScene';
import { WallSwitchDialog } from '../scenes/WallSwitchDialog';
import { ClassroomAddingDialogs } from './ClassroomAddingDialogs';
import type { MainEducatePage } from './MainEducatePage';
import { EmptyTile, LampTile, SwitchTile } from './tiles';

/**
 * Twelve lamps make four rows of three: one for the blackboard above the line, and three for the
 * room below it.
 */
const COLUMNS = 3;
const LOGO = 64;

type Props = ViewOf<MainEducatePage>;

export function MainEducatePageView({ screen, state }: Props) {
  // hasClassroom decides on the handle as well as the tiles, so an ordinary home shows neither. An
  // empty homeName gives way to the general title.
  const { homeName, isJoined, isOffline, hasClassroom } = state;
  return (
    <Page
      title={homeName || I18n.t('page1_txt1')}
      isPale={!isJoined}
      onTitle={screen.openHomes}
      left={I18n.t('page5_txt1')}
      leftPicture="HOME_ICON_MORE"
      onLeft={screen.openMine}
      right={I18n.t('page1_txt6')}
      rightPicture="ADD_ICON"
      onRight={screen.openNetworks}
      footer={hasClassroom && <Handle onOpen={() => screen.openPanel({ kind: 'scenes' })} />}
    >
      {/* A search leaves the network on purpose. */}
      {isOffline && !screen.adding.isBusy && <OfflineNotice onRetry={screen.retry} />}
      {hasClassroom ? (
        <Classroom screen={screen} state={state} />
      ) : (
        <Empty
          picture="SCHOOL_LOGO_ICON"
          text={I18n.t('educate_tips2')}
          action={I18n.t('add_home_title')}
          onAction={screen.openNetworks}
        />
      )}
      <OpenPanel screen={screen} state={state} />
      <ClassroomAddingDialogs adding={screen.adding} />
      <HomeDialogs screen={screen} state={state} />
    </Page>
  );
}

/** As it is seen from above: the blackboard's lamps, and the three rows of the room. */
function Classroom({ screen, state: { lamps, switchBtAddr } }: Props) {
  // The index in lightNames is the place: the same number keys `lamps` and goes to addLamp. With
  // lamps at 0 and 2, tile 1 is an empty one that adds a lamp there. The names also serve as keys,
  // so no two may be alike within a grid.
  const tiles = EducateUtil.lightNames().map((name, place) => {
    const lamp = lamps.get(place);
    return lamp ? (
      <LampTile
        key={name}
        name={name}
        lamp={lamp}
        onPress={() => screen.switchLamp(lamp)}
        onLongPress={() => screen.holdLamp(lamp)}
      />
    ) : (
      <EmptyTile key={name} name={name} onPress={() => screen.adding.addLamp(place)} />
    );
  });
  // An empty switchBtAddr means that there is no wall switch, and the tile then adds one.
  // Otherwise a press opens its panel and a long press programs it again, which reprogramSwitch
  // refuses in the sample or outside the mesh.
  const name = I18n.t('educate_wall_switch');
  return (
    <>
      <View style={styles.head}>
        <View style={styles.wallSwitch}>
          {switchBtAddr ? (
            <SwitchTile
              name={name}
              onPress={() => screen.openPanel({ kind: 'wallSwitch' })}
              onLongPress={screen.reprogramSwitch}
            />
          ) : (
            <EmptyTile name={name} onPress={screen.adding.addWallSwitch} />
          )}
        </View>
        <View style={styles.logo}>
          <Picture name="SCHOOL_LOGO_ICON" size={LOGO} wide />
        </View>
      </View>
      <Grid columns={COLUMNS}>{tiles.slice(0, FIRST_ROOM_PLACE)}</Grid>
      <View style={[styles.line, { borderColor: palette().line }]} />
      <Grid columns={COLUMNS}>{tiles.slice(FIRST_ROOM_PLACE)}</Grid>
    </>
  );
}

/** Sticks out of the left edge, where the scenes lie: it is pressed or pulled. */
function Handle({ onOpen }: { onOpen: () => void }) {
  // Swipes in other directions are ignored. The handlers lie on the View around the button, so the
  // same area can be pulled and pressed.
  const swipe = useSwipe(direction => direction === 'right' && onOpen());
  const { accent, onAccent } = palette();
  return (
    <View {...swipe}>
      <Touch label={I18n.t('scene_txt')} onPress={onOpen} style={[styles.handle, { backgroundColor: accent }]}>
        <Picture name="SCENE_ICON" size={20} colour={onAccent} />
        <Label kind="strong" colour="onAccent">
          {I18n.t('scene_txt')}
        </Label>
        <Picture name="ICON_ZK_RIGHT" colour={onAccent} />
      </Touch>
    </View>
  );
}

function OpenPanel({ screen, state: { panel } }: Props) {
  // An arrow function field, so it can be taken off the screen. deleteLamp and join are ordinary
  // methods that need `this`, and have to be called through `screen`.
  const { closePanel } = screen;
  switch (panel?.kind) {
    case 'scenes':
      // Starting a scene leaves `panel` as it is, so that several can be tried in a row; editScene
      // closes it itself before it navigates.
      return <EducateScene onStart={screen.startScene} onEdit={screen.editScene} onClose={closePanel} />;
    case 'wallSwitch':
      return <WallSwitchDialog onStart={screen.startScene} onClose={closePanel} />;
    case 'delete':
      // The panel carries the lamp that was held, and its name is found back from its place.
      // deleteLamp closes the panel first, so the dialog is gone while the removal still runs.
      return (
        <DeleteDialog
          what={EducateUtil.lightNames()[placeOf(panel.lamp)]}
          onConfirm={() => screen.deleteLamp(panel.lamp)}
          onClose={closePanel}
        />
      );
    case 'offer':
      // Declining only closes the panel: no home is stored, and the refusal isn't remembered, so a
      // later scan may offer the same classroom again.
      return (
        <ConfirmDialog
          title={I18n.t('educate_scan_mesh_tips1')}
          text={`${panel.classroom.name}\n${I18n.t('educate_scan_mesh_tips2')}`}
          confirm={I18n.t('modal_txt14')}
          cancel={I18n.t('modal_txt15')}
          onConfirm={() => screen.join(panel.classroom)}
          onClose={closePanel}
        />
      );
    default:
      return null;
  }
}

/**
 * The logo's width works out only while its flexBasis equals the gap. In a row 324 wide with a gap
 * of 12, 300 remain to be shared: the wall switch gets 100, like a tile in three columns, and the
 * logo 12 + 200 = 212. The handle's negative margin pulls it over the left edge, and its larger
 * left padding keeps the icon clear of that edge.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.m },
  wallSwitch: { flex: 1 },
  // As wide as two tiles and their gap.
  logo: { flexGrow: 2, flexBasis: space.m, alignItems: 'center', justifyContent: 'center' },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
  handle: {
    alignSelf: 'flex-start',
    minHeight: touchSize,
    marginLeft: -space.l,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingLeft: space.xl,
    paddingRight: space.m,
    borderTopRightRadius: radius.round,
    borderBottomRightRadius: radius.round,
  },
});
