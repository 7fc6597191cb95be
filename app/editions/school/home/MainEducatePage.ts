import { Platform } from 'react-native';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { homeOf, readHomes } from '../../../core/home/homes';
import type { HomeEntry, SceneEntry } from '../../../core/home/homeTypes';
import { SyncStorage } from '../../../core/SyncStorage';
import { listenAll } from '../../../core/screen/listenAll';
import { EducateUtil } from '../../../devices/EducateUtil';
import { switchRow } from '../../../devices/rowControl';
import { leaveDemo } from '../../../mesh/demo/demoHome';
import { takeTheme } from '../../../mesh/joinHome';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { onForeground } from '../../../platform/system/life';
import { orientation } from '../../../platform/system/orientation';
import { isInMesh, isOutsideDemo } from '../../../screens/common/guards';
import { removeDevice } from '../../../screens/common/writes/removeDevices';
import { isReal } from '../../../screens/hearing/HomePage';
import { HomeScreen, type HomeScreenState, homeScreenState } from '../../../screens/hearing/HomeScreen';
import {
  type Classroom,
  currentClassroom,
  enterClassroom,
  isClassroomId,
  newClassroom,
  recordClassroom,
  shownClassroom,
} from '../classroom';
import { reportedLamps, wallSwitchOf } from '../places';
import { programSwitch } from '../programSwitch';
import { ClassroomAdding } from './ClassroomAdding';
import { classroomParts } from './parts';

const LOOK_AROUND_MS = 2000;

type Panel =
  | { kind: 'scenes' | 'wallSwitch' }
  | { kind: 'delete'; lamp: ControlRow }
  /** Another classroom is around the phone. */
  | { kind: 'offer'; classroom: Classroom };

type State = HomeScreenState & {
  /** An ordinary home is none. */
  hasClassroom: boolean;
  /** By place. */
  lamps: ReadonlyMap<number, ControlRow>;
  /** Empty without a wall switch. */
  switchBtAddr: string;
  /** The classrooms that the last scan has found. */
  onAir: readonly Classroom[];
  panel?: Panel;
};

/** The school's first page: twelve lamps, the wall switch and the scenes. It also hears the mesh for the whole app. */
export class MainEducatePage extends HomeScreen<State> {
  state: State = { ...homeScreenState, hasClassroom: false, lamps: new Map(), switchBtAddr: '', onAir: [] };

  readonly adding = new ClassroomAdding(this.navigation);

  protected readonly parts = classroomParts;

  private isOnTop = false;
  /** Set while a scan runs that offers what it finds. */
  private stopLooking?: () => void;

  mounted() {
    orientation.lockPortrait();
    constant.PINGED_ROOMS = [];
    if (!isReal()) leaveDemo();

    super.mounted();
    this.adding.mounted();
    this.untilEnd(() => this.adding.end());
    listenAll(this, appEvents, {
      create: () => this.showHome(),
      setLanguage: () => this.showNetwork(),
      // The last of the lists that go out after every report and every change of the sample.
      groups_info: () => this.showDevices(),
    });
    const stopFollowing = this.listen(appEvents, 'change_theme', uid => {
      if (uid === constant.EDUCATE_THEME_UID) return;
      stopFollowing();
      this.navigation.popToTop();
      this.navigation.replace('Main');
    });
    this.listen(meshEvents, 'onHomeidFound', found => this.hearNetworks(found));
    const foreground = onForeground(isInFront => isInFront && this.lookAround());
    this.untilEnd(() => foreground.remove());
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();

    this.showHome();
    if (readHomes().length === 0) this.openNetworks();
    else this.lookAround();
  }

  focused() {
    this.isOnTop = true;
  }

  blurred() {
    this.isOnTop = false;
  }

  // What is shown

  private showHome() {
    const classroom = currentClassroom();
    if (classroom) {
      recordClassroom(classroom);
      // A device that is added gets it, and tells it to other phones.
      if (constant.MESH_THEME_UID !== constant.EDUCATE_THEME_UID) takeTheme(constant.EDUCATE_THEME_UID);
    }
    this.showNetwork();
    this.showDevices();
  }

  private showDevices() {
    const net = shownClassroom();
    this.setState({
      hasClassroom: net !== undefined,
      lamps: net ? reportedLamps(net) : new Map(),
      switchBtAddr: net ? wallSwitchOf(net) : '',
    });
  }

  openPanel = (panel: Panel) => this.setState({ panel });

  closePanel = () => this.setState({ panel: undefined });

  // Other classrooms

  /** A teacher takes the phone from room to room: it offers the classroom that it finds itself in. */
  private lookAround() {
    if (this.state.dialog === 'homes') return;
    this.stopLooking?.();
    const cancel = this.after(LOOK_AROUND_MS, () => this.stopLooking?.());
    this.stopLooking = () => {
      cancel();
      this.stopLooking = undefined;
      if (this.state.dialog !== 'homes') ZiRuzUdi.stopScanNet(0);
    };
    ZiRuzUdi.scanNet();
  }

  private hearNetworks(found: MeshEvents['onHomeidFound']) {
    const onAir = found.flatMap(({ homeid, name }) =>
      name && isClassroomId(String(homeid)) ? [{ netId: String(homeid), name }] : [],
    );
    this.setState({ onAir });
    const classroom = onAir.find(({ netId }) => netId !== SyncStorage.getText('using'));
    if (!this.stopLooking || !classroom) return;
    this.stopLooking();
    const isBusy = this.state.dialog || this.state.panel || this.adding.isBusy;
    if (this.isOnTop && !isBusy) this.openPanel({ kind: 'offer', classroom });
  }

  join(classroom: Classroom) {
    this.closePanel();
    enterClassroom(classroom);
  }

  /** Behind the stored homes stand the classrooms that are only on the air. */
  get homes() {
    const { onAir, nearby } = this.state;
    const unknown = onAir.filter(({ netId }) => nearby.includes(netId) && !homeOf(netId));
    return [
      ...super.homes,
      ...unknown.map(classroom => ({ home: newClassroom(classroom), isCurrent: false, isNear: true })),
    ];
  }

  switchHome(home: HomeEntry) {
    const [net] = home.netData;
    super.switchHome(isClassroomId(net.netId) ? recordClassroom(net) : home);
  }

  openNetworks = () => {
    this.close();
    const callback = () => {
      if (readHomes().length === 0) this.lookAround();
    };
    this.navigation.navigate('CreateNet', { callback });
  };

  openMine = () => this.navigation.navigate('EducateMine');

  // Lamps

  switchLamp = (lamp: ControlRow) => {
    if (isInMesh()) switchRow(lamp, !lamp.onOff);
  };

  holdLamp = (lamp: ControlRow) => this.openPanel({ kind: 'delete', lamp });

  async deleteLamp({ controlId }: ControlRow) {
    this.closePanel();
    if (isInMesh()) await removeDevice(this, String(controlId));
  }

  // Scenes

  startScene = ({ item = [] }: SceneEntry) => EducateUtil.multiControl(item);

  /** The lamps show the scene, so that the user edits what they see. */
  editScene = (scene: SceneEntry) => {
    this.closePanel();
    this.startScene(scene);
    this.navigation.navigate('EducateSceneDetails', { sceneId: scene.sceneId, name: EducateUtil.sceneName(scene) });
  };

  reprogramSwitch = () => {
    if (isOutsideDemo() && isInMesh()) programSwitch(this, this.state.switchBtAddr);
  };
}
