import * as v from 'valibot';
import { HttpUtils } from '../../../cloud/HttpUtils';
import { constant } from '../../../core/constant';
import type { Timer, TimerDraft } from '../../../core/home/timerTypes';
import { gatewayAddress } from '../../../devices/gatewayAddress';
import { type GatewaySceneConfig, sceneConfig, withoutTimer, withSwitched, withTimer } from './sceneConfig';
import type { Fault } from './TimerKeeper';

const readReply = v.object({ result: sceneConfig });
const writeReply = v.object({ success: v.optional(v.unknown()) });

const urlOf = (btAddr: string) => gatewayAddress.url(btAddr, constant.HOMEKIT_PORT, '/scene/config');

let lastTurn: Promise<unknown> = Promise.resolve();

/** Two changes that began from the same document would undo each other, and a read must not overtake a change. */
function inTurn<Result>(work: () => Promise<Result>) {
  const turn = lastTurn.then(work, work);
  lastTurn = turn;
  return turn;
}

const read = async (btAddr: string) => (await HttpUtils.gateWayGet(urlOf(btAddr), readReply))?.result;

/** Nothing when the gateway is out of reach, or sends something else. */
export const readSceneConfig = (btAddr: string) => inTurn(() => read(btAddr));

/** The document is read anew for every change: other phones write it too. */
const change = (btAddr: string, edit: (config: GatewaySceneConfig) => GatewaySceneConfig | undefined) =>
  inTurn(async (): Promise<Fault> => {
    const config = await read(btAddr);
    const changed = config && edit(config);
    if (!changed) return 'toast29';
    const reply = await HttpUtils.gateWayPostJson(urlOf(btAddr), { config: JSON.stringify(changed) }, writeReply);
    return reply?.success === true ? undefined : 'toast29';
  });

/** Any number of timers, with levels and colours for any number of targets. */
export const gatewayKeeper = (btAddr: string) => ({
  save: (draft: TimerDraft) => change(btAddr, config => withTimer(config, draft)),
  switch: (id: number, isOn: boolean) => change(btAddr, config => withSwitched(config, id, isOn)),
  delete: ({ id }: Timer) => change(btAddr, config => withoutTimer(config, id)),
});
