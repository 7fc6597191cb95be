import { type ReactNode, useEffect, useState } from 'react';
import { I18n } from '../../core/I18n';
import { toastLong } from '../../core/screen/ToastUtil';
import type { PictureName } from '../../core/theme/pictures';
import { isCameraAllowed, requestCamera } from '../../platform/camera';
import { onForeground } from '../../platform/system/life';
import { openAppSettings } from '../../platform/system/links';
import { Empty } from '../page/Empty';

type Props = {
  /** What the camera is for. */
  reason: string;
  picture?: PictureName;
  children: ReactNode;
};

/** Asks for the camera, and shows what needs it once it is allowed. */
export function CameraAccess({ reason, picture = 'ICON_CAMERA', children }: Props) {
  const [isAllowed, setAllowed] = useState(false);

  useEffect(() => {
    requestCamera().then(setAllowed);
    // The user may come back from the phone's settings, or on Android from having refused.
    const subscription = onForeground(inFront => inFront && isCameraAllowed().then(setAllowed));
    return () => subscription.remove();
  }, []);

  const askAgain = async () => {
    if (await requestCamera()) setAllowed(true);
    else await openAppSettings().catch(() => toastLong(I18n.t('allow_camera_tips')));
  };

  if (isAllowed) return children;
  return (
    <Empty
      picture={picture}
      text={`${I18n.t('permission_tips1')}\n${reason}`}
      action={I18n.t('authority_tips2')}
      onAction={askAgain}
    />
  );
}
