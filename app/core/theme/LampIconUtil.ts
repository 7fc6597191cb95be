import type { ControlState } from '../home/homeTypes';
import type { PictureName } from './pictures';

export type LampLook = Pick<ControlState, 'isHsl' | 'isCtl' | 'isLevel' | 'onOff'> & { isGroup?: boolean };

type OnOff = [on: PictureName, off: PictureName];

/** One of five pairs of pictures, by the most that the lamp can do. */
const lamp =
  (group: OnOff, colour: OnOff, white: OnOff, dimmable: OnOff, plain: OnOff) =>
  ({ isGroup, isHsl, isCtl, isLevel, onOff }: LampLook): PictureName => {
    const pair = isGroup ? group : isHsl ? colour : isCtl ? white : isLevel ? dimmable : plain;
    return pair[onOff ? 0 : 1];
  };

/** Pictures of lamps. */
export const LampIconUtil = {
  /** In control panels. */
  initLampImg: lamp(
    ['LAMP_ON_BRIGHTG', 'LAMP_OFF_BRIGHTG'],
    ['LAMP_ON_RGB', 'LAMP_OFF_RGB'],
    ['LAMP_ON_OTC', 'LAMP_OFF_OTC'],
    ['LAMP_ON_BRIGHT', 'LAMP_OFF_BRIGHT'],
    ['LAMP_ON', 'LAMP_OFF'],
  ),
  /** Of one that has just been added. */
  initNewImg: lamp(
    ['LAMP_ON_BRIGHTG', 'LAMP_OFF_BRIGHTG'],
    ['DEVICESE_LAMP_ON_RGB', 'DEVICESE_LAMP_OFF_RGB'],
    ['DEVICESE_LAMP_ON_OTC', 'DEVICESE_LAMP_OFF_OCT'],
    ['DEVICESE_LAMP_ON_BRIGHT', 'DEVICESE_LAMP_OFF_BRIGHT'],
    ['DEVICESE_LAMP_ON', 'DEVICESE_LAMP_OFF'],
  ),
  /** On the tiles of the commerce edition. */
  initTileImg: lamp(
    ['LAMP_GROUP_OPEN', 'LAMP_GROUP_OFF'],
    ['LAMP_RGB_OPEN', 'LAMP_RGB_OFF'],
    ['LAMP_OTC_OPEN', 'LAMP_OTC_OFF'],
    ['LAMP_BRIGHT_OPEN', 'LAMP_BRIGHT_OFF'],
    ['LAMP_ICON_OPEN', 'LAMP_ICON_OFF'],
  ),
  /** In lists. */
  initListImg: lamp(
    ['LAMPGROUP_ICON_ON', 'LAMPGROUP_ICON_OFF'],
    ['LAMP_ICON_RGB_PRE', 'LAMP_ICON_RGB_NOR'],
    ['LAMP_ICON_OTC_PRE', 'LAMP_ICON_OTC_NOR'],
    ['LAMP_ICON_BRIGHT_PRE', 'LAMP_ICON_BRIGHT_NOR'],
    ['LAMP_ICON_ON_PRE', 'LAMP_ICON_ON_NOR'],
  ),
};
