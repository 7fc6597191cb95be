/**
 * The folders of screens that a start does without. A browser fetches them as one file: what several files share, the
 * bundler would add to the start. The code of a folder runs only when its first screen opens.
 */
export const screens = {
  account: () => require('./account/screens') as typeof import('./account/screens'),
  colour: () => require('./colour/screens') as typeof import('./colour/screens'),
  commerce: () => require('../editions/commerce/screens') as typeof import('../editions/commerce/screens'),
  firmware: () => require('./firmware/screens') as typeof import('./firmware/screens'),
  gateways: () => require('./gateways/screens') as typeof import('./gateways/screens'),
  lamps: () => require('./lamps/screens') as typeof import('./lamps/screens'),
  lights: () => require('./lights/screens') as typeof import('./lights/screens'),
  mine: () => require('./mine/screens') as typeof import('./mine/screens'),
  networks: () => require('./networks/screens') as typeof import('./networks/screens'),
  orvine: () => require('../editions/orvine/screens') as typeof import('../editions/orvine/screens'),
  rhythm: () => require('./rhythm/screens') as typeof import('./rhythm/screens'),
  scenes: () => require('./scenes/screens') as typeof import('./scenes/screens'),
  school: () => require('../editions/school/screens') as typeof import('../editions/school/screens'),
  sensors: () => require('./sensors/screens') as typeof import('./sensors/screens'),
  settings: () => require('./settings/screens') as typeof import('./settings/screens'),
  switches: () => require('./switches/screens') as typeof import('./switches/screens'),
  tabs: () => require('./tabs/screens') as typeof import('./tabs/screens'),
  timers: () => require('./timers/screens') as typeof import('./timers/screens'),
};
