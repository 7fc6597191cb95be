import { Linking } from 'react-native';

/** Opens a page in the phone's browser, or what else belongs to the address; rejects when nothing can open it. */
export const openLink = (address: string): Promise<void> => Linking.openURL(address);

/** The phone's settings of this app, where a refused permission can be given. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();
