import { decodeQR } from 'qr/decode.js';

export function pixelsOf(picture: CanvasImageSource, width: number, height: number): ImageData {
  const context = new OffscreenCanvas(width, height).getContext('2d');
  if (!context) throw new Error('The browser draws no pictures');
  context.drawImage(picture, 0, 0);
  return context.getImageData(0, 0, width, height);
}

/** The text of the QR code that a picture shows. */
export function qrCodeIn(picture: CanvasImageSource, width: number, height: number): string | undefined {
  try {
    return decodeQR(pixelsOf(picture, width, height));
  } catch {
    // It says so for every picture without a code.
    return undefined;
  }
}
