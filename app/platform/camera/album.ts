import { Camera } from 'expo-camera';
import { launchImageLibraryAsync } from 'expo-image-picker';

/**
 * Has the user choose a picture from the phone's album. Gives the text of the QR code in it, "" when it holds none;
 * nothing when no picture was chosen.
 */
export async function qrCodeFromAlbum(): Promise<string | undefined> {
  const { assets } = await launchImageLibraryAsync();
  if (!assets) return undefined;
  const [code] = await Camera.scanFromURLAsync(assets[0].uri, ['qr']);
  return code?.data ?? '';
}
