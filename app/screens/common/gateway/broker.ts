import type { Life } from '../../../core/Life';
import { confirm, deviceWrite } from '../../../devices/confirmed';
import { GateWayUtil, type WifiServer } from '../../../devices/GateWayUtil';
import type { AddressText } from '../../../platform/mesh/contract';

/** A gateway hands these messages on to its Wi-Fi module, which takes its time. */
const PATIENCE = 5000;

/** Sends a gateway a message until it answers with that sub-op, and gives the answer; nothing when it stays silent. */
export async function tellGateway(life: Life, btAddr: AddressText, send: () => void, subOp: number) {
  let answer: readonly number[] | undefined;
  const write = deviceWrite(btAddr, send, 'gate_way_setting', ({ data }) => {
    if ((data[0] & 0xff) === subOp) answer = data;
    return answer !== undefined;
  });
  await confirm(write, { life, patience: PATIENCE });
  return answer;
}

export const BrokerVerdict = { TAKEN: 0, WRONG_HOST: 1, WRONG_PORT: 2 };

/** Sends a gateway the broker that it is to talk to, and gives its `BrokerVerdict`; nothing when it stays silent. */
export async function offerBroker(life: Life, btAddr: AddressText, { host, port, type }: WifiServer) {
  const send = () => GateWayUtil.setWifiServer(btAddr, host, port, type);
  return (await tellGateway(life, btAddr, send, GateWayUtil.SET_MQTT_ADDR_RESP))?.[1];
}

/** The same; false when the gateway refuses, or stays silent. */
export const setBroker = async (life: Life, btAddr: AddressText, broker: WifiServer) =>
  (await offerBroker(life, btAddr, broker)) === BrokerVerdict.TAKEN;
