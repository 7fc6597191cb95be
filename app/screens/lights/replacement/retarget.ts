import { constant } from '../../../core/constant';
import { confirm, confirmAll, deviceWrite, type Verdict, type Write } from '../../../devices/confirmed';
import { sendConfig, UmbrixSwitchBtnConfig } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { macAddress } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { sendBrand } from '../../../mesh/vendor/vendor';
import type { AddressText } from '../../../platform/mesh/contract';

/**
 * Panels and sensors keep the addresses of the devices that they drive. Their configurations are read, and written back
 * with the new address in the place of the old one: whatever else stands in them stays as it is.
 */

const { BTN_FUNC_RET, BTN_FUNC_BTN_CONFIG_GET } = UmbrixSwitchBtnConfig;
const { ZQ_PROFILE_CORE_OP_VENDOR_UMBRIX: BRAND } = ProfileConstant;
const { UMBRIX_SUBOP_SET_BTNFUNC, UMBRIX_SUBOP_RET_BTNFUNC } = constant;

/** What an older panel keeps of a key, in bytes. */
const RECORD = 16;

export type Move = { from: AddressText; to: AddressText };
type Answer = { opcode: number; bytes: number[] };

const bytesOf = (data: readonly number[]) => data.map(byte => byte & 0xff);

/** Nothing when the old address isn't in there. */
function withNewAddress(config: readonly number[], { from, to }: Move) {
  const [old, next] = [macAddress(from), macAddress(to)];
  const changed = [...config];
  for (let at = 0; at < changed.length; at++) {
    if (old.every((byte, index) => changed[at + index] === byte)) changed.splice(at, next.length, ...next);
  }
  return String(changed) === String(config) ? undefined : changed;
}

const settle = (btAddr: AddressText, ask: () => void, judge: (answer: Answer) => Verdict) =>
  deviceWrite(btAddr, ask, 'onVendorDataReceived', ({ opcode, data }) =>
    judge({ opcode: opcode & 0xffff, bytes: bytesOf(data) }),
  );

/** A panel has a place for each key, a sensor one. */
function placeWrite(btAddr: AddressText, place: number, move: Move) {
  const ask = () => MeshUtil.getSwitchButtonSetting(btAddr, place);
  return settle(btAddr, ask, ({ opcode, bytes }) => {
    if (opcode !== BTN_FUNC_RET || bytes.length < 2 || bytes[0] !== place) return false;
    const changed = withNewAddress(bytes, move);
    if (!changed) return true;
    return () => void sendConfig(btAddr, changed);
  });
}

function controlTargetWrite(btAddr: AddressText, unit: number, move: Move) {
  const ask = () => MeshUtil.getControlTarget(btAddr, unit);
  return deviceWrite(btAddr, ask, 'onClientControlTargetStatus', ({ controlType, controlTarget }) => {
    const changed = withNewAddress(bytesOf(controlTarget), move);
    return changed ? () => MeshUtil.sensorControlSet(btAddr, unit, changed, controlType) : true;
  });
}

/**
 * A sensor drives devices by a configuration, by the control target of each unit, or by both, and may know only one of
 * these questions. False when it still drives the old device, or answers neither.
 */
export async function retargetSensor(btAddr: AddressText, units: readonly number[], move: Move) {
  const questions = [[placeWrite(btAddr, 0, move)], units.map(unit => controlTargetWrite(btAddr, unit, move))];
  const answered = new Set<readonly Write[]>();
  const noting = (writes: readonly Required<Write>[]) =>
    writes.map(({ send, listen }) => ({
      send,
      listen: (hear: (verdict: Verdict) => void) =>
        listen(verdict => {
          if (verdict !== false) answered.add(writes);
          hear(verdict);
        }),
    }));
  const open = await confirmAll(questions, noting, { together: true });
  return answered.size > 0 && !open.some(writes => answered.has(writes));
}

/** The same for a panel. A newer one tells which keys do something, an older one all that it keeps. */
export async function retargetPanel(btAddr: AddressText, move: Move) {
  let places: number[] = [];
  const ask = () => MeshUtil.getButtonSetting(btAddr);
  const overview = settle(btAddr, ask, ({ opcode, bytes }) => {
    if (opcode === BTN_FUNC_BTN_CONFIG_GET) {
      // 0 stands for a key that does something.
      places = [...bytes.keys()].filter(key => bytes[key] === 0);
      return true;
    }
    if (opcode !== BRAND || bytes[0] !== UMBRIX_SUBOP_RET_BTNFUNC) return false;
    const records = bytes.slice(2);
    const keys = Array.from({ length: Math.ceil(records.length / RECORD) }, (_, key) => key);
    const corrections = keys.flatMap(key => {
      const changed = withNewAddress(records.slice(key * RECORD, (key + 1) * RECORD), move);
      return changed ? [[UMBRIX_SUBOP_SET_BTNFUNC, key, ...changed]] : [];
    });
    if (corrections.length === 0) return true;
    return () => {
      for (const message of corrections) sendBrand(btAddr, message);
    };
  });
  return (await confirm(overview)) && confirm(places.map(place => placeWrite(btAddr, place, move)));
}
