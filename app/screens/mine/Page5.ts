/*
 * Chooses the title, the logo and the cards of the mine tab by the theme in force. The entries
 * come from MinePage, apart from the sensor room, which is defined here. Since the theme is read
 * on each call, a change shows with the next drawing.
 */
import { constant } from '../../core/constant';
import { isJaFyrdal, isOrvine } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { MeshUtil } from '../../mesh/MeshUtil';
import { type Entries, type Entry, MinePage } from './MinePage';

const WITHOUT_LOGO = [
  constant.DEFAULT_THEME_UID,
  constant.ZELTO_THEME_UID,
  constant.ROBOT_THEME_UID,
  constant.ORVINE_THEME_UID,
  constant.JA_FYRDAL_THEME_UID,
  constant.SELF_THEME_UID,
  ...constant.REMOTE_THEME_UID,
];

/** The mine tab: the way to all that belongs to no room. */
export class Page5 extends MinePage {
  title() {
    return isOrvine() || isJaFyrdal() ? '' : super.title();
  }

  logo() {
    return WITHOUT_LOGO.includes(constant.THEME_UID) ? undefined : 'LOGO_ICON';
  }

  cards(): Entries[] {
    const { networks, platforms, autoScenes, privacy, help, log, sharedNetwork, settings, demo } = this.entries;
    // This edition has a short menu of its own, and returning early keeps the conditions below
    // free of it.
    if (isJaFyrdal()) return [[networks], [sharedNetwork], [settings]];
    const sensors: Entry = {
      label: 'bottom4',
      picture: 'SET_ICON_SET',
      open: () => this.navigation.navigate('OrvineSensorRoom'),
    };
    // Entries may be false and the last card may hold nothing else; the view drops both.
    return [
      [networks],
      [platforms, autoScenes],
      [!isOrvine() && privacy, !constant.QX_THEME_UID.includes(constant.THEME_UID) && help, log],
      [sharedNetwork],
      [settings],
      [demo(enterDemo)],
      [isOrvine() && sensors],
    ];
  }
}

/**
 * The demo is saved before the tab changes, so that the tab opens on the demo home.
 */
function enterDemo() {
  MeshUtil.saveDemo();
  appEvents.emit('tab', 1);
}
