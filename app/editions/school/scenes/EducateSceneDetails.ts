/*
 * Edits one scene of a classroom by working its lamps live and saving what they show. The scene is
 * held as places: the stored members are read once at the start, and a changing list of places
 * says who belongs. Places are matched with the lamps known at the moment to fill the list, and
 * matched again at "Done" to build the members. A real classroom then writes the shared scenes and
 * programs the wall switch, while the sample changes only its own record.
 */
import { HomeChange } from '../../../core/codes';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { editNet } from '../../../core/home/homes';
import type { SceneEntry, SceneItem } from '../../../core/home/homeTypes';
import { isOffline } from '../../../core/home/reach';
import { unitKey } from '../../../core/home/unitKey';
import { I18n } from '../../../core/I18n';
import { byKey } from '../../../core/indexed';
import type { Routes } from '../../../core/screen/routes';
import type { SceneMember } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { schoolScenes } from '../../../core/stored';
import { EducateUtil } from '../../../devices/EducateUtil';
import { areDevicesKnown, canSend, isInMesh } from '../../../screens/common/guards';
import { LiveTargets } from '../../../screens/common/live/LiveTargets';
import { type LiveRow, lightOf } from '../../../screens/common/live/liveRows';
import { sceneIn } from '../../../screens/common/scenes/scenes';
import { refOf, targetKey } from '../../../screens/common/targets/targets';
import { isReal } from '../../../screens/hearing/HomePage';
import { shownClassroom } from '../classroom';
import { byPlace, knownLamps, placeOf } from '../places';
import { programSwitch } from '../programSwitch';

const FULL = 100;

type State = {
  /** The level that is being typed for a lamp. */
  typing?: { row: ControlRow; text: string; isRefused?: boolean };
};

/**
 * A curtain is refused even if it has a level, since its level is no brightness.
 */
const canDim = ({ isHsl, isCtl, isLevel, apperanceType }: ControlRow) =>
  apperanceType !== constant.CURTAIN_TYPE && (isHsl || isCtl || isLevel);

/** A member names a place and no device: it holds in every classroom, and for whichever lamp stands there next. */
function memberOf(row: LiveRow): SceneItem {
  const { name, isHsl, isCtl, isLevel } = row;
  return {
    controlId: '',
    index: 0,
    name,
    groupId: placeOf(row),
    isGroup: true,
    isHsl,
    isCtl,
    isLevel,
    ...lightOf(row),
  };
}

/** The lamps of a scene as live controls: what they show at "Done" is what the scene and its button recall. */
export class EducateSceneDetails extends Screen<Routes['EducateSceneDetails'], State> {
  state: State = {};

  readonly list = new LiveTargets(this, {
    router: 'EducateSceneDetails',
    way: 'follows',
    order: byPlace,
    more: {
      text: row => (canDim(row) ? I18n.t('please_enter_Level') : undefined),
      open: row => this.askForLevel(row),
    },
  });

  /** By place. */
  private readonly stored = byKey(
    sceneIn(shownClassroom(), this.params.sceneId)?.item ?? [],
    ({ groupId = -1 }) => groupId,
  );
  /** The places that belong to the scene, with or without a lamp. */
  private places = [...this.stored.keys()];

  mounted() {
    // Lamps may report late.
    this.listen(appEvents, 'groups_info', () => this.list.show(this.targetsAt(this.places)));
    this.list.open(this.targetsAt(this.places));
  }

  /**
   * Worked out anew at each use, because lamps report or drop out while the screen is open.
   */
  private get lamps() {
    const net = shownClassroom();
    return net ? knownLamps(net) : new Map<number, ControlRow>();
  }

  /**
   * A place without a lamp yields no row but stays in the list of places, so its lamp can appear
   * later. A lamp that wasn't stored starts without stored light.
   */
  private targetsAt(places: readonly number[]) {
    const { lamps } = this;
    return places.flatMap(place => {
      const lamp = lamps.get(place);
      return lamp ? [{ ...lightOf(this.stored.get(place) ?? {}), ...refOf(lamp) }] : [];
    });
  }

