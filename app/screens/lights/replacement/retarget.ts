import { constant } from '../../../core/constant';
import type { UnitKind } from '../../../core/home/homeTypes';
import { ask } from '../../../devices/ask';
import { sendConfig, UmbrixSwitchBtnConfig } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { macAddress } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ProfileConstant } from '../../../mesh/vendor/profileConstant';
import { sourceAddress } from '../../../mesh/vendor/source';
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

/** Nothing when the old address isn't in there. */
function withNewAddress(config: readonly number[], { from, to }: Move) {
  const [old, next] = [macAddress(from), macAddress(to)];
  const changed = [...config];
  for (let at = 0; at < changed.length; at++) {
    if (old.every((byte, index) => changed[at + index] === byte)) changed.splice(at, next.length, ...next);
  }
  return String(changed) === String(config) ? undefined : changed;
}

/** What a device answers to a vendor message; nothing when it stays silent. */
async function answerOf(btAddr: AddressText, question: () => void, isMeant: (answer: Answer) => boolean) {
  let found: Answer | undefined;
  await ask(question, 'onVendorDataReceived', reply => {
    const answer = { opcode: reply.opcode & 0xffff, bytes: reply.data.map(byte => byte & 0xff) };
    if (sourceAddress(reply) === btAddr && isMeant(answer)) found = answer;
    return found !== undefined;
  });
  return found;
}

/** Sensors have one place for a configuration, panels one a key. */
async function retargetPlaces(btAddr: AddressText, places: readonly number[], move: Move) {
  for (const place of places) {
    const answer = await answerOf(
      btAddr,
      () => MeshUtil.getSwitchButtonSetting(btAddr, place),
      ({ opcode, bytes }) => opcode === BTN_FUNC_RET && bytes.length > 1 && bytes[0] === place,
    );
    if (!answer) return;
    const changed = withNewAddress(answer.bytes, move);
    if (changed) sendConfig(btAddr, changed);
  }
}

async function retargetPanel(btAddr: AddressText, move: Move) {
  const answer = await answerOf(
    btAddr,
    () => MeshUtil.getButtonSetting(btAddr),
    ({ opcode, bytes }) =>
      opcode === BTN_FUNC_BTN_CONFIG_GET || (opcode === BRAND && bytes[0] === UMBRIX_SUBOP_RET_BTNFUNC),
  );
  if (!answer) return;
  const { opcode, bytes } = answer;
  if (opcode === BTN_FUNC_BTN_CONFIG_GET) {
    // 0 stands for a key that does something.
    await retargetPlaces(
      btAddr,
      [...bytes.keys()].filter(key => bytes[key] === 0),
      move,
    );
    return;
  }
  // An older panel tells about all keys at once.
  const records = bytes.slice(2);
  for (let key = 0; key * RECORD < records.length; key++) {
    const changed = withNewAddress(records.slice(key * RECORD, (key + 1) * RECORD), move);
    if (changed) sendBrand(btAddr, [UMBRIX_SUBOP_SET_BTNFUNC, key, ...changed]);
  }
}

/** Has the panels and sensors of the network drive another device; those with a battery sleep and can't be asked. */
export async function retarget(move: Move) {
  const devices = (kind: UnitKind) =>
    new Set(constant.ALL_DEVICES_UNITS.filter(unit => unit.apperanceType === kind).map(unit => unit.controlId));
  for (const panel of devices(constant.SWITCH_TYPE)) await retargetPanel(panel, move);
  for (const sensor of devices(constant.SENSOR_TYPE)) await retargetPlaces(sensor, [0], move);
}
