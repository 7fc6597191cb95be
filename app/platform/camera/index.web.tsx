/*
 * Shows a camera's stream in a video that fills its parent, and reads colours and QR codes from
 * the frame on display. One effect opens the stream and starts the search on mount, and ends both
 * on unmount.
 */
import { useEffect, useImperativeHandle, useRef } from 'react';
import type { CameraProps } from '.';
import { coloursOf } from './colours';
import { pixelsOf, qrCodeIn } from './picture.web';

const openCamera = () => navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });

function close(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}

export async function requestCamera(): Promise<boolean> {
  try {
    // The stream is opened just to have the browser ask, and closed at once so that the camera
    // doesn't stay on.
    close(await openCamera());
    return true;
  } catch {
    return false;
  }
}

export async function isCameraAllowed(): Promise<boolean> {
  const { state } = await navigator.permissions.query({ name: 'camera' });
  return state === 'granted';
}

const QR_PAUSE = 200;

export function Camera({ ref, onQrCode }: CameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const found = useRef(onQrCode);
  // The effect runs once, so its timer finds the newest callback here, not the first render's.
  found.current = onQrCode;

  useImperativeHandle(ref, () => ({
    async takeColours() {
      // The width is 0 until the video knows the size of its frames.
      if (!video.current?.videoWidth) throw new Error('The camera gave no picture');
      const { videoWidth, videoHeight, clientWidth, clientHeight } = video.current;
      const { data, width, height } = pixelsOf(video.current, videoWidth, videoHeight);
      return coloursOf({ data, width, height, channels: 4 }, { width: clientWidth, height: clientHeight });
    },
  }));

  useEffect(() => {
    let ended = false;
    let stream: MediaStream | undefined;
    openCamera().then(
      opened => {
        stream = opened;
        // The stream can arrive after the unmount, when the cleanup had none to stop.
        if (ended) close(opened);
        else if (video.current) video.current.srcObject = opened;
      },
      error => console.warn('camera: it could not be opened', error),
    );
    const search = setInterval(() => {
      const picture = video.current;
      if (!found.current || !picture?.videoWidth) return;
      const code = qrCodeIn(picture, picture.videoWidth, picture.videoHeight);
      if (code) found.current(code);
    }, QR_PAUSE);
    return () => {
      ended = true;
      clearInterval(search);
      if (stream) close(stream);
    };
  }, []);

  return (
    <video
      ref={video}
      autoPlay
      muted
      playsInline
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}
