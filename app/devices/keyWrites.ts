import { appEvents } from '../core/events';
import { Life } from '../core/Life';
import { DONE } from '../mesh/vendor/replyStatus';
import type { AddressText } from '../platform/mesh/contract';
import { confirm, deviceWrite, type WriteOptions } from './confirmed';

/** Programs one key; false, and nothing is sent, when the panel couldn't hold it. */
export type KeySending = () => boolean;

/** `refused`: the panel has answered a key with an error. `stopped`: the work was ended from outside. */
export type KeyOutcome = 'done' | 'refused' | 'silent' | 'unfit' | 'stopped';

export type KeyOptions = Pick<WriteOptions<unknown>, 'tries' | 'life' | 'onConfirmed' | 'onProgress' | 'onSilence'>;

/**
 * Programs keys of a newer panel one at a time: its answer doesn't say which key it is about. An unanswered key is sent
 * again; a refused one isn't, and the others still go out.
 */
export async function writeKeys(btAddr: AddressText, keys: readonly KeySending[], options: KeyOptions = {}) {
  const work = new Life();
  let outcome: KeyOutcome | undefined;
  const endAs = (end: KeyOutcome) => () => {
    outcome ??= end;
    work.end();
  };
  const leave = options.life?.untilEnd(endAs('stopped'));
  work.listen(appEvents, 'join_mesh', endAs('stopped'));

  let isRefused = false;
  const writes = keys.map(send =>
    deviceWrite(
      btAddr,
      () => send() || endAs('unfit')(),
      'button_setting_status',
      ({ status }) => {
        isRefused ||= status !== DONE;
        return true;
      },
    ),
  );
  const isAnswered = await confirm(writes, { ...options, life: work });
  if (!isAnswered) outcome ??= 'silent';
  outcome ??= isRefused ? 'refused' : 'done';
  work.end();
  leave?.();
  return outcome;
}
