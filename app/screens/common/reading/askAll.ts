import type { Life } from '../../../core/Life';
import { confirmAll, type Write } from '../../../devices/confirmed';

/** Asks for all that a screen has to know, and again for what stays unanswered. Who listens takes the answers. */
export const askAll = (life: Pick<Life, 'untilEnd'>, questions: readonly Write[]) =>
  confirmAll(questions, question => question, { together: true, life });
