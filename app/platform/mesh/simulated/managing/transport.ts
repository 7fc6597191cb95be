import type { MeshModule } from '../../contract';
import { phone } from '../phone';
import { scheduler } from '../scheduler';

type Operation = (...args: never[]) => void;
type Operations = Record<string, Operation>;

/** Of a packet to everybody; the app takes these bytes off before the cloud and puts them on again behind it. */
const HEAD = [3, 255, 255, 255, 255, 32];

const packet = (name: string, args: readonly unknown[]) => {
  const content = encodeURI(JSON.stringify([name, args]));
  return [...HEAD, ...[...content].map(letter => letter.charCodeAt(0))];
};

/** What is in a packet; nothing, where the cloud sent something else. */
function callIn(data: readonly number[]): [name?: string, args?: never[]] {
  try {
    return JSON.parse(decodeURI(String.fromCharCode(...data.slice(HEAD.length))));
  } catch {
    return [];
  }
}

/**
 * Lets operations go through the air, or, while the phone is away, through the cloud: then each becomes a packet, and
 * takes place when the packet comes back in.
 */
export function transported<Given extends Operations>(operations: Given) {
  const wrap = ([name, run]: [string, Operation]) => [
    name,
    (...args: never[]) => {
      if (phone.remote) scheduler.send('onDataGenerated', { data: packet(name, args) });
      else run(...args);
    },
  ];
  const transport = {
    setDataTransmitByBLE(on) {
      phone.remote = !on;
    },
    setPhoneVAddr() {},
    appLayerRecvData(data) {
      const [name, args = []] = callIn(data);
      if (name && Object.hasOwn(operations, name)) operations[name](...args);
    },
  } satisfies Partial<MeshModule>;
  return { ...(Object.fromEntries(Object.entries(operations).map(wrap)) as Given), ...transport };
}
