/*
 * Opens the browser's file chooser through an input that isn't put into the page, then looks for a
 * QR code in the picked image at its full size. Cancelling gives undefined.
 */
import { qrCodeIn } from './picture.web';

function choosePicture(): Promise<File | undefined> {
  return new Promise(resolve => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/*';
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = () => resolve(undefined);
    input.click();
  });
}

export async function qrCodeFromAlbum(): Promise<string | undefined> {
  const file = await choosePicture();
  if (!file) return undefined;
  const picture = await createImageBitmap(file);
  return qrCodeIn(picture, picture.width, picture.height) ?? '';
}
