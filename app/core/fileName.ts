/** A name that someone typed or scanned, made fit to name a file or folder: it can't lead anywhere else. */
export const fileName = (name: string) =>
  name
    .replace(/[\\/:*?"<>|\p{Cc}]/gu, '')
    .replace(/^\.+/, '')
    .trim() || '_';
