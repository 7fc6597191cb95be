import { constant } from '../../../core/constant';
import type { ButtonSetting } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { I18n } from '../../../core/I18n';
import { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { toastShort } from '../../../core/screen/ToastUtil';
import { confirm, deviceWrite, heldWrite, type Write } from '../../../devices/confirmed';
import { type KeyOutcome, writeKeys } from '../../../devices/keyWrites';
import { LowPowerUtil } from '../../../devices/LowPowerUtil';
import { RobotUtil } from '../../../devices/lamps/RobotUtil';
import { legacyConfig, readLegacyButtons } from '../../../mesh/buttons/legacyButtons';
import { STEP } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { MeshUtil } from '../../../mesh/MeshUtil';
import type { AddressText } from '../../../platform/mesh/contract';
import type { Watched } from '../../common/writes/waitFor';
import { keepFromDefaults } from '../panel/defaultKeys';
import { type Binding, parameterOf, readBinding } from './binding';

/** Keys count from 1. */
export type KeyChange = { net: NetEntry; panel: Device; key: number; binding: Binding };

const writings = new Map<AddressText, Life>();

/**
 * A key is written even when its screen closes meanwhile, but no longer than until the next one of its panel: the answer
 * to that would count for both.
 */
export function nextWriting(btAddr: AddressText) {
  writings.get(btAddr)?.end();
  const life = new Life();
  writings.set(btAddr, life);
  return life;
}

const POWER_KEY = 6;
/** What the ring around the power key of the six-key remote does to that key's targets, by index. */
const RING = [
  [6, constant.BTN_FUNC_LEVEL, -STEP],
  [7, constant.BTN_FUNC_LEVEL, STEP],
  [8, constant.BTN_FUNC_TEMPERATURE, -STEP],
  [9, constant.BTN_FUNC_TEMPERATURE, STEP],
];

const sending =
  ({ net, panel, key, binding }: KeyChange, isNew: boolean) =>
  () =>
    MeshUtil.buttonSetting(
      panel.btAddr,
      binding.targets,
      key - 1,
      binding.func,
      parameterOf(net, binding),
      isNew,
      binding.isAuto,
    );

export function programNewer(change: KeyChange, watched: Watched) {
  const { btAddr, pid, cid } = change.panel;
  const hasRing = change.key === POWER_KEY && is.getSwitchLayout(pid, cid) === is.SWITCH6_LAYOUT1;
  const ring = (hasRing ? RING : []).map(
    ([index, func, step]) =>
      () =>
        LowPowerUtil.setLowerButton123(btAddr, index, change.binding.targets, func, step),
  );
  const keys = [change.key - 1, ...(hasRing ? RING : []).map(([index]) => index)];
  const onConfirmed = () => keepFromDefaults(btAddr, keys.shift() ?? change.key - 1);
  return writeKeys(btAddr, [sending(change, true), ...ring], { ...watched, onConfirmed });
}

/** These panels answer with all their keys, and with no status that could be told. */
async function tellWhenListed(write: Write, life: Life): Promise<KeyOutcome> {
  if (!(await confirm(write, { life }))) return 'silent';
  toastShort(I18n.t('toast28'));
  return 'done';
}

export async function programOlder(change: KeyChange, { life }: Watched): Promise<KeyOutcome> {
  const { net, panel, key, binding } = change;
  const config = legacyConfig(key - 1, binding.targets, binding.func, parameterOf(net, binding));
  if (!config) return 'unfit';
  // Behind its first two bytes the message holds what the panel tells of the key
  const [wanted] = readLegacyButtons(config.slice(2)) ?? [];
  const meaningOf = (setting: ButtonSetting) => JSON.stringify(readBinding(net, setting));
  const write = deviceWrite(panel.btAddr, sending(change, false), 'get_button_settings', ({ buttonSettings }) =>
    buttonSettings.some(setting => setting.btn === key - 1 && meaningOf(setting) === meaningOf(wanted)),
  );
  return tellWhenListed(write, life);
}

/** The robot remote takes the scenes of all its keys at once. */
export function programRobot({ btAddr }: Device, scenes: readonly number[], { life }: Watched) {
  const write = heldWrite(btAddr, [...scenes], {
    tell: () => RobotUtil.setRemoteSceneSetting(btAddr, scenes),
    ask: () => RobotUtil.getRemoteSceneSetting(btAddr),
    answer: 'robot_setting',
    read: ({ data }) => RobotUtil.readRemoteScenes(data),
  });
  return tellWhenListed(write, life);
}
