/*
 * Stacks the cards for one unit or a group, chosen by its `pid` and `cid`, by what the state says
 * it can do and by the route that opened the screen. Every card is given the whole view, so they
 * all work on one screen and its state. Themes with named modes take another path: the modes stand
 * in for the wheel, the white slider and the camera.
 */
import { Card } from '../../../components/lists/Card';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { duvScale } from '../../../core/products/whiteLight';
import type { TextKey } from '../../../i18n/en';
import type { ColorControl } from '../ColorControl';
import { hasNamedModes } from '../sceneModes';
import { CameraCard, ModesCard, SceneMemberCard } from './modes';
import { DuvPanel, DuvPresetsCard, HuePanel, LevelCard, PowerCard, WheelPanel, WhitePanel } from './panels';
import { SunCard } from './SunCard';

/** Whether the colour temperature of such a lamp can be set. */
export const hasWhiteLight = ({ isCtl, pid, cid }: ColorControl['state']) =>
  isCtl || is.isTemp(pid, cid) || is.isTemK(pid, cid);

/** Lamps by what they can do: dimmed, white, coloured, and the few with ways of their own. */
export function StandardLayout(view: ViewOf<ColorControl>) {
  const { pid, cid, isHsl, isCtl } = view.state;
  const { router, isGroup } = view.screen.params;
  // Undefined for lamps whose duv can't be set, which drops both the duv panel and its presets.
  const duv = duvScale(pid, cid);
  // A group with a `pid` of 0 gets the white slider whatever `hasWhiteLight` says; a single unit
  // with that `pid` doesn't.
  const hasWhite = hasWhiteLight(view.state) || (isGroup && pid === 0);
  const isByName = hasNamedModes();
  const title = (key: TextKey) => (isByName ? undefined : I18n.t(key));
  return (
    <>
      {router !== 'EditW7Sensor' && <PowerCard {...view} />}
      {router === 'SceneDetails' && <SceneMemberCard {...view} />}
      <LevelCard {...view} />
      {is.isSunRiseSetLight(pid, cid) && <SunCard {...view} />}
      {isHsl && !isByName && (
        <Card title={I18n.t('color_adjust')} picture="CONTROL_RGB_ICON">
          <WheelPanel {...view} />
          <HuePanel {...view} />
        </Card>
      )}
      {(isByName ? duv : hasWhite) && (
        <Card title={title('temperature_adjust')} picture="CONTROL_OTC_ICON">
          {!isByName && <WhitePanel {...view} />}
          {duv && <DuvPanel {...view} duv={duv} />}
        </Card>
      )}
      {duv?.presets && <DuvPresetsCard {...view} title={title('color_point')} presets={duv.presets} />}
      <ModesCard {...view} />
      {!isByName && (isCtl || isHsl) && <CameraCard {...view} />}
    </>
  );
}
