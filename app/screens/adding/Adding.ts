/*
 * Joins the parts of the adding work and passes events between them. A search or a scanned label
 * hands a device to `device`, which hands it on to `naming`; when naming is over the list is
 * refreshed and, if wanted, the search begins again. Scan results, touches and mesh reports come
 * in through the listeners set up in `mounted`. The parts share one dialog state, and a change of
 * home makes them drop what they hold.
 */
import type { Action } from '../../components/dialogs/ActionSheet';
import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import { listenAll } from '../../core/screen/listenAll';
import { meshEvents } from '../../platform/mesh';
import { isOutsideDemo } from '../common/guards';
import { AddingPage } from './AddingPage';
import { BatterySearch } from './battery/BatterySearch';
import { AddAll } from './joining/AddAll';
import { DeviceAdd } from './joining/DeviceAdd';
import { DeviceNaming } from './naming/DeviceNaming';
import { RowMenu } from './RowMenu';
import { DeviceSearch } from './search/DeviceSearch';
import { RelayLink } from './search/RelayLink';

/**
 * Adding and deleting devices, for every page that lists some. It is a screen within the page's screen: what is found
 * redraws the dialogs and not the page.
 */
export class Adding extends AddingPage {
  /**
   * Has to stand before `search`, whose constructor takes its value. The arrow functions below
   * read `device` and `naming` only when called, so those fields may come later.
   */
  private readonly relay = new RelayLink(this);
  readonly search = new DeviceSearch(this, this.relay, (device, way) => this.device.start(device, way === 'relay'));
  private readonly device = new DeviceAdd(this, device => this.naming.start(device));
  /**
   * Runs when naming is over. The next search goes the same way as the last, nearby or by relay.
   */
  readonly naming = new DeviceNaming(this, isNextWanted => {
    this.device.forget();
    this.host.refresh();
    if (isNextWanted) this.search.start(this.search.way);
  });
  readonly batteries = new BatterySearch(this);
  readonly all = new AddAll(this);
  readonly row = new RowMenu(this);

  mounted() {
    listenAll(this, appEvents, {
      // Each scan result goes to all three, so none of them may take it for granted that a result
      // is meant for it.
      scan_data: found => {
        this.search.hear(found);
        this.device.hear(found);
        this.all.hear(found);
      },
      touch_status: report => this.device.touched(report),
      // The event carries only an address, not who asked for the device, so the single and the
      // batch work are both told.
      add_single_device: btAddr => {
        this.relay.close();
        this.device.finished(btAddr);
        this.all.finished(btAddr);
      },
      loading: () => this.all.checkEnd(),
      find_data: found => this.batteries.hear(found),
      join_mesh: () => this.leaveHome(),
      // Logging in to an account emits REMOVED as well, so work left from the home before ends
      // there too. Other changes leave it alone.
      create: change => (change === HomeChange.DEMO || change === HomeChange.REMOVED) && this.leaveHome(),
    });
    listenAll(this, meshEvents, {
      onDeviceStatusChanged: ({ status }) => this.relay.hear(status),
    });
  }

  /** What was found or added in one home must not be stored in the next. */
  private leaveHome() {
    this.batteries.forget();
    this.device.forget();
    // Both dialogs hold addresses of devices added to the home that was left; a menu holds none
    // and may stay.
    if (this.dialogOf('naming') || this.dialogOf('allAdded')) this.close();
  }

  /** For the page: the list of units has been built anew. */
  unitsChanged() {
    // The lamp button of the naming dialog reads ALL_DEVICES_UNITS while drawing. That list is not
    // part of the dialog's state, so without a redraw the button would stay as it was.
    if (this.dialogOf('naming')) this.redraw();
    this.device.offerName();
  }

  openMenu(isRoomEmpty = false) {
    if (!isOutsideDemo()) return;
    // A search that restarts after naming doesn't pass through here, so its series goes on;
    // opening the menu begins a new one.
    this.naming.beginSeries();
    this.open({ kind: 'menu', isRoomEmpty });
  }

  openEmptyRoomHint() {
    this.openMenu(true);
  }

  openRowMenu(row: ControlRow) {
    this.open({ kind: 'row', row });
  }

  /** What the add button offers; an empty room may also be one that nobody needs. */
  menu(isRoomEmpty: boolean): Action[] {
    const { navigation, host } = this;
    const { kind, manageRooms } = host;
    // Read on each call and not once at load, so the menu follows the theme in force.
    const { THEME_UID, QX_THEME_UID, JA_FYRDAL_THEME_UID, ZELTO_THEME_UID } = constant;
    const isLight = kind === 'light';
    const isQx = kind !== 'curtain' && QX_THEME_UID.includes(THEME_UID);
    const isJaFyrdal = isLight && THEME_UID === JA_FYRDAL_THEME_UID;

    // Pairs of a condition and an action, in the order in which they appear on the sheet.
    const isOffered: [boolean, Action][] = [
      [true, { label: I18n.t('modal_txt16'), onPress: () => this.search.start('nearby') }],
      [isLight, { label: I18n.t('add_device_relay'), onPress: () => this.search.start('relay') }],
      [isLight, { label: I18n.t('modal_txt17'), onPress: () => this.all.start() }],
      [kind !== 'curtain' && !isJaFyrdal, { label: I18n.t('find'), onPress: () => this.batteries.start() }],
      [
        isLight && THEME_UID === ZELTO_THEME_UID,
        {
          label: I18n.t('edit_group'),
          // The room is asked for at the press, not when the menu is built.
          onPress: () => navigation.navigate('EditZeltoGroup', { roomId: host.room().roomId }),
        },
      ],
      [!isQx && !isJaFyrdal, { label: I18n.t('page5_txt4'), onPress: () => navigation.navigate('Help') }],
      [isRoomEmpty && manageRooms !== undefined, { label: I18n.t('edit_room'), onPress: () => manageRooms?.() }],
    ];
    // A hidden entry becomes an empty array and vanishes, and the order stays: a curtain page with
    // rooms keeps just the first entry and the help.
    return isOffered.flatMap(([isShown, action]) => (isShown ? [action] : []));
  }

  /** Finds the device whose label the user scans; nothing where that can't be done. */
  get searchByLabel() {
    const { tag } = this.host;
    if (tag === 'RoomDevice') return undefined;
    // The label names one device, so the search is skipped. `start` gets no second argument here,
    // which for a searched device tells whether it came by relay.
    return () => {
      this.close();
      this.navigation.navigate('ScanDeviceByQR', { tag, callback: device => this.device.start(device) });
    };
  }
}
