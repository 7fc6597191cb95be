import { area } from '../components/page/OnDemand';

// The folders of screens that a start does without.
export const account = area(() => import('./account/screens'));
export const colour = area(() => import('./colour/screens'));
export const commerce = area(() => import('../editions/commerce/screens'));
export const firmware = area(() => import('./firmware/screens'));
export const orvine = area(() => import('../editions/orvine/screens'));
export const rhythm = area(() => import('./rhythm/screens'));
export const gateways = area(() => import('./gateways/screens'));
export const lamps = area(() => import('./lamps/screens'));
export const lights = area(() => import('./lights/screens'));
export const school = area(() => import('../editions/school/screens'));
export const scenes = area(() => import('./scenes/screens'));
export const sensors = area(() => import('./sensors/screens'));
export const settings = area(() => import('./settings/screens'));
export const switches = area(() => import('./switches/screens'));
export const timers = area(() => import('./timers/screens'));
export const tabs = area(() => import('./tabs/screens'));
export const mine = area(() => import('./mine/screens'));
export const networks = area(() => import('./networks/screens'));
