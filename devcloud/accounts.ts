import { type Call, refuse } from './route';

/** Who can log in. None of this opens anything but a development cloud. */
export const ACCOUNT = { name: 'demo', pwd: 'demo1234', id: 'user-5f0c2a71' };
export const SCHOOL_ACCOUNT = { name: 'school', pwd: 'school1234', id: 'school-9b3e41d6' };
export const LOG_ACCOUNT = { name: 'support', pwd: 'support1234' };

export const isUserId = (id: unknown) => id === ACCOUNT.id || id === SCHOOL_ACCOUNT.id;

/** The id of the user who asks; a stranger is refused. */
export function userOf({ headers }: Call): string {
  const id = headers.get('Tornavi-Id') || headers.get('Token_uid') || '';
  return isUserId(id) ? id : refuse('user has no authority', 403);
}
