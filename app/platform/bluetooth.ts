import { PermissionsAndroid, Platform } from 'react-native';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** Asks for the devices nearby, as Android has it since version 12. iPhones ask by themselves. */
export async function requestBluetooth(): Promise<boolean> {
  if (Platform.OS !== 'android' || Platform.Version < 31) return true;
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.BLUETOOTH_SCAN,
    PERMISSIONS.BLUETOOTH_CONNECT,
    PERMISSIONS.BLUETOOTH_ADVERTISE,
  ]);
  return Object.values(answers).every(answer => answer === RESULTS.GRANTED);
}
