import { RefreshControl, type RefreshControlProps } from 'react-native';
import { palette } from '../look/palette';

/** Has a list read again by pulling it down: the `refreshControl` of whatever scrolls. */
export function Refresh(props: RefreshControlProps) {
  const { muted, accent, popup } = palette();
  // The first colour is for iPhones, the others for Android.
  return <RefreshControl tintColor={muted} colors={[accent]} progressBackgroundColor={popup} {...props} />;
}
