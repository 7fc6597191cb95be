import { StyleSheet, View } from 'react-native';
import { Touch } from '../../components/controls/Touch';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { Grid } from '../../components/lists/Grid';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { radius, space } from '../../components/look/style';
import { NoData } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { GatewaySearchDialog } from './GatewaySearchDialog';
import type { OtherPlatform } from './OtherPlatform';

export function OtherPlatformView({ screen, state: { tiles, asksForLogin } }: ViewOf<OtherPlatform>) {
  const { canAdd } = screen;
  return (
    <Page title={I18n.t('connect_other_platform')}>
      {tiles.length === 0 && !canAdd ? (
        <NoData picture="DSF_ICON_HOMEKIT_OFFLINE" />
      ) : (
        <View style={styles.panel}>
          <Label kind="note" colour="muted" role="heading" aria-level={2} style={styles.heading}>
            {I18n.t('home_gateway')}
          </Label>
          <Grid columns={2}>
            {tiles.map(tile => (
              <Tile
                key={tile.btAddr}
                picture={tile.isLine ? 'DSF_ICON_HOMEKIT_ONLINE' : 'DSF_ICON_HOMEKIT_OFFLINE'}
                name={I18n.t(tile.kind.title)}
                note={I18n.t(tile.isLine ? 'online' : 'offline')}
                onPress={() => screen.open(tile)}
              />
            ))}
            {canAdd && <Tile picture="DSF_ICON_ADD" name={I18n.t('add_gateway')} onPress={screen.add} />}
          </Grid>
        </View>
      )}
      <GatewaySearchDialog search={screen.search} />
      {asksForLogin && (
        <ConfirmDialog
          text={I18n.t('no_login_tips1')}
          cancel={I18n.t('no_login_tips2')}
          confirm={I18n.t('no_login_tips3')}
          onCancel={screen.startSearch}
          onConfirm={screen.logIn}
          onClose={screen.closeHint}
        />
      )}
    </Page>
  );
}

type TileProps = { picture: PictureName; name: string; note?: string; onPress: () => void };

const Tile = ({ picture, name, note, onPress }: TileProps) => (
  <Touch
    label={note ? `${name}, ${note}` : name}
    onPress={onPress}
    style={[styles.tile, { backgroundColor: palette().card }]}
  >
    <Picture name={picture} size={56} />
    <Label style={styles.name}>{note ? `${name} ` : name}</Label>
    {!!note && (
      <Label kind="note" colour="muted">
        {note}
      </Label>
    )}
  </Touch>
);

const styles = StyleSheet.create({
  panel: { gap: space.s },
  heading: { paddingHorizontal: space.l },
  tile: {
    flex: 1,
    minHeight: 152,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    padding: space.m,
    borderRadius: radius.card,
  },
  name: { paddingTop: space.xs, textAlign: 'center' },
});
