import { appEvents } from '../../../core/events';
import { MeshStatus } from '../../../core/meshStatus';
import { SyncStorage } from '../../../core/SyncStorage';
import { listenAll } from '../../../core/screen/listenAll';
import { currentPosition, isLocationAllowed } from '../../../platform/location';
import { meshEvents } from '../../../platform/mesh';
import { onForeground } from '../../../platform/system/life';
import { type HomePage, isInNetwork, isReal } from '../HomePage';

const PAUSE_MS = 60_000;

/** In degrees, as texts; nothing until the phone has been found once. */
export function storedPosition() {
  const longitude = SyncStorage.getText('longitude');
  const latitude = SyncStorage.getText('latitude');
  return longitude && latitude ? { longitude, latitude } : undefined;
}

/**
 * Finds out where the home is, for rhythms that follow the sun: with every join, whenever lamps switch on by themselves,
 * and again while no fix comes.
 */
export function keepPosition(home: HomePage) {
  let isAsking = false;
  let isOpen = true;
  let isHintDue = true;
  let isRefused = false;
  let cancelNext = () => {};

  async function find() {
    if (isAsking || !isReal()) return;
    isAsking = true;
    cancelNext();
    const position = await currentPosition();
    isAsking = false;
    isRefused = position === 'refused';
    if (!isOpen) return;
    if (typeof position !== 'string') {
      SyncStorage.putValue('longitude', String(position.longitude));
      SyncStorage.putValue('latitude', String(position.latitude));
      if (home.state.dialog === 'location') home.setState({ dialog: undefined });
      appEvents.emit('position_found', position);
      return;
    }
    if (position === 'failed') cancelNext = home.after(PAUSE_MS, find);
    if (!isHintDue || home.state.dialog) return;
    isHintDue = false;
    home.setState({ dialog: 'location' });
  }

  // The user may come back from the settings, to which the hint leads.
  const foreground = onForeground(async isInFront => {
    if (isInFront && isRefused && (await isLocationAllowed())) find();
  });
  home.untilEnd(() => {
    isOpen = false;
    foreground.remove();
  });
  listenAll(home, meshEvents, {
    onMeshStatus: status => status === MeshStatus.JOINED && find(),
    onAutoOn: find,
    onAutoOnCheckDynamic: find,
  });
  if (isInNetwork()) find();
}
