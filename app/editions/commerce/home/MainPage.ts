/*
 * Puts the commerce edition's main page together from a tile page and three helpers, for
 * arranging, for scenes and for adding devices. The helpers get the page or callbacks into it, so
 * the room on show, the tiles and the popup have one owner. User actions arrive as method calls,
 * check whether there is a network where they need one, and then open a popup, navigate or write
 * to the devices. At most steps the popup is closed before a write begins, so that a failure can
 * open its own.
 */
import { Platform } from 'react-native';
import { loadSharedScenes } from '../../../cloud/sharedScenes';
import type { Action } from '../../../components/dialogs/ActionSheet';
import { isSharedHome } from '../../../core/cloudUse';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet, readHomes } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { toastShort } from '../../../core/screen/ToastUtil';
import { leaveDemo } from '../../../mesh/demo/demoHome';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { ZiRuzUdi } from '../../../platform/mesh';
import { orientation } from '../../../platform/system/orientation';
import { Adding } from '../../../screens/adding/Adding';
import { isInMesh, isOutsideDemo } from '../../../screens/common/guards';
import { openPanel, openSensor } from '../../../screens/common/openRow';
import { type Room, WHOLE_HOME } from '../../../screens/common/rooms/roomList';
import { SceneGrid } from '../../../screens/common/scenes/SceneGrid';
import { makeRoom } from '../../../screens/common/writes/makeRoom';
import { changeMemberships } from '../../../screens/common/writes/membership';
import { renameRoom } from '../../../screens/common/writes/renameRoom';
import { isReal } from '../../../screens/hearing/HomePage';
import { CommerceControl } from '../control/CommerceControl';
import { isInRoom, ownRoomId, placing } from '../rooms';
import { Arranging } from './Arranging';
import { removeRoom } from './removal';
import { TilePage } from './TilePage';
import { isControlled } from './tiles';

/** The first page of the commerce edition: every kind of device as tiles, room by room. */
export class MainPage extends TilePage {
  readonly arranging = new Arranging(this);
  readonly scenes = new SceneGrid(this, this.closePopup);
  readonly adding = new Adding(
    {
      tag: 'MainPage',
      kind: 'any',
      // Functions and not values, so that a device goes into the room on show when it is asked for
      // and not the one at the start.
      rooms: () => [this.room],
      room: () => this.room,
      refresh: () => this.showTiles(),
      settled: () => toastShort(I18n.t('toast28')),
      batteryFound: btAddr => this.takeIn(btAddr),
    },
    this.navigation,
  );

  mounted() {
    orientation.unlock();
    MeshUtil.setFingerEnable(constant.IS_FINGER_MODE);
    constant.PINGED_ROOMS = [];
    // A sample home left over from before is given up ahead of the base class's own start.
    if (!isReal()) leaveDemo();

    super.mounted();
    this.adding.mounted();
    this.scenes.open();
    this.listen(appEvents, 'edit_place', page => this.openRoomMenu(page));
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
    // With no home stored there is nothing to show, so the user is taken to the networks.
    if (readHomes().length === 0) this.openNetworks();
  }

  unmounted() {
    // Adding is ended while the page is still mounted.
    this.adding.end();
    super.unmounted();
  }

  /** Leaves edit mode, and not the app. */
  backPressed() {
    // False leaves the key to whoever handles it next, true means it is used up.
    if (!this.state.ticked) return false;
    this.arranging.stop();
    return true;
  }

  protected unitsShown() {
    // While any popup is open, changed units are not passed on to the adding flow.
    if (!this.state.popup) this.adding.unitsChanged();
  }

  openMine = () => this.navigation.navigate('CommerceMine');

  openTile = (row: ControlRow) => {
    const { roomId } = this.state;
    if (isControlled(row)) {
      // The sheet has a life of its own: it is mounted by hand before it opens, and the second
      // argument of open ends it when the popup goes.
      const sheet = new CommerceControl({ row, roomId, onLeave: this.closePopup }, this.navigation);
      sheet.mounted();
      this.open({ kind: 'control', sheet }, () => sheet.end());
    } else if (row.apperanceType === constant.SENSOR_TYPE) openSensor(this.navigation, row, ownRoomId(row, roomId));
    else openPanel(this.navigation, row, 'RoomDevice');
  };

  // Adding devices

  openMenu = () => {
    // Each entry of the menu belongs to a network, so without one a toast is shown instead.
    if (currentNet()) this.open({ kind: 'menu' });
    else toastShort(I18n.t('toast4'));
  };

  menu(): Action[] {
    const { adding, navigation } = this;
    // Wraps a start so that the check runs when the entry is pressed and not when the menu is
    // built.
    const look = (start: () => void) => () => {
      if (isOutsideDemo()) start();
    };
    const { roomId } = this.state;
    return [
      { label: I18n.t('modal_txt16'), onPress: look(() => adding.search.start('plain')) },
      { label: I18n.t('modal_txt17'), onPress: look(() => adding.all.start()) },
      { label: I18n.t('find'), onPress: look(() => adding.batteries.start()) },
      {
        label: I18n.t('add_network_devices'),
        // The room goes along as a parameter, fixed at the moment the menu was built.
        onPress: () => navigation.navigate('CommerceAddMeshDevices', { roomId }),
      },
      { label: I18n.t('edit'), onPress: this.arranging.start },
      { label: I18n.t('page5_txt4'), onPress: () => navigation.navigate('Help') },
    ];
  }

  /** A battery device that answers the search comes into the room on show. */
  private async takeIn(btAddr: string) {
    // Held for the whole call: the filter and the change must mean the same room, even if another
    // is shown while the devices answer.
    const { roomId } = this.state;
    const units = (currentNet()?.devices ?? [])
      .filter(entry => entry.btAddr === btAddr && !isInRoom(entry, roomId))
      .map(entry => ({ ...entry, controlId: btAddr }));
    // Units already in the room were filtered out, so they are not written again. Success is
    // silent here and a failure gives a toast.
    const failed = await changeMemberships(units, unit => placing(unit, roomId), { life: this });
    if (failed.length > 0) toastShort(I18n.t('toast29'));
  }

  // Rooms

  makeRoom = (name: string) => {
    // The name popup closes as soon as the room could be made, but the toast waits for the
    // callback. If it could not be made, the popup stays open with the name.
    if (makeRoom(name, () => toastShort(I18n.t('toast28')))) this.closeNaming(name);
  };

  /** Without "All devices" nothing would reach every lamp: it has no menu. */
  private openRoomMenu(page: number) {
    // A position without a room gives undefined and opens nothing.
    const room = this.state.rooms[page];
    if (room && room.roomId !== WHOLE_HOME) this.open({ kind: 'room', room });
  }

  renameRoom({ roomId }: Room, name: string) {
    // Outside a mesh the popup stays open and the name is unchanged.
    if (!isInMesh()) return;
    this.closePopup();
    renameRoom(roomId, name);
  }

  deleteRoom({ roomId }: Room) {
    this.closePopup();
    return removeRoom(this, roomId);
  }

  // Scenes

  openScenes = async () => {
    // Sorting left over from the last visit is ended first, and the popup then opens with the
    // scenes at hand. Only a shared home fetches from the cloud, after which the scenes are loaded
    // again to show what came.
    this.scenes.stopSorting();
    this.open({ kind: 'scenes' }, this.scenes.close);
    if (!isSharedHome()) return;
    await loadSharedScenes();
    this.scenes.load();
  };

  addScene = () => {
    if (isInMesh()) this.scenes.add();
  };
}
