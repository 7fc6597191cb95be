/*
 * Lays out the desk lamp's colour control from the screen's units and its state. Power comes
 * first, then the unit choice when the page was opened as Page2, then level, colour or white light
 * for the checked unit. Choosing a unit changes the key around those cards, so they are mounted
 * afresh. The colour card also waits until a level is known.
 */
import { Fragment } from 'react';
import { Card } from '../../../components/lists/Card';
import { ChoiceGrid } from '../../../components/lists/ChoiceGrid';
import { Row } from '../../../components/lists/Row';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { duvScale } from '../../../core/products/whiteLight';
import {
  DuvPanel,
  DuvPresetsCard,
  HuePanel,
  LevelCard,
  PowerCard,
  WheelPanel,
  WhitePanel,
} from '../../colour/layouts/panels';
import type { VovirodColorControl } from './VovirodColorControl';

export function VovirodColorControlView(view: ViewOf<VovirodColorControl>) {
  const { screen, state } = view;
  const { units, params } = screen;
  // May be missing for a product, which drops both the panel and the presets; a scale may also
  // come without presets, so these are checked apart.
  const duv = duvScale(state.pid, state.cid);
  return (
    <Page title={params.name}>
      <PowerCard {...view} />
      {params.router === 'Page2' && (
        <Card>
          <ChoiceGrid choices={units} columns={units.length} onPress={screen.chooseUnit} />
          {!screen.isStrip && <Row label={I18n.t('sensing')} picture="DEVICE_CGQ_ICON" onPress={screen.openSensing} />}
        </Card>
      )}
      {/* A slider holds on to what it was set to: each unit has its own. */}
      <Fragment key={units.find(unit => unit.isChecked)?.key}>
        <LevelCard {...view} />
        {state.isHsl && state.level !== undefined && (
          <Card title={I18n.t('color_adjust')}>
            <WheelPanel {...view} />
            <HuePanel {...view} staysPale />
          </Card>
        )}
        {state.isCtl && (
          <Card title={I18n.t('temperature_adjust')}>
            <WhitePanel {...view} />
            {duv && <DuvPanel {...view} duv={duv} />}
          </Card>
        )}
      </Fragment>
      {state.isCtl && duv?.presets && <DuvPresetsCard {...view} title={I18n.t('color_point')} presets={duv.presets} />}
    </Page>
  );
}
