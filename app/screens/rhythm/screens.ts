import { hostScreen } from '../../components/page/ScreenHost';
import { Rhythm } from './Rhythm';
import { RhythmNew } from './RhythmNew';
import { RhythmNewView } from './RhythmNewView';
import { RhythmSyncDevices } from './RhythmSyncDevices';
import { RhythmSyncDevicesView } from './RhythmSyncDevicesView';
import { RhythmView } from './RhythmView';

export const screens = {
  Rhythm: hostScreen(Rhythm, RhythmView),
  RhythmNew: hostScreen(RhythmNew, RhythmNewView),
  RhythmSyncDevices: hostScreen(RhythmSyncDevices, RhythmSyncDevicesView),
};
