import { freeId } from '../../../core/home/ids';
import type { Life } from '../../../core/Life';
import { confirm, meshWrite } from '../../../devices/confirmed';
import { MESH_TIMERS, MeshTimerUtil, meshActionOf, readMeshTimers } from './MeshTimerUtil';
import type { Fault, TimerKeeper } from './TimerKeeper';

const PARTS = 2;

/** Asks until both parts of the list have come, and gives the slots that are taken; nothing when one stays away. */
export async function askMeshTimers(life: Life) {
  const parts = new Set<number>();
  const taken: number[] = [];
  const question = meshWrite(MeshTimerUtil.getMeshTimers, 'onScheduleList', answer => {
    taken.push(...readMeshTimers(answer).map(({ id }) => id));
    return parts.add(answer.part).size === PARTS;
  });
  return (await confirm(question, { life })) ? taken : undefined;
}

/** Another phone may have added a timer a moment ago, and a slot that is filled again loses what it held. */
async function freeSlot(life: Life): Promise<number | NonNullable<Fault>> {
  const taken = await askMeshTimers(life);
  if (!taken) return 'toast29';
  return freeId(taken, 0, MESH_TIMERS - 1) ?? 'network_error_toast2';
}

/** Twenty timers, each of which switches one target or recalls one scene. */
export const meshKeeper: TimerKeeper = {
  async save(draft, life) {
    if (draft.actions.length > 1) return 'edit_timer_tips1';
    const action = meshActionOf(draft.actions[0]);
    if (!action) return 'timer_needs_gateway';
    const slot = draft.id ?? (await freeSlot(life));
    if (typeof slot !== 'number') return slot;
    MeshTimerUtil.addMeshTimer(slot, true, draft, action);
  },
  switch: async ({ id }, isOn) => void MeshTimerUtil.onOffMeshTimer(id, isOn),
  delete: async ({ id }) => void MeshTimerUtil.deleteMeshTimer(id),
};
