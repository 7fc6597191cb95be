import { freeId } from '../../../core/home/ids';
import type { Timer, TimerDraft } from '../../../core/home/timerTypes';
import type { Life } from '../../../core/Life';
import { confirm, heldWrite, meshWrite, type Write } from '../../../devices/confirmed';
import {
  holds,
  MESH_TIMERS,
  type MeshAction,
  MeshTimerUtil,
  meshActionOf,
  partOf,
  readMeshTimers,
} from './MeshTimerUtil';
import type { Fault, TimerKeeper } from './TimerKeeper';

const PARTS = 2;

/** Asks until both parts of the list have come; nothing when one stays away. */
export async function askMeshTimers(life: Life) {
  const parts = new Set<number>();
  const timers: Timer[] = [];
  const question = meshWrite(MeshTimerUtil.getMeshTimers, 'onScheduleList', answer => {
    timers.push(...readMeshTimers(answer));
    return parts.add(answer.part).size === PARTS;
  });
  return (await confirm(question, { life })) ? timers : undefined;
}

/**
 * Another phone may have added a timer a moment ago, and a slot that is filled again loses what it held. One that holds
 * just this timer was filled by a try whose answer got lost.
 */
async function slotFor(draft: TimerDraft, action: MeshAction, life: Life): Promise<number | NonNullable<Fault>> {
  const timers = await askMeshTimers(life);
  if (!timers) return 'toast29';
  const taken = timers.filter(timer => !holds(timer, draft, action)).map(({ id }) => id);
  return freeId(taken, 0, MESH_TIMERS - 1) ?? 'network_error_toast2';
}

/** A change is made when the list shows it. */
const changeWrite = (id: number, tell: () => void, isMade: (timer?: Timer) => boolean) =>
  heldWrite(undefined, true, {
    tell,
    ask: MeshTimerUtil.getMeshTimers,
    answer: 'onScheduleList',
    read: list => (list.part === partOf(id) ? isMade(readMeshTimers(list).find(timer => timer.id === id)) : undefined),
  });

export const switchWrite = (id: number, isOn: boolean) =>
  changeWrite(
    id,
    () => MeshTimerUtil.onOffMeshTimer(id, isOn),
    timer => timer?.isOn === isOn,
  );

const change = async (write: Write, life: Life): Promise<Fault> =>
  (await confirm(write, { life })) ? undefined : 'toast29';

/** Twenty timers, each of which switches one target or recalls one scene. */
export const meshKeeper: TimerKeeper = {
  async save(draft, life) {
    if (draft.actions.length > 1) return 'edit_timer_tips1';
    const action = meshActionOf(draft.actions[0]);
    if (!action) return 'timer_needs_gateway';
    const slot = draft.id ?? (await slotFor(draft, action, life));
    if (typeof slot !== 'number') return slot;
    const send = () => MeshTimerUtil.addMeshTimer(slot, true, draft, action);
    return change(
      changeWrite(slot, send, timer => timer !== undefined && holds(timer, draft, action)),
      life,
    );
  },
  delete: ({ id }, life) =>
    change(
      changeWrite(
        id,
        () => MeshTimerUtil.deleteMeshTimer(id),
        timer => !timer,
      ),
      life,
    ),
};
