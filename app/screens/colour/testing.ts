import { constant } from '../../core/constant';
import type { Navigation } from '../../core/screen/Screen';
import { MeshUtil } from '../../mesh/MeshUtil';
import { device, enterHome, entriesOf, unitInfo } from '../../mesh/testing';
import type { DeviceBean, UnitInfo } from '../../platform/mesh/contract';
import { ColorControl } from './ColorControl';

export const address = (number: number) => `AA:00:00:00:00:0${number}`;

type Lamp = { pid: number; state?: Partial<UnitInfo>; more?: Partial<DeviceBean> };

/** A room whose lamps are on, each shown as its state says. */
export function furnish(...lamps: Lamp[]) {
  constant.ALL_DEVICES = lamps.map(({ pid, state, more }, index) =>
    device(address(index + 1), pid, { unitInfoList: [unitInfo({ groupList: [0, 1], ...state })], ...more }),
  );
  constant.ALL_DEVICES_NUM = lamps.length;
  enterHome();
  enterHome({ devices: entriesOf(MeshUtil.initALLDevicesData(constant.ALL_DEVICES)) });
  MeshUtil.initDevicesData();
}

/** White light at full level. */
export const white = (temperature: number, deltaUv = 0): Partial<UnitInfo> => ({
  functionId: constant.ZQ_PROFILE_FUNCTION_ID_CTL,
  ctl: { temperature, lightness: 65535, deltaUv },
});

export const navigate = jest.fn();

/** Opens the control screen of the first lamp, or of something else. */
export function open(params: Partial<ColorControl['params']> = {}) {
  const screen = new ColorControl(
    { controlId: address(1), isGroup: false, unitIndex: 0, name: 'Lamp', router: 'Page2', isHsl: false, ...params },
    { navigate } as unknown as Navigation,
  );
  screen.mounted();
  return screen;
}
