import type { Life } from '../../../core/Life';
import { confirm, vendorWrite } from '../../../devices/confirmed';
import { GateWayUtil, type WifiServer } from '../../../devices/GateWayUtil';
import { sourceAddress } from '../../../mesh/vendor/source';
import type { AddressText } from '../../../platform/mesh/contract';

/** A gateway hands these messages on to its Wi-Fi module, which takes its time. */
const PATIENCE = 5000;

/** Sends a gateway a message until it answers with that sub-op, and gives the answer; nothing when it stays silent. */
export async function tellGateway(life: Life, btAddr: AddressText, send: () => void, subOp: number) {
  let answer: readonly number[] | undefined;
  const write = vendorWrite(send, 'gate_way_setting', reply => {
    if ((reply.data[0] & 0xff) === subOp && sourceAddress(reply) === btAddr) answer = reply.data;
    return answer !== undefined;
  });
  await confirm(write, { life, patience: PATIENCE });
  return answer;
}

/** Gives a gateway the broker that it is to talk to; false when it refuses that, or stays silent. */
export async function setBroker(life: Life, btAddr: AddressText, { host, port, type }: WifiServer) {
  const send = () => GateWayUtil.setWifiServer(btAddr, host, port, type);
  const answer = await tellGateway(life, btAddr, send, GateWayUtil.SET_MQTT_ADDR_RESP);
  return answer?.[1] === 0;
}
