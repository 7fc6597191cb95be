import { constant } from '../core/constant';
import { isDemo } from '../core/constant/modes';
import type { ButtonTarget } from '../core/home/deviceTypes';
import { editNet } from '../core/home/homes';
import type { SceneEntry, SceneItem } from '../core/home/homeTypes';
import { I18n } from '../core/I18n';
import { schoolScenes } from '../core/stored';
import { en, type TextKey } from '../i18n/en';
import { classroomLights } from '../i18n/schoolNames';
import { targetsWithData, whole } from '../mesh/buttons/configLayout';
import { sendConfig, stateCommand, UmbrixSwitchBtnConfig } from '../mesh/buttons/UmbrixSwitchBtnConfig';
import { dimmed, setDemoMembers, showDemo } from '../mesh/demo/demo';
import { getvAddr } from '../mesh/units/lookups';
import { ZiRuzUdi } from '../platform/mesh';
import type { AddressText } from '../platform/mesh/contract';
import { type KeyOptions, type KeyOutcome, writeKeys } from './keyWrites';
import { controlScanDevices } from './ScanUtil';

/** The places of a classroom: three lights at the blackboard, then nine in the room. Each is a mesh group. */
const places = ([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12] as const).map(place => `light_txt${place}` as const);

/** Lights are known by their names, which may have been given in another language. */
const placesByName = new Map([en, classroomLights].flatMap(names => places.map((key, place) => [names[key], place])));

type Template = { name: TextKey; button: number; blackboard: [number, number, number]; room: number };

/** By scene id; lights in percent. */
const templates: readonly Template[] = [
  { name: 'scene_name_txt1', button: 1, blackboard: [0, 0, 0], room: 0 },
  { name: 'scene_name_txt2', button: 0, blackboard: [100, 100, 100], room: 100 },
  { name: 'scene_name_txt3', button: 4, blackboard: [0, 0, 0], room: 50 },
  { name: 'scene_name_txt4', button: 2, blackboard: [100, 0, 100], room: 30 },
  { name: 'scene_name_txt5', button: 3, blackboard: [0, 0, 0], room: 10 },
  { name: 'scene_name_txt6', button: 5, blackboard: [0, 0, 0], room: 100 },
];

const lightNames = () => places.map(key => I18n.t(key));

/** The scenes of a new classroom. */
const defaultScenes = (): SceneEntry[] =>
  templates.map(({ name, blackboard, room }, sceneId) => ({
    sceneId,
    name: I18n.t(name),
    icon: sceneId,
    sort: sceneId,
    item: lightNames().map((light, groupId) => {
      const percent = blackboard[groupId] ?? room;
      return {
        controlId: '',
        index: 0,
        name: light,
        level: percent,
        onOff: percent > 0,
        groupId,
        isGroup: true,
        isHsl: false,
        isCtl: false,
        isLevel: true,
      };
    }),
  }));

/** The scenes that all classrooms of this phone share; they are stored when they are first needed. */
function sharedScenes(): SceneEntry[] {
  const stored = schoolScenes.read();
  if (stored) return stored;
  const scenes = defaultScenes();
  schoolScenes.write(scenes);
  return scenes;
}

/** Scenes command the places, whichever lights stand there. */
const placesOf = (items: readonly SceneItem[] = []): ButtonTarget[] =>
  items.flatMap(({ groupId, ...light }) =>
    groupId === undefined ? [] : { ...light, controlId: groupId, index: 0, isGroup: true },
  );

/** A classroom is a network of its own, with lights in twelve fixed places and a panel for its six scenes. */
export const EducateUtil = {
  /** Weakest average signal of a light that is close to the phone, in dBm. */
  SCAN_NEARBY_RSSI_AVERAGE: -35,

  /** What the lights are called, by place. */
  lightNames,
  /** The place of a light of that name; -1 when it has none. */
  positionOf: (name: string) => placesByName.get(name) ?? -1,
  defaultScenes,
  sharedScenes,
  /** The six are named in the user's language, whatever was stored. */
  sceneName: ({ sceneId, name }: Pick<SceneEntry, 'sceneId' | 'name'>) =>
    templates[sceneId] ? I18n.t(templates[sceneId].name) : name,
  /** The panel's button for a scene; only the six have one. */
  buttonOf: (sceneId: number): number | undefined => templates[sceneId]?.button,

  /** The classroom's panel; "" when it has none. */
  wallSwitch: (): AddressText =>
    constant.ALL_DEVICES_UNITS.filter(unit => unit.apperanceType === constant.SWITCH_TYPE).at(-1)?.controlId ?? '',

  /** Puts the six scenes into the current classroom, and on the buttons of its panel if it has one. */
  async syncSwitchSetting(btAddr: AddressText, options?: KeyOptions): Promise<KeyOutcome | undefined> {
    const scenes = sharedScenes();
    editNet(net => {
      net.scene = scenes;
    });
    const keys = scenes.flatMap(({ sceneId, item }) => {
      const button = EducateUtil.buttonOf(sceneId);
      return button === undefined ? [] : [() => EducateUtil.educateButtonSetting(btAddr, placesOf(item), button)];
    });
    return btAddr ? writeKeys(btAddr, keys, options) : undefined;
  },

  educateButtonSetting: (btAddr: AddressText, targets: readonly ButtonTarget[], button: number) =>
    sendConfig(btAddr, UmbrixSwitchBtnConfig.multiCmdDevicesGroup(button, targets), getvAddr),

  /** Runs a scene at once. */
  multiControl(items: readonly SceneItem[]) {
    if (isDemo()) {
      for (const { controlId, level = 0 } of placesOf(items)) setDemoMembers(Number(controlId), dimmed(level), false);
      return showDemo();
    }
    const commands = whole(targetsWithData(placesOf(items), stateCommand));
    if (commands) ZiRuzUdi.multiControl(commands);
  },

  controlScanDevices,
};
