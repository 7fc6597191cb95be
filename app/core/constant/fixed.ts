import type { UnitKind } from '../home/homeTypes';

/** Ids and names of rooms, groups, scenes and buttons. */
export const ids = {
  /** From a light room to the sensor room that mirrors it. */
  CURTAIN_GROUP_NUM: 64,
  /** Rooms and their mirrors lie below. */
  SENSOR_GROUP_NUM: 96,
  /** User groups take 160 to 255. */
  GROUP_START_ID: 160,
  SCENE_ALL_ON: 256,
  SCENE_ALL_OFF: 257,
  /** In bytes of UTF-8. */
  GROUP_NAME_LENGTH: 30,
  DEVICE_NAME_LENGTH: 29,

  /** Who names a new network so, in whatever case, gets the demo home. */
  DEMO_NET_NAME: 'VIRTUAL EXPERIENCE',
  /** Names of a new panel's buttons, and in the robot theme. */
  SAVE_BUTTON_NAME: ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'] as readonly string[],
  SAVE_BUTTON_NAME_ROBOT: ['0', '1', '2', '3', '4', '5', '6', '7', '8', '9'] as readonly string[],
};

const kind = <Kind extends UnitKind>(name: Kind) => name;

export const kinds = {
  LIGHT_TYPE: kind('light'),
  CURTAIN_TYPE: kind('curtain'),
  SWITCH_TYPE: kind('switch'),
  SENSOR_TYPE: kind('sensor'),
  LOWER_POWER: kind('lower'),
  GATE_WAY: kind('gateway'),
  SCENE_TYPE: kind('scene'),

  // `deviceType` of a catalogue row
  APPEARANCE_GENERIC_LIGHT_SOURCE: 1984,
  APPEARANCE_MOTORIZED_CURTAINS: 1860,
  APPEARANCE_MOTORIZED_SWITCH: 1218,
  APPEARANCE_GENERIC_SENSOR: 1344,
  APPEARANCE_NETWORK_DEVICE: 1280,

  // `functions` of a catalogue row
  ZQ_PROFILE_FUNCTION_ID_INVALID: 0,
  ZQ_PROFILE_FUNCTION_ID_ONOFF: 2,
  ZQ_PROFILE_FUNCTION_ID_LEVEL: 3,
  ZQ_PROFILE_FUNCTION_ID_CTL: 4,
  ZQ_PROFILE_FUNCTION_ID_HSL: 5,
  ZQ_PROFILE_FUNCTION_ID_ONOFF_SENSOR: 10,
  ZQ_PROFILE_FUNCTION_ID_SENSOR_CLIENT: 11,
  ZQ_PROFILE_FUNCTION_ID_HSL1: 14,

  // App ids of battery sensors and battery panels
  POWER_SENSOR: [61710, 61730, 61754],
  POWER_SWITCH: [61725, 61749, 61750],
  APP_ID_UMBRIX_BUTTON_SETTING: 61699,
  VESTREL_PID: [94],
  VESTREL_CID: [32771],
  W7_CID: 32769,
  ROBOT_CID: 32782,
};

