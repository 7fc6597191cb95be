import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Navigation } from '../../core/screen/Screen';
import { Main, shownTabs } from './Main';

const labels = () => shownTabs().map(({ label }) => label);

afterEach(() => {
  Object.assign(constant, { THEME_UID: '2', IS_LIGHT_TAB_SHOW: true, IS_CURTAIN_TAB_SHOW: true });
});

test('the theme chooses the tabs and their names', () => {
  expect(labels()).toEqual(['bottom1', 'bottom2', 'bottom3', 'bottom4', 'bottom5']);
  Object.assign(constant, { THEME_UID: '3', IS_CURTAIN_TAB_SHOW: false });
  expect(labels()).toEqual(['button_setting4', 'bottom2', 'bottom4', 'bottom5']);
  constant.THEME_UID = '8';
  expect(labels()).toContain('orvine_mine');
});

describe('the selected tab', () => {
  let shown: number[];
  let main: Main;

  beforeEach(() => {
    shown = [];
    const subscription = appEvents.addListener('custom_tab_bar', tab => shown.push(tab));
    main = new Main(undefined, {} as Navigation);
    main.untilEnd(() => subscription.remove());
    main.mounted();
  });
  afterEach(() => main.end());

  test('is the lights tab, behind which the home tab stays alive', () => {
    expect(main.state).toEqual({ selectedTab: 2, opened: [1, 2] });
    main.select(2);
    expect(shown).toEqual([2, 2]);
  });

  test('is the lights tab again when another home is entered, which the home tab hears first', () => {
    main.select(5);
    appEvents.emit('tab', 1);
    expect([main.state.selectedTab, shown]).toEqual([2, [2, 5, 1, 2]]);
  });
});

test('without a lights tab the home tab stays selected', () => {
  constant.IS_LIGHT_TAB_SHOW = false;
  const main = new Main(undefined, {} as Navigation);
  main.mounted();
  expect(main.state.selectedTab).toBe(1);
  main.end();
});
