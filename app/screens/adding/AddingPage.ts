import type { ControlRow, ScanDataEntry } from '../../core/home/deviceTypes';
import { OneDialog } from '../../core/screen/OneDialog';
import { Screen } from '../../core/screen/Screen';
import type { TextKey } from '../../i18n/en';
import type { AddressText } from '../../platform/mesh/contract';
import type { AddingHost, SearchHost } from './AddingHost';

export type FoundDevice = ScanDataEntry & {
  /** It was held to the phone. */
  isClose: boolean;
  /** The user has lit it up to see which one it is. */
  isLit: boolean;
};

export type Search = {
  /**
   * Nearby, the phone leaves its network to hear how close the devices are. By relay it stays, and one of the new
   * devices passes the messages on. The plain search stays too, and only lists what calls.
   */
  way: 'nearby' | 'relay' | 'plain';
  found: readonly FoundDevice[];
  /** Address of the device that is to be added. */
  chosen?: string;
  /** Nothing more will be found. */
  isOver: boolean;
  isLinked: boolean;
};

/** A device that is in the network, and has neither name nor room yet. */
export type NewDevice = { btAddr: string; pid: number; cid: number };

export type Naming = NewDevice & {
  name: string;
  /** As the page counts its rooms. */
  roomId: number;
  /** The name of a room that is still to be made; it goes before `roomId`. */
  newRoom?: string;
  fault?: { field: 'name' | 'newRoom'; text: string };
  /** Addresses of devices that are to be named after this one. */
  others: readonly AddressText[];
  /** How many are named in a row, from the first one to the last. */
  count: number;
};

export type ButtonProgress = {
  done: number;
  count: number;
  /** The panel sleeps: somebody has to press it. */
  isSilent: boolean;
};

type AddingDialog =
  | { kind: 'menu'; isRoomEmpty: boolean }
  | ({ kind: 'search' } & Search)
  /** A device could not be added. */
  | { kind: 'failed'; reason: TextKey }
  /** The touched device belongs on another page. */
  | { kind: 'otherPage'; apperance: number }
  /** Addresses of the devices that were added together. */
  | { kind: 'allAdded'; devices: readonly AddressText[] }
  | ({ kind: 'naming' } & Naming)
  | ({ kind: 'buttons' } & ButtonProgress)
  | { kind: 'batteries'; found: readonly ScanDataEntry[] }
  | { kind: 'row' | 'delete'; row: ControlRow };

type Kind = AddingDialog['kind'];
type DialogOf<K extends Kind> = Extract<AddingDialog, { kind: K }>;

/** One dialog at a time, and the work that belongs to it. */
export class AddingPage<Host extends SearchHost = AddingHost> extends Screen<Host, { dialog?: AddingDialog }> {
  state: { dialog?: AddingDialog } = {};

  private readonly dialogs = new OneDialog<AddingDialog>(dialog => this.setState({ dialog }));
  readonly open = this.dialogs.open;
  readonly close = this.dialogs.close;
  readonly dismiss = this.dialogs.dismiss;

  get host() {
    return this.params;
  }

  unmounted() {
    this.close();
  }

  dialogOf<K extends Kind>(kind: K): DialogOf<K> | undefined {
    const { dialog } = this.state;
    return dialog?.kind === kind ? (dialog as DialogOf<K>) : undefined;
  }

  /** Changes what the dialog shows, if it is still open. */
  change<K extends Kind>(kind: K, change: Partial<DialogOf<K>>) {
    const dialog = this.dialogOf(kind);
    if (dialog) this.setState({ dialog: { ...dialog, ...change } });
  }
}
