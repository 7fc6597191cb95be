import { ScrollView, StyleSheet } from 'react-native';
import { Touch } from '../../../components/controls/Touch';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { Grid } from '../../../components/lists/Grid';
import { Refresh } from '../../../components/lists/Refresh';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { NoNetwork } from '../../common/NoNetwork';
import { SceneTile } from '../../common/scenes/SceneTile';
import { HomeDialogs } from '../../hearing/HomeDialogs';
import { OfflineNotice } from '../../hearing/OfflineNotice';
import type { Page1 } from './Page1';
import { Add, Quick } from './tiles';

/** Names a grid; pressed, it opens the page where that is arranged. */
function Heading({ text, onPress }: { text: string; onPress?: () => void }) {
  const label = (
    <Label kind="title" role="heading" aria-level={2}>
      {text}
    </Label>
  );
  if (!onPress) return label;
  return (
    <Touch label={text} onPress={onPress} hitSlop={space.m} style={styles.heading}>
      {label}
      <Picture name="ARROW_ICON_RIGHT" />
    </Touch>
  );
}

export function Page1View({ screen, state }: ViewOf<Page1>) {
  const { homeName, isJoined, isOffline, scenes, quicks, heldQuick, isRefreshing } = state;
  return (
    <Page
      title={homeName || I18n.t('page1_txt1')}
      isPale={!isJoined}
      onTitle={screen.openHomes}
      onBack={false}
      scrolls={false}
    >
      {homeName ? (
        <ScrollView
          contentContainerStyle={styles.content}
          refreshControl={<Refresh refreshing={isRefreshing} onRefresh={screen.refresh} />}
        >
          {isOffline && <OfflineNotice onRetry={screen.retry} />}
          <Heading text={I18n.t('page1_txt2')} onPress={screen.openScenes} />
          <Grid columns={3}>
            {scenes.map(scene => (
              <SceneTile key={scene.sceneId} scene={scene} onPress={screen.recall} />
            ))}
            <Add label={I18n.t('page1_txt4')} picture="HOME_ADD_SCENE" onPress={screen.addScene} />
          </Grid>
          <Heading text={I18n.t('page1_txt3')} />
          <Grid columns={2}>
            {quicks.map(quick => (
              <Quick
                key={unitKey(quick)}
                quick={quick}
                isOffline={!isJoined}
                onPress={screen.switchQuick}
                onLongPress={screen.holdQuick}
                colours={palette()}
                language={I18n.locale}
              />
            ))}
            <Add label={I18n.t('page1_txt5')} picture="HOME_ICON_ADD" onPress={screen.addQuick} />
          </Grid>
        </ScrollView>
      ) : (
        <NoNetwork onPress={screen.openNetworks} />
      )}
      {heldQuick && (
        <DeleteDialog what={heldQuick.name} onConfirm={() => screen.deleteQuick()} onClose={screen.keepQuick} />
      )}
      <HomeDialogs screen={screen} state={state} />
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.l, padding: space.l },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
