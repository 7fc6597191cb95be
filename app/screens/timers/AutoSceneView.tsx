/*
 * Draws the timers of `AutoScene` as cards and shows how far the reading has come. The header
 * reports a gateway out of reach; the footer holds a spinner while reading and, after that, a note
 * if the mesh stays silent. Cards hand their listed timer back to the screen, whose `switchTimer`
 * and `openTimer` do the work. One describer, made here, puts the actions of all cards into words.
 */
import { memo, useMemo } from 'react';
import { ActivityIndicator, FlatList, StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { Knob } from '../../components/controls/Switch';
import { Touch } from '../../components/controls/Touch';
import { Card } from '../../components/lists/Card';
import { Row, rowStyle } from '../../components/lists/Row';
import { Label } from '../../components/look/Label';
import { Picture } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { space } from '../../components/look/style';
import { NoData } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { ActionList, spoken } from './ActionList';
import type { AutoScene, ListedTimer } from './AutoScene';
import { actionDescriber } from './actionLines';
import { repeatText, timeText } from './weekdays';

/**
 * An id alone could occur both at the gateway and in the mesh. The address in front keeps the keys
 * apart; timer 3 of the mesh gets `undefined/3`.
 */
const keyOf = ({ timer, gateway }: ListedTimer) => `${gateway?.btAddr}/${timer.id}`;

export function AutoSceneView({ screen, state }: ViewOf<AutoScene>) {
  // Kept for as long as the view is mounted. A new function on each render would be a changed prop
  // for every card and defeat their `memo`.
  const describe = useMemo(actionDescriber, []);
  const { timers, isReading } = screen;
  // An empty list means that there are no timers only once the reading has ended and no source is
  // missing. Otherwise the header or the footer tells why nothing is listed.
  const isKnown = !isReading && !state.isGatewayOutOfReach && !state.isMeshSilent;
  const hint = (
    <Card>
      <Row picture="DSF_ICON_LAN_OFFLINE" label={I18n.t('network_error_toast1')} />
    </Card>
  );
  const silence = (
    <Card>
      <Row label={I18n.t('timers_unanswered')} />
    </Card>
  );
  const waiting = (
    <ActivityIndicator color={palette().accent} aria-label={I18n.t('loading_tip1')} style={styles.wait} />
  );
  return (
    <Page
      title={I18n.t('auto_scene')}
      scrolls={false}
      footer={<Button label={I18n.t('add_auto_scene')} picture="HOME_ICON_ADD" onPress={screen.add} />}
    >
      <FlatList
        data={timers}
        keyExtractor={keyOf}
        renderItem={({ item }) => <TimerCard {...item} screen={screen} describe={describe} />}
        ListHeaderComponent={state.isGatewayOutOfReach ? hint : null}
        ListFooterComponent={isReading ? waiting : state.isMeshSilent ? silence : null}
        ListEmptyComponent={isKnown ? <NoData picture="CG_TIME_ICON" /> : null}
        contentContainerStyle={styles.list}
      />
    </Page>
  );
}

type CardProps = ListedTimer & { screen: AutoScene; describe: ReturnType<typeof actionDescriber> };

/** The upper part switches the timer, the lower one opens it. */
const TimerCard = memo(({ screen, describe, ...listed }: CardProps) => {
  // `timer` and `gateway` arrive as separate props, so `memo` compares them by identity. `listed`,
  // which gathers them again, is a new object on each render and would never compare equal.
  const { timer } = listed;
  const heading = `${I18n.t('timer')}: ${repeatText(timer.days)} `;
  // `listed` also serves as the place: a scene that the home lacks is looked up among the scenes
  // of its gateway.
  const lines = timer.actions.map(action => describe(action, listed));
  return (
    <Card>
      <Touch
        role="switch"
        label={heading + timeText(timer)}
        checked={timer.isOn}
        onPress={() => screen.switchTimer(listed)}
        style={[rowStyle, styles.head]}
      >
        <View style={styles.time}>
          <Label kind="note" colour="muted">
            {heading}
          </Label>
          <Label kind="figure" colour={timer.isOn ? 'text' : 'muted'}>
            {timeText(timer)}
          </Label>
        </View>
        <Knob isOn={timer.isOn} />
      </Touch>
      {lines.length === 0 ? (
        <Row label={I18n.t('select_device')} onPress={() => screen.openTimer(listed)} />
      ) : (
        <Touch label={spoken(lines)} onPress={() => screen.openTimer(listed)} style={rowStyle}>
          <ActionList lines={lines} />
          <Picture name="ARROW_ICON_RIGHT" size={20} />
        </Touch>
      )}
    </Card>
  );
});
TimerCard.displayName = 'TimerCard';

const styles = StyleSheet.create({
  list: { flexGrow: 1, gap: space.m, padding: space.l },
  wait: { padding: space.xl },
  head: { paddingTop: space.m },
  time: { flex: 1 },
});
