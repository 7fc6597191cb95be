import { type Area, area } from '../components/page/OnDemand';

type Folders = typeof import('./folders').screens;
type ScreensOf<Name extends keyof Folders> = ReturnType<Folders[Name]>['screens'];

/** Brings all the areas below. */
export const folders = area(() => import('./folders'));

const folder = <Name extends keyof Folders>(name: Name): Area<ScreensOf<Name>> => ({
  get screens() {
    return folders.screens?.[name]().screens;
  },
  load: folders.load,
});

export const account = folder('account');
export const colour = folder('colour');
export const commerce = folder('commerce');
export const firmware = folder('firmware');
export const gateways = folder('gateways');
export const lamps = folder('lamps');
export const lights = folder('lights');
export const mine = folder('mine');
export const networks = folder('networks');
export const orvine = folder('orvine');
export const rhythm = folder('rhythm');
export const scenes = folder('scenes');
export const school = folder('school');
export const sensors = folder('sensors');
export const settings = folder('settings');
export const switches = folder('switches');
export const tabs = folder('tabs');
export const timers = folder('timers');