  choose = () => {
    const data = this.targetsAt([...this.stored.keys(), ...this.places]);
    const callback = (members?: SceneMember[]) => this.takeChoice(members ?? []);
    this.navigation.navigate('EducateSceneDevices', { name: this.params.name, data, callback });
  };

  /** Without a choice the stored members return. A place without a lamp wasn't offered, and so stays. */
  private takeChoice(members: readonly SceneMember[]) {
    const { lamps } = this;
    // The chooser answers with devices, whereas the scene keeps places, so the answer is matched
    // by key with the lamps known now.
    const keys = new Set(members.map(targetKey));
    const chosen = [...lamps].flatMap(([place, lamp]) => (keys.has(unitKey(lamp)) ? [place] : []));
    // Suppose places 0 to 11 are stored and lamps stand at 0, 1, 3, 4, 5 and 7. If all but 1 are
    // ticked, 0, 3, 4, 5 and 7 are chosen and 2, 6 and 8 to 11 are kept. An empty choice keeps all
    // twelve.
    const kept = [...this.stored.keys()].filter(place => chosen.length === 0 || !lamps.has(place));
    this.places = [...chosen, ...kept];
    this.list.show(this.targetsAt(this.places));
  }

  // A typed level

  private askForLevel(row: ControlRow) {
    if (canSend(row)) this.setState({ typing: { row, text: String(row.level) } });
  }

  /**
   * The new state leaves out isRefused, so the fault disappears with the next keystroke.
   */
  type = (text: string) => {
    const { typing } = this.state;
    if (typing) this.setState({ typing: { row: typing.row, text } });
  };

  confirmLevel = () => {
    const { typing } = this.state;
    const text = typing?.text.trim();
    if (!typing || !text) return this.closeLevel();
    // Only whole numbers from 0 to 100 pass: 20 does, while 101, -5 and 2.5 keep the dialog open
    // with a fault. Blank text has already closed it without a change.
    if (!/^\d+$/.test(text) || Number(text) > FULL) return this.setState({ typing: { ...typing, isRefused: true } });
    this.list.dimLight(typing.row, Number(text), true);
    this.closeLevel();
  };

  closeLevel = () => this.setState({ typing: undefined });

  // Done

  /** A member whose lamp doesn't report stays as it was. */
  private get members(): SceneItem[] {
    const rows = byKey(this.list.captured, placeOf);
    return [...this.places]
      .sort((a, b) => a - b)
      .flatMap(place => {
        const row = rows.get(place);
        const stored = this.stored.get(place);
        // A reporting lamp gives its present light. An offline one gives it only if the place is
        // new to the scene; otherwise the stored member wins. A place with neither adds nothing,
        // as flatMap drops the empty array.
        return row && (!isOffline(row) || !stored) ? memberOf(row) : (stored ?? []);
      });
  }

  private hasList() {
    if (!isReal()) return true;
    if (!isInMesh()) return false;
    if (constant.ALL_DEVICES.length > 0) return areDevicesKnown();
    toastShort(I18n.t('ping_toast1'));
    return false;
  }

  save = async () => {
    if (!shownClassroom() || !this.hasList()) return;
    // Taken before anything is written or awaited, so that lamps changing during the programming
    // can't alter what is saved.
    const item = this.members;
    const edited = (scenes: readonly SceneEntry[]) =>
      scenes.map(scene => (scene.sceneId === this.params.sceneId ? { ...scene, item } : scene));
    let isTaken = true;
    if (isReal()) {
      // This must come before programSwitch, which is handed only an address and no scenes.
      schoolScenes.write(edited(EducateUtil.sharedScenes()));
      isTaken = await programSwitch(this, EducateUtil.wallSwitch());
    } else {
      // The sample has scenes of its own.
      editNet(net => Object.assign(net, { scene: edited(net.scene) }));
    }
    appEvents.emit('create', HomeChange.SCENES);
    // When the switch hasn't taken the scenes the editor stays open, so "Done" can be pressed
    // again; the scenes written above remain.
    if (isTaken) this.navigation.popToTop();
  };
}
