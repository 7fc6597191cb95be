import { Emitter } from '../platform/Emitter';
import type { Address, AddressText, MeshEvents, VendorReply } from '../platform/mesh/contract';
import type { HomeChange, Tab } from './codes';
import type {
  ButtonSetting,
  ButtonTarget,
  ControlRow,
  DeviceUnit,
  ScanDataEntry,
  SensorLink,
} from './home/deviceTypes';
import type { FirmwareImage } from './screen/routeTypes';

type From = { addr: Address; srcType: number };

/** What changed in a home. */
export type ServerCopy =
  | { change: 'unitGroups'; btAddr: AddressText; unit: number; groups: readonly number[] }
  | { change: 'unitJoins' | 'unitLeaves'; btAddr: AddressText; unit: number; groupId: number }
  | { change: 'groupName'; groupId: number; name: string }
  | { change: 'groupGone'; groupId: number };

/** What the screens and utilities tell each other, by name. */
export interface AppEvents {
  // Home data
  create: HomeChange;
  sort: number;
  update_mesh_name: string;
  /** 1 deleted, 0 refused: units still belong to it. */
  delete_group: number;
  home_list: number;
  group_names: number | readonly { groupId: number; name?: string }[];
  add_mesh: number;
  switch_home: number;
  edit_place: number;
  tab: number;
  /** The selected tab. */
  custom_tab_bar: Tab;
  push_emitter: { resourceType: string; action?: string; sceneId?: number };
  /** Units left to learn scenes from; 0 the next one begins, -1 finished. */
  sync_device_scene: number;

  // Device lists
  all_devices: ControlRow[];
  devices: ControlRow[];
  gateWays: DeviceUnit[];
  groups_info: ControlRow[];
  rooms_info: ControlRow[];
  room_devices: ControlRow[];
  /** `ALL_DEVICES_UNITS` changed. */
  devices_change: number;
  /** This phone has told a unit to look like this. The blades of a curtain have a key of their own. */
  unit_commanded: { key: string; look: Partial<DeviceUnit> };
  /** Another product catalogue is in force; it has so many products. */
  catalogue_change: number;
  /** A device was met that the catalogue lacks: a newer one is wanted. */
  unknown_product: { pid: number; cid: number };

  // What the mesh reported, told on by the home pages
  /** Address text of the device whose add has finished, "0" when it failed. */
  add_single_device: string;
  scan_data: ScanDataEntry;
  find_data: ScanDataEntry;
  touch_status: MeshEvents['onTouchStatus'];
  device_name_changed: MeshEvents['onDeviceNameChanged'];
  mesh_status: number;
  /** A network is being joined, by its id ("" when the home was removed): what belonged to the one before ends. */
  join_mesh: string;
  /** The phone has found out where it is, in degrees. */
  position_found: { longitude: number; latitude: number };
  /** The first device report after joining is in: time to find out whether its devices have storage. */
  check_storage: number;
  /** For the themes whose homes have a copy on the customer's own server. */
  server_copy: ServerCopy;

  // Vendor replies
  /** Of a panel's or gateway's back-light, in percent. */
  bg_normal_level: From & { level: number };
  bg_time: From & { startHour: number; startMinute: number; endHour: number; endMinute: number };
  /** 0: the panel senses nobody. */
  motion_duration: From & { duration: number };
  /** 0: its keys don't vibrate. */
  switch_vibrate: From & { level: number };
  button_setting_status: From & { status: number };
  get_button_config: From & { config: number[] };
  /** One button; none when it isn't configured. */
  get_button_setting: From & { buttonSetting: ButtonSetting[] };
  /** All buttons of an older panel. */
  get_button_settings: From & { buttonSettings: ButtonSetting[] };
  get_sensor_setting: VendorReply;
  get_pwm_pid: From & { pid: number };
  get_current: From & { current: number };
  get_indicator_led: From & { status: number; onOff: number };
  get_light_freq: VendorReply;
  light_pin_status: VendorReply;
  light_power_setting: VendorReply;
  light_chase_setting: VendorReply;
  sw_led_color: VendorReply;
  switch_bg_rgb: VendorReply;
  switch_lc_rgb: VendorReply;
  switch_lock_state: VendorReply;
  switch_lock_time: VendorReply;
  low_power_operating_status: VendorReply;
  robot_setting: VendorReply;
  get_robot_data: VendorReply;
  gate_way_setting: VendorReply;
  sensor_temp_humidity_setting: VendorReply;
  septum_sensor_setting: VendorReply;
  zelto24g_sensor_setting: VendorReply;
  vovirod_fyrdal_lux: VendorReply;
  get_orvine_energy_data: VendorReply;
  get_orvine_energy_setting: VendorReply;
  get_orvine_sensor: VendorReply;
  get_orvine_timer_mode: VendorReply;
  gorlavi_mode_status: VendorReply;
  hard_fault: VendorReply;

  // Interface
  /** -1 hides the loading overlay, any other kind of `loadingKinds` shows it. */
  loading: number;
  show_theme_down_modal: number;
  /** 0 to 1. */
  down_theme_progress: number;
  network_error: number;
  /** Uid of the theme that now applies. */
  change_theme: string;
  /** 1 simplified Chinese, 2 English, 3 traditional Chinese. */
  setLanguage: number;
  /** 1 the user is being asked for permissions, 0 they have answered. */
  requst_permission: number;
  firmware_ota: number;
  /** A device has taken an image, or all mains devices of its app id have. */
  firmware_installed: FirmwareImage & { btAddr?: AddressText };
  gate_way_ota: number;

  // Results of screens
  remote_net_info: { name: string; password: string; netId: number };
  change_sensor_devices: ControlRow[];
  /** `router` as in the parameters of `EditSensorTime`. */
  change_sensor_time: { router: number; time: number };
  change_mode: number;
  /** What has just been sent to the sensor. */
  change_sensor_mode: SensorLink;
  change_timer_devices: ControlRow[];
  update_timers: number;
  switch_choose_details: { data: ButtonTarget[]; apperanceType: string };
  delete_gateway: string;
  get_link_scene: From & { status: number; mode: number; sceneId: number };
}

export const appEvents = new Emitter<AppEvents>();
