import { TextField } from '../../../../components/controls/TextField';
import type { ViewOf } from '../../../../components/page/ScreenHost';
import { I18n } from '../../../../core/I18n';
import { LivePage } from '../../../common/live/LivePage';
import { ChooserPage } from '../../../common/targets/ChooserPage';
import type { BeaconScene } from './BeaconScene';
import type { BeaconSceneDetails } from './BeaconSceneDetails';
import type { BeaconSceneDevices } from './BeaconSceneDevices';

export const BeaconSceneView = ({ screen, state }: ViewOf<BeaconScene>) => (
  <LivePage
    title={I18n.t('scene_mode')}
    list={screen.list}
    onDone={screen.finish}
    onChoose={screen.choose}
    header={
      <TextField
        label={I18n.t('scene_name')}
        titled
        placeholder={I18n.t('scene_txt4')}
        clearable
        value={state.sceneName}
        fault={state.lacksName ? I18n.t('scene_txt4') : undefined}
        onChange={screen.type}
      />
    }
  />
);

export const BeaconSceneDevicesView = ({ screen }: ViewOf<BeaconSceneDevices>) => (
  <ChooserPage title={screen.params.sceneName} chooser={screen.chooser} onConfirm={screen.confirm} />
);

export const BeaconSceneDetailsView = ({ screen }: ViewOf<BeaconSceneDetails>) => (
  <LivePage title={screen.params.sceneName} list={screen.list} onDone={screen.finish} onChoose={screen.choose} />
);
