import { settings } from './settings';

/** Whether a text opens a home of the orvine edition: its own password does, and the master password of the build. */
export const isAdminPassword = (entered: string, own: string | undefined) =>
  entered !== '' && (entered === own || entered === settings.ORVINE_ADMIN_PWD);
