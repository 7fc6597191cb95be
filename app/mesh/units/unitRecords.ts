import { BleUtil } from '../../core/ble/BleUtil';
import { constant } from '../../core/constant';
import type { DeviceUnit } from '../../core/home/deviceTypes';
import type { UnitKind } from '../../core/home/homeTypes';
import { getApperance, getFuncSupport } from '../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { Ctl, DeviceBean, Hsl, UnitInfo } from '../../platform/mesh/contract';
import { DeviceFunctionUtil } from '../DeviceFunctionUtil';

/** What a panel's relay is called until somebody names it. */
const relayName = (panel: string, index: number) => `${panel}#${index}`;
export const isUnnamedRelay = ({ name, index }: { name: string; index: number }) => name.endsWith(relayName('', index));

const kindByAppearance = new Map<number, UnitKind>([
  [constant.APPEARANCE_GENERIC_SENSOR, constant.SENSOR_TYPE],
  [constant.APPEARANCE_MOTORIZED_CURTAINS, constant.CURTAIN_TYPE],
  [constant.APPEARANCE_MOTORIZED_SWITCH, constant.SWITCH_TYPE],
  [constant.APPEARANCE_NETWORK_DEVICE, constant.GATE_WAY],
]);

const abilities = (functions: readonly number[]) => ({
  isHsl:
    functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_HSL) || functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_HSL1),
  isCtl: functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_CTL),
  isLevel: functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_LEVEL),
  isOnOff: functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_ONOFF),
});

type Look = Pick<DeviceUnit, 'level' | 'bright' | 'temperature' | 'hue' | 'saturation' | 'deltaUv'>;

const dark: Look = { level: 0, bright: 0, temperature: 0, hue: 0, saturation: 0, deltaUv: 0 };

/** What a unit shows, as far as it reports it; while it is on but at level 0, what it returns to. */
function lookOf(unit: UnitInfo, can: ReturnType<typeof abilities>, kind: UnitKind): Partial<Look> {
  const read = (hsl: Hsl, ctl: Ctl, level: number) => {
    if (can.isHsl) {
      const bright = unit.functionId === constant.ZQ_PROFILE_FUNCTION_ID_CTL ? ctl.lightness : hsl.lightness;
      const { hue, saturation } = hsl;
      const { temperature, deltaUv } = ctl;
      return { level: BleUtil.zqLevel2Percent(bright), bright, hue, saturation, temperature, deltaUv };
    }
    if (can.isCtl) {
      const { lightness: bright, temperature, deltaUv } = ctl;
      return { level: BleUtil.zqLevel2Percent(bright), bright, temperature, deltaUv };
    }
    if (can.isLevel) return { level: BleUtil.zqLevel2Percent(level) };
    return { level: kind === constant.GATE_WAY ? BleUtil.zqLevel2Percent(unit.level) : 0 };
  };
  const present = read(unit.hsl, unit.ctl, unit.level);
  if (!unit.onoff) return { ...present, level: 0 };
  return present.level === 0 ? read(unit.restoreHsl, unit.restoreCtl, unit.restoreLevel) : present;
}

const is = DeviceFunctionByPidCidUtil;

/** Its second unit turns the blades. */
export const isAngleCurtain = (pid: number, cid: number) =>
  is.isSulmaCurtain(pid, cid) || is.isRollerShutterWithAngleCurtain(pid, cid);

/** A panel as a whole and the sensors of a convertible one belong to groups only in the home, not on the device. */
export const hasStoredGroups = ({ apperanceType, pid, cid }: Pick<DeviceUnit, 'apperanceType' | 'pid' | 'cid'>) =>
  (apperanceType === constant.SWITCH_TYPE && is.isSwitchWithLoad(pid, cid)) ||
  (apperanceType === constant.SENSOR_TYPE && is.isSwitchSensorChangePid(pid, cid));

/** Some products are one lamp or curtain to people, however many units they have. */
const isOneUnit = (pid: number, cid: number) =>
  cid === constant.ROBOT_CID ||
  isAngleCurtain(pid, cid) ||
  (is.isLightChangePid(pid, cid) && !is.isUmbrixDengdai(pid, cid) && !is.isVarpPlant(pid, cid));

/** A panel has a record for itself behind those of its loads. */
function panelRecord(loads: readonly DeviceUnit[], name: string): DeviceUnit {
  const last = loads[loads.length - 1];
  const panel = { ...last, ...dark, name, apperanceType: constant.SWITCH_TYPE, group: [0], index: last.unitCount };
  return { ...panel, isSensor: false };
}

/** The records of a device. One that was removed, or that the catalogue doesn't know yet, has none. */
export function unitRecords(device: DeviceBean): DeviceUnit[] {
  const { btAddrStr: controlId, productId: pid, companyId: cid, appId, unitInfoList } = device;
  if (device.deleted || unitInfoList.length === 0) return [];
  const appearance = getApperance(cid, pid);
  if (appearance === 0) return [];

  const functions = getFuncSupport(cid, pid);
  const isPanelWithLoads =
    appearance === constant.APPEARANCE_MOTORIZED_SWITCH && functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_ONOFF);
  const isSwitchSensor = is.isSwitchSensorChangePid(pid, cid);
  const drivesLights = isPanelWithLoads || isSwitchSensor;
  const kind = (!drivesLights && kindByAppearance.get(appearance)) || constant.LIGHT_TYPE;
  const name = device.deviceName && device.deviceName !== 'null' ? device.deviceName : controlId;
  const common = {
    controlId,
    appId,
    apperanceType: kind,
    unitCount: unitInfoList.length,
    isSensor: functions.includes(constant.ZQ_PROFILE_FUNCTION_ID_SENSOR_CLIENT),
    groupName: '',
    isLine: 1,
    sort: 0,
    pid,
    cid,
    version: device.ver,
    rssi: device.rssi,
    deviceFunction: DeviceFunctionUtil.getDeviceFunction(appId, device.versionMajor, device.versionMinor),
    profileVer: device.profileVer,
    angle: isAngleCurtain(pid, cid) && unitInfoList[1] ? BleUtil.zqLevel2Percent(unitInfoList[1].level) : 0,
  };

  // Further units of a lamp can have functions of their own. What a unit doesn't report it shares with the one before.
  const layout = appearance === constant.APPEARANCE_GENERIC_LIGHT_SOURCE ? is.getLightLayoutUnit(pid, cid) : [];
  let can = abilities(functions);
  let look = dark;
  const units = (isOneUnit(pid, cid) ? unitInfoList.slice(0, 1) : unitInfoList).map((unit, index): DeviceUnit => {
    if (layout[index - 1]) can = abilities(layout[index - 1]);
    look = { ...look, ...lookOf(unit, can, kind) };
    return {
      ...common,
      ...can,
      ...look,
      index,
      name: isPanelWithLoads ? relayName(name, index) : name,
      group: unit.groupList,
      onOff: Boolean(unit.onoff),
      functionId: unit.functionId,
    };
  });

  // While a convertible panel is a sensor, its units are lights and sensors at once.
  const asSensor = { apperanceType: constant.SENSOR_TYPE, group: [constant.CURTAIN_GROUP_NUM], bright: 0 };
  const isSensor = isSwitchSensor && appearance === constant.APPEARANCE_GENERIC_SENSOR;
  const sensors = isSensor ? units.map(unit => ({ ...unit, ...asSensor })) : [];
  return [...units, ...sensors, ...(drivesLights ? [panelRecord(units, name)] : [])];
}