export const commands = {
  ACK_TYPE_NONE: 0,
  ACK_TYPE_REMOTE: 1,
  ACK_TYPE_ALL: 2,
  TRANSITION_TIME: 0,
  /** While a slider moves, in ms. */
  TRANSITION_TIME_PROCESS: 800,
  TRANSITION_TIME_STOP: 0,
  SAVE_TRANSITION_TIME: 3000,
  DELAY: 0,
  DELTA_UV: 0,
  /** Least time between two commands of a moving slider, in ms. */
  DELAY_SEND_DATA: 200,
  /** Weakest signal of a device that counts as close to the phone, in dBm. */
  SCAN_NEARBY_RSSI: -60,

  UNIT0: 0,
  /** 0x8000FFFF as a signed number: every unit of a device. */
  UNIT_MASK_ALL: -2147418113,
  BROADCAST_ADDR: [-1, -1, -1, -1],
  /** `srcType` of an answer that carries the public address. */
  SOURCE_ADDRESS_PUBLIC: 2,
  SENSOR_PROPERTY_MOTION: 1,
  SENSOR_PROPERTY_LUMINANCE: 2,
  CLIENT_CONTROL_TARGET_SINGLE: 1,
  CLIENT_CONTROL_TARGET_MULTI: 2,

  /** 0x8000 as a signed number: the base of vendor opcodes. */
  ZQ_PROFILE_CORE_OP_VENDOR_START: -32768,
  VENDOR_OP_UMBRIX: 5,
  VENDOR_CURTAIN_STOP: 4099,
  VENDOR_CURTAIN_CHANGE_DIR: 4100,

  // First byte of a message of op 5 or of its reply
  UMBRIX_SUBOP_SET_BTNFUNC: 0,
  UMBRIX_SUBOP_GET_BTNFUNC: 1,
  UMBRIX_SUBOP_RET_BTNFUNC: 2,
  ZELTO_SENSOR_GROUP_GET: 15,
  ZELTO_SENSOR_GROUP_SET: 16,
  GW_KEY_GET: 20,
  GW_KEY_SET: 21,
  GW_SERVER_CONFIG_GET: 26,
  SENSOR_MODE_GET: 23,
  SENSOR_MODE_SET: 24,
  PWM5_PID_GET: 29,
  PWM5_PID_SET: 30,
  POWER_LEVEL_GET: 35,
  POWER_LEVEL_SET: 36,
  INDICATOR_LED_GET: 40,
  INDICATOR_LED_SET: 41,

  // What a panel button does
  BTN_FUNC_ON: 1,
  BTN_FUNC_OFF: 2,
  BTN_FUNC_ONOFF_TOGGLE: 3,
  BTN_FUNC_CUSTOM: 4,
  BTN_FUNC_LEVEL_TOGGLE: 5,
  BTN_FUNC_SCENE: 6,
  BTN_FUNC_CURTAIN_STOP: 7,
  BTN_FUNC_TEMPERATURE_TOGGLE: 8,
  BTN_FUNC_ASTRO_FAST_SET: 9,
  BTN_FUNC_HUE_TOGGLE: 10,
  BTN_FUNC_LEVEL: 11,
  BTN_FUNC_TEMPERATURE: 12,
  BTN_FUNC_CURTAIN_ANGLE: 15,
  BTN_FUNC_RHYTHM_DEMO: 16,
  BTN_FUNC_RHYTHM_MODE: 17,
  BTN_FUNC_SCENE_TOGGLE: 18,
};

/** Roles, kinds of networks, gateways and firmware updates. */
export const services = {
  ADMIN: 'manage',
  OTHER: 'other',
  /** `accessMode` of a home that is shared through the cloud. */
  NET_AUTHORITH_SHARE: 'anonymous',
  MESH_TYPE_PRIVATE: 0,
  MESH_TYPE_SHARE: 1,
  JOIN_METHOD_PERIPHERAL: 1,
  JOIN_METHOD_CENTRAL: 2,
  PING_FINISH: 1,

  HOMEKIT_PORT: '9090',
  HOMEKIT_UPDATE_PORT: '8096',
  GET_JSON_DATA_TIME: 3000,
  OTA_STATUS_OK: 0,
  OTA_STATUS_PROGRESS: 16,

  UUID_ZUNDA_SERVICE: 'ae5d1e47-5c13-43a0-8635-82ad38a1381f',
  UUID_ZUNDA_UPGRADE_CMD: 'a3dd50bf-f7a7-4e99-838e-570a086c661b',
  UUID_ZUNDA_UPGRADE_DATA: 'a2e86c7a-d961-4091-b74f-2409e72efe26',
  UUID_PEVORK_SERVICE: '00006287-3c17-d293-8e48-14fe2e4da212',
  UUID_PEVORK_UPGRADE_CMD: '00006487-3c17-d293-8e48-14fe2e4da212',
  UUID_PEVORK_UPGRADE_DATA: '00006387-3c17-d293-8e48-14fe2e4da212',

  /** The app's name towards the cloud. */
  APP_NAME: 'Tornavi Smart',
};
