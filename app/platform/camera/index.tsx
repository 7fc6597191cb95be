import { CameraView, Camera as ExpoCamera } from 'expo-camera';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ColourAt, coloursOf } from './colours';
import { readPng } from './png';

export type CameraHandle = {
  /** Takes a picture, and gives the colours that it has at the points of the preview. */
  takeColours(): Promise<ColourAt>;
};

export type CameraProps = {
  ref?: Ref<CameraHandle>;
  /** Told the text of a QR code, again and again while the camera sees it. */
  onQrCode?: (text: string) => void;
};

/** Asks the user, unless the answer is known; true when the camera may be shown. */
export const requestCamera = async () => (await ExpoCamera.requestCameraPermissionsAsync()).granted;

/** The same without asking. */
export const isCameraAllowed = async () => (await ExpoCamera.getCameraPermissionsAsync()).granted;

// Enough to tell colours apart, and quick to read.
const PICTURE_WIDTH = 240;

/** What the back camera sees, over the whole of the view around it. */
export function Camera({ ref, onQrCode }: CameraProps) {
  const camera = useRef<CameraView>(null);
  const preview = useRef({ width: 1, height: 1 });

  useImperativeHandle(ref, () => ({
    async takeColours() {
      const photo = await camera.current?.takePictureAsync({ shutterSound: false });
      if (!photo) throw new Error('The camera gave no picture');
      const small = await ImageManipulator.manipulate(photo.uri).resize({ width: PICTURE_WIDTH }).renderAsync();
      const { base64 = '' } = await small.saveAsync({ format: SaveFormat.PNG, base64: true });
      return coloursOf(readPng(Uint8Array.from(atob(base64), char => char.charCodeAt(0))), preview.current);
    },
  }));

  return (
    <View
      style={StyleSheet.absoluteFill}
      onLayout={({ nativeEvent }) => {
        preview.current = nativeEvent.layout;
      }}
    >
      <CameraView
        ref={camera}
        style={StyleSheet.absoluteFill}
        facing="back"
        barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
        onBarcodeScanned={onQrCode && (({ data }) => onQrCode(data))}
      />
    </View>
  );
}
