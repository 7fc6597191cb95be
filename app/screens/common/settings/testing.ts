import type { Navigation, Screen } from '../../../core/screen/Screen';
import { mountScreen } from '../../../core/screen/testing';
import type { TextKey } from '../../../i18n/en';
import type { DayPeriod } from '../period/period';
import type { SettingCard, SettingRow } from './settingRows';

export const navigation = {
  key: 'settings',
  navigate: jest.fn(),
  push: jest.fn(),
  replace: jest.fn(),
  goBack: jest.fn(),
  goBackFrom: jest.fn(),
  popToTop: jest.fn(),
};

/** Lets the simulated devices answer. */
export const settle = (ms = 1000) => jest.advanceTimersByTimeAsync(ms);

export function mount<Params, Opened extends Screen<Params>>(
  Class: new (params: Params, navigation: Navigation) => Opened,
  params: NoInfer<Params>,
) {
  return mountScreen(Class, params, navigation);
}

/** The parameters of the screen that was opened last. */
export const handedOn = (by: 'navigate' | 'push' | 'replace' = 'navigate') => navigation[by].mock.lastCall?.[1];

/** Works a page of settings by the labels of its rows. */
export function rowsOf(cards: () => SettingCard[]) {
  const all = () => cards().flatMap(({ rows }) => rows);
  function find<Kind extends SettingRow['kind']>(label: TextKey, ...kinds: Kind[]) {
    const row = all().find(each => each.label === label && kinds.includes(each.kind as Kind));
    if (!row) throw new Error(`There is no row ${label}`);
    return row as Extract<SettingRow, { kind: Kind }>;
  }
  return {
    labels: () => all().map(({ label }) => label),
    value: (label: TextKey) => find(label, 'value').value,
    note: (label: TextKey) => find(label, 'value').note,
    isOn: (label: TextKey) => find(label, 'switch').isOn,
    percent: (label: TextKey) => find(label, 'level').percent,
    period: (label: TextKey) => find(label, 'period').period,
    setPeriod: (label: TextKey, period: DayPeriod) => find(label, 'period').set(period),
    turn: (label: TextKey, on: boolean) => find(label, 'switch').turn(on),
    slide: (label: TextKey, percent: number) => find(label, 'level').set(percent, true),
    type: (label: TextKey, text: string) => find(label, 'name').type(text),
    /** Gives the parameters of the screen that opens, if one does. */
    press(label: TextKey) {
      find(label, 'value', 'action').press?.();
      return handedOn();
    },
  };
}
