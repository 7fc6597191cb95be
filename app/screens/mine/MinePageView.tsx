/*
 * Draws any MinePage edition: the logo with its caption, the cards of entries and the small print
 * below. What stands there comes from the screen's methods, and a press runs the entry's own
 * open().
 */
import { StyleSheet, View } from 'react-native';
import { Card } from '../../components/lists/Card';
import { Row } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import type { MinePage } from './MinePage';

const LOGO = 88;

export function MinePageView({ screen }: ViewOf<MinePage>) {
  const logo = screen.logo();
  const caption = screen.caption();
  // Entries that aren't offered go first, then the cards left with nothing. The order matters: a
  // card holding a single false becomes empty only by the first filter, and reading
  // entries[0].label from it below would throw.
  const cards = screen
    .cards()
    .map(entries => entries.filter(entry => entry !== false))
    .filter(entries => entries.length > 0);
  // The caption belongs to the logo: an edition without a logo shows no caption either.
  return (
    <Page title={screen.title()}>
      {logo && (
        <View style={styles.logo}>
          <Picture name={logo} size={LOGO} wide />
          {!!caption && <Label colour="muted">{caption}</Label>}
        </View>
      )}
      {cards.map(entries => (
        <Card key={entries[0].label}>
          {entries.map(({ label, picture, open }) => (
            <Row
              key={label}
              label={I18n.t(label)}
              picture={picture && <Picture name={picture} colour={palette().text} />}
              onPress={open}
            />
          ))}
        </Card>
      ))}
      <Label kind="note" colour="muted" style={styles.smallPrint}>
        {screen.smallPrint()}
      </Label>
    </Page>
  );
}

const styles = StyleSheet.create({
  logo: { alignItems: 'center' },
  smallPrint: { textAlign: 'center' },
});
