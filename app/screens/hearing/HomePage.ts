import { isDemo } from '../../core/constant/modes';
import { isJoined } from '../../core/home/reach';
import type { Screen } from '../../core/screen/Screen';

type HomeDialog =
  | 'homes'
  | 'joinFailed'
  /** Asks whether lights still flash, which new ones do until they have been added. */
  | 'flashing'
  | 'themeDownload'
  | 'noInternet'
  | 'location';

/** What a home page shows of the mesh. */
export type HomePageState = {
  isJoined: boolean;
  dialog?: HomeDialog;
  /** Of a theme's download, 0 to 1. */
  progress: number;
};

/** The screen that hears the mesh for the whole app, for as long as it lives. */
export type HomePage = Screen<undefined, HomePageState>;

/** One concern of hearing the mesh. It subscribes on the page, and ends with it. */
export type HomePart = (home: HomePage) => void;

/** Behind the demo home there may be a real network: its reports are not about what the user sees. */
export const isReal = () => !isDemo();

/** What is reported otherwise still comes from the network that the phone has left. */
export const isInNetwork = () => isReal() && isJoined();
