import { constant } from '../../core/constant';
import { ProfileConstant } from '../../mesh/vendor/profileConstant';
import { ZiRuzUdi } from '../../platform/mesh';

/** In ms, for a network of so many devices. */
function delayFor(devices: number) {
  if (devices <= 50) return 0;
  if (devices <= 100) return 2000;
  if (devices <= 150) return 3000;
  return devices <= 200 ? 5000 : 6000;
}

export const PingUtil = {
  /** Asks who is there. The mesh tells by `load` when it begins and ends; large networks are given time before. */
  pingData() {
    const delay = delayFor(constant.ALL_DEVICES_NUM) * (constant.IS_FIRST_JOIN_MESH ? 1 : 2);
    constant.IS_FIRST_JOIN_MESH = false;
    const isNormal =
      constant.IS_PING_TYPE_NORMAL ||
      [constant.EDUCATE_THEME_UID, constant.ORVINE_THEME_UID].includes(constant.THEME_UID);
    const type = isNormal ? ProfileConstant.PING_TYPE_NORMAL : ProfileConstant.PING_TYPE_SHORT;
    ZiRuzUdi.pingDelay(constant.BROADCAST_ADDR, type, delay);
  },
};
