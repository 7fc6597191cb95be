/*
 * Shows either a simple page of sliders or a professional one with three tabs, by `isProfessional`
 * in the shared state; the power and modes cards frame both. The pickers and panels keep no light
 * of their own: they read the state and report to the screen, with `MOVING` while dragged and
 * `FINAL` on release.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BlackBodyPicker } from '../../../components/colour/CIE1931/BlackBodyPicker';
import { CIE1931Picker } from '../../../components/colour/CIE1931/CIE1931Picker';
import type { Hsl } from '../../../components/colour/CIE1931/CIE1931Util';
import { Card } from '../../../components/lists/Card';
import { space } from '../../../components/look/style';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { Tabs } from '../../../components/tabs/Tabs';
import { I18n } from '../../../core/I18n';
import { fineDuv } from '../../../core/products/whiteLight';
import type { ColorControl } from '../ColorControl';
import { FINAL, MOVING } from '../lamp';
import { ModesCard, SceneMemberCard } from './modes';
import {
  DuvPanel,
  HuePanel,
  isColourIdle,
  isWhiteIdle,
  LevelCard,
  PointsCard,
  PowerCard,
  RED,
  WheelPanel,
  WhitePanel,
} from './panels';

type Props = ViewOf<ColorControl>;

/** Lamps that reach any colour of the plane. */
export const VestrelLayout = (view: Props) => (
  <>
    <PowerCard {...view} />
    {view.screen.params.router === 'SceneDetails' && <SceneMemberCard {...view} />}
    {view.state.isProfessional ? <Professional {...view} /> : <Simple {...view} />}
    <ModesCard {...view} />
  </>
);

/**
 * The white slider is mirrored here and on the White tab, but not in `StandardLayout`.
 */
const Simple = (view: Props) => (
  <>
    <LevelCard {...view} />
    <Card title={I18n.t('color_adjust')} picture="CONTROL_RGB_ICON">
      <WheelPanel {...view} />
      <HuePanel {...view} />
    </Card>
    <Card title={I18n.t('temperature_adjust')} picture="CONTROL_OTC_ICON">
      <WhitePanel {...view} mirrored />
    </Card>
  </>
);

/**
 * The order must match the labels in `ProfessionalTabs`, since one index serves both. The three
 * are function declarations, which are hoisted; as `const` arrows further down they would throw
 * here on load.
 */
const tabs = [White, Colour, Plane];

/**
 * Holds the open tab, which starts again at the first one whenever the professional mode is left
 * and entered, as `Simple` takes this component's place in between.
 */
function Professional(view: Props) {
  const [tab, setTab] = useState(0);
  return <ProfessionalTabs {...view} tab={tab} onTab={setTab} />;
}

/** White light, colours and the plane, each with its picker. */
export function ProfessionalTabs({ tab, onTab, ...view }: Props & { tab: number; onTab: (tab: number) => void }) {
  // The capital matters: JSX takes a lowercase name for a built-in element.
  const Tab = tabs[tab];
  return (
    <>
      <Tabs labels={[I18n.t('cct'), I18n.t('hsl'), I18n.t('color_coordinates')]} index={tab} onChange={onTab} />
      <Tab {...view} />
    </>
  );
}

/**
 * Picker and slider show the same temperature. The picker needs a number, so an unknown
 * temperature goes in as 0. `fineDuv` is used for every lamp here, where `StandardLayout` asks
 * `duvScale` by `pid` and `cid`.
 */
function White(view: Props) {
  const { screen, state } = view;
  return (
    <>
      <Card title={I18n.t('temperature_adjust')} picture="CONTROL_OTC_ICON">
        <View style={styles.plot}>
          <BlackBodyPicker
            label={I18n.t('temperature_adjust')}
            value={screen.temperature ?? 0}
            isIdle={isWhiteIdle(state)}
            onMove={cct => screen.setTemperature(cct, MOVING)}
            onRelease={cct => screen.setTemperature(cct, FINAL)}
          />
        </View>
        <WhitePanel {...view} mirrored />
        <DuvPanel {...view} duv={fineDuv} />
      </Card>
      <LevelCard {...view} />
      <PointsCard {...view} />
    </>
  );
}

function Colour(view: Props) {
  return (
    <>
      <Card title={I18n.t('color_adjust')} picture="CONTROL_RGB_ICON">
        <WheelPanel {...view} />
      </Card>
      <LevelCard {...view} />
    </>
  );
}

/** A lightness of 0 or 100 % is that of a lamp whose level was set apart: the hue hasn't turned black or white. */
const onPlane = ({ h, s, l } = RED): Hsl => ({ h, s, l: s > 0 && (l === 0 || l === 65535) ? 32767 : l });

/**
 * Only the shown value passes through `onPlane`; a picked colour goes to the screen unchanged. A
 * saturation of 40000 with a lightness of 65535 is drawn at 32767, while the same lightness with a
 * saturation of 0 stays white.
 */
function Plane({ screen, state }: Props) {
  return (
    <Card title={I18n.t('color_adjust')} picture="CONTROL_RGB_ICON">
      <View style={styles.plot}>
        <CIE1931Picker
          label={I18n.t('color_coordinates')}
          value={onPlane(state.hsl)}
          isIdle={isColourIdle(state)}
          onMove={hsl => screen.setColour(hsl, MOVING)}
          onRelease={hsl => screen.setColour(hsl, FINAL)}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({ plot: { padding: space.m } });
