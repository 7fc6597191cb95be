import type { ActiveLimitEntry, AddressText, AstroPoint, MeshEvents, Source, StoredDevice } from '../contract';
import { addressBytes, byte, hexText, u32BE } from './bytes';
import type { SceneConfig } from './lan/sceneConfig';
import { type Light, newLight } from './light';

export type StoredScene = {
  light: Light;
  /** In ms. */
  transition: number;
  /** In units of 100 ms. */
  delay: number;
  /** Function id and six bytes of a scene that starts a lamp mode. */
  mode?: { functionId: number; parameters: number[] };
};

type MotionStepReport = MeshEvents['onSensorMotionStepSettingChanged'];
/** What a lamp does when a sensor sees motion. */
export type MotionStepRecord = Omit<MotionStepReport, keyof Source | 'unitIndex'>;

export type Sensor = { sensitivity: number; onoff: number };

/** What a unit was told to keep; a setting that nobody has written reads as its default. */
export type UnitSettings = {
  /** By sensor property. */
  sensors?: Record<number, Sensor>;
  motionStep?: MotionStepRecord;
  activeLimits?: ActiveLimitEntry[];
  target?: { controlType: number; controlTarget: number[] };
  /** 1 while the unit follows the day. */
  rhythm?: number;
  astroPoints?: AstroPoint[];
  levelRange?: { min: number; max: number };
  fadeTime?: number;
  powerUp?: number[];
};

export type Unit = {
  groups: number[];
  light: Light;
  /** What the app wrote into the phone's state cache; forgotten when the unit reports by itself. */
  assumed?: Light;
  /** Its light comes from its rhythm. */
  isFollowing?: boolean;
  /** The scene that was toggled last on this unit. */
  toggledScene?: number;
  scenes: Record<string, StoredScene>;
  settings: UnitSettings;
};

/** One device, with all that it keeps over a power cut. */
export type Node = {
  address: AddressText;
  /** Its virtual address, unique among all devices. */
  vAddr: number[];
  /** Its name among the `products`. */
  product: string;
  productId: number;
  version: [major: number, minor: number];
  profileVersion: number;
  supportStorage: boolean;
  /** The network that it belongs to; without one it is new and can be found. */
  network?: string;
  /** Found by its closeness only until it has been touched. */
  found?: 'close' | 'touched';
  /** It has no power: the phone doesn't list it. */
  isUnplugged?: boolean;
  /** The timers and scenes of a platform gateway. */
  sceneConfig?: SceneConfig;
  /** Names, and what belongs to them. */
  stored: StoredDevice;
  /** Vendor settings and button configurations, as written. */
  settings: Record<string, number[]>;
  /** What its clock was ahead of the phone's when it was set, in ms. */
  clockOffset: number;
  units: Unit[];
};

/** What a product comes with. */
export type Outfit = {
  /** What each unit can do at most. */
  units: readonly number[];
  /** Scenes that it holds from the start. */
  scenes?: readonly number[];
};

/** The units of a product, as they leave the factory. */
export const newUnits = ({ units, scenes = [] }: Outfit): Unit[] =>
  units.map(functionId => {
    const light = newLight(functionId);
    const scene: StoredScene = { light: { ...light, on: true }, transition: 0, delay: 0 };
    return { groups: [], light, scenes: Object.fromEntries(scenes.map(id => [id, scene])), settings: {} };
  });

/** Devices are numbered; both addresses follow from the number. */
export function addressesOf(number: number) {
  const address = [0xc2, 0x10, ...u32BE(number)].map(value => hexText([value]).toUpperCase()).join(':');
  return { address, vAddr: [...addressBytes(address).slice(0, 3), 0x40] };
}

export const virtualKey = (address: readonly number[]) => address.map(byte).join();
