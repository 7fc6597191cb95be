import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Touch } from '../../components/controls/Touch';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { fade, palette } from '../../components/look/palette';
import { radius, space, touchSize } from '../../components/look/style';
import type { ViewOf } from '../../components/page/ScreenHost';
import { useInsets } from '../../components/page/useInsets';
import { I18n } from '../../core/I18n';
import { type Main, shownTabs } from './Main';
import { tabScreens } from './tabScreens';

export function MainView({ screen, state }: ViewOf<Main>) {
  const insets = useInsets();
  const { tabBar, tabSelected, line } = palette();
  const tabs = shownTabs();
  const selected = (tabs.find(({ number }) => number === state.selectedTab) ?? tabs[0])?.number;

  return (
    <View style={styles.fill}>
      <View style={styles.fill}>
        <SafeAreaInsetsContext value={{ ...insets, bottom: 0 }}>
          {tabs.map(({ number }) => {
            const Tab = tabScreens[number];
            const isSelected = number === selected;
            return (
              (isSelected || state.opened.includes(number)) && (
                <View key={number} style={isSelected ? styles.fill : styles.hidden}>
                  <Tab />
                </View>
              )
            );
          })}
        </SafeAreaInsetsContext>
      </View>
      <View
        role="tablist"
        style={[styles.bar, { backgroundColor: tabBar, borderColor: line, paddingBottom: insets.bottom }]}
      >
        {tabs.map(({ number, label }) => {
          const isSelected = number === selected;
          return (
            <Touch
              key={number}
              label={I18n.t(label)}
              role="tab"
              selected={isSelected}
              onPress={() => screen.select(number)}
              style={styles.tab}
            >
              <View style={[styles.picture, isSelected && { backgroundColor: fade(tabSelected, 0.2) }]}>
                <Picture name={`TAB_${isSelected ? 'PRE' : 'NOR'}${number}`} />
              </View>
              <Label kind="note" colour={isSelected ? 'tabSelected' : 'tabMuted'} numberOfLines={1} style={styles.name}>
                {I18n.t(label)}
              </Label>
            </Touch>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Five Japanese signs fit into a fifth of the narrowest phone.
  name: { fontSize: 12 },
  hidden: { display: 'none' },
  // Where a theme has one colour for all tabs, this tells the chosen one from the others.
  picture: { paddingHorizontal: space.l, paddingVertical: 2, borderRadius: radius.round },
  bar: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  tab: {
    flex: 1,
    minHeight: touchSize + space.s,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
  },
});
