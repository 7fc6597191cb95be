import {
  mdiAccessPoint,
  mdiAccount,
  mdiAccountCheckOutline,
  mdiAccountOffOutline,
  mdiAccountOutline,
  mdiAlertCircleOutline,
  mdiAngleAcute,
  mdiArrowCollapseDown,
  mdiArrowCollapseHorizontal,
  mdiArrowCollapseUp,
  mdiArrowExpandHorizontal,
  mdiArrowUpBoldCircle,
  mdiArrowUpThin,
  mdiBed,
  mdiBluetoothOff,
  mdiBrightness5,
  mdiBrightness7,
  mdiCalendarClockOutline,
  mdiCamera,
  mdiCameraIris,
  mdiCellphoneArrowDown,
  mdiCheckboxBlankOutline,
  mdiCheckboxMarked,
  mdiCheckCircle,
  mdiChevronDown,
  mdiChevronLeft,
  mdiChevronRight,
  mdiChevronUp,
  mdiChip,
  mdiCircleOutline,
  mdiCircleSlice8,
  mdiClockOutline,
  mdiCloseCircle,
  mdiCloudUploadOutline,
  mdiCogOutline,
  mdiContentCopy,
  mdiContentPaste,
  mdiCurtains,
  mdiCurtainsClosed,
  mdiDotsHorizontal,
  mdiDragHorizontalVariant,
  mdiEyeOffOutline,
  mdiEyeOutline,
  mdiGamepadCircleOutline,
  mdiGestureTap,
  mdiHelpCircleOutline,
  mdiHome,
  mdiHomeAutomation,
  mdiHomeCircle,
  mdiHomeCircleOutline,
  mdiHomeLightbulb,
  mdiHomeOutline,
  mdiHomeSearchOutline,
  mdiHours24,
  mdiInboxOutline,
  mdiInformationOutline,
  mdiKeyOutline,
  mdiLanConnect,
  mdiLanDisconnect,
  mdiLightbulb,
  mdiLightbulbGroup,
  mdiLightbulbGroupOutline,
  mdiLightbulbOffOutline,
  mdiLightbulbOutline,
  mdiLightbulbQuestionOutline,
  mdiLightningBoltOutline,
  mdiLockOutline,
  mdiMapMarkerOutline,
  mdiMenuDown,
  mdiMinus,
  mdiMotionSensor,
  mdiMovieOpenOutline,
  mdiPalette,
  mdiPaletteOutline,
  mdiPause,
  mdiPencilOutline,
  mdiPlayCircleOutline,
  mdiPlaylistPlus,
  mdiPlaylistRemove,
  mdiPlus,
  mdiPlusCircleOutline,
  mdiPower,
  mdiPuzzleOutline,
  mdiQrcodeScan,
  mdiRenameOutline,
  mdiRepeat,
  mdiRollerShade,
  mdiRollerShadeClosed,
  mdiRotate360,
  mdiRotateLeft,
  mdiRotateRight,
  mdiSchoolOutline,
  mdiShareVariantOutline,
  mdiSofa,
  mdiSofaOutline,
  mdiSwapVertical,
  mdiThermometer,
  mdiTimerOffOutline,
  mdiTimerSand,
  mdiTrashCanOutline,
  mdiTuneVariant,
  mdiWeatherNight,
  mdiWeatherSunny,
  mdiWeatherSunset,
  mdiWeatherSunsetDown,
  mdiWeatherSunsetUp,
  mdiWhiteBalanceSunny,
} from '@mdi/js';

/** What a picture's colour says; the palette of the theme gives the colour itself. */
export type PictureRole =
  | 'text'
  | 'muted'
  | 'accent'
  | 'warn'
  | 'bar'
  | 'tab'
  | 'tabSelected'
  /** Runs through the colours of the rainbow. */
  | 'rainbow'
  /** Runs from warm to cold white. */
  | 'whites';

/** A drawing in a square of 24 units. */
type Icon = [path: string, role: PictureRole];

/** A wall panel or a remote with its keys. */
function keypad(width: number, columns: number, rows: number): string {
  const left = (24 - width) / 2;
  const frame = (inset: number, radius: number) => {
    const [w, h] = [width - 2 * (inset + radius), 20 - 2 * (inset + radius)];
    const turn = (x: number, y: number) => `a${radius} ${radius} 0 0 1 ${x * radius} ${y * radius}`;
    return `M${left + inset + radius} ${2 + inset}h${w}${turn(1, 1)}v${h}${turn(-1, 1)}h${-w}${turn(-1, -1)}v${-h}${turn(1, -1)}z`;
  };
  const key = 2.6;
  const keys = Array.from({ length: columns * rows }, (_, index) => {
    const x = left + (width * ((index % columns) + 1)) / (columns + 1) - key / 2;
    const y = 2 + (20 * (Math.floor(index / columns) + 1)) / (rows + 1) - key / 2;
    return `M${x} ${y}h${key}v${key}h${-key}z`;
  });
  return [frame(0, 3), frame(1.8, 1.2), ...keys].join('');
}

const lamp: Icon = [mdiLightbulb, 'accent'];
const lampOff: Icon = [mdiLightbulbOutline, 'muted'];
const whiteLamp: Icon = [mdiLightbulb, 'whites'];
const colourLamp: Icon = [mdiLightbulb, 'rainbow'];
const lamps: Icon = [mdiLightbulbGroup, 'accent'];
const lampsOff: Icon = [mdiLightbulbGroupOutline, 'muted'];
const curtain: Icon = [mdiCurtains, 'accent'];
const curtainClosed: Icon = [mdiCurtainsClosed, 'muted'];
const blind: Icon = [mdiRollerShade, 'accent'];
const blindClosed: Icon = [mdiRollerShadeClosed, 'muted'];

/** Every picture that the screens name, as the built-in themes draw it. */
export const pictures = {
  // Tab bar
  TAB_NOR1: [mdiHomeOutline, 'tab'],
  TAB_NOR2: [mdiLightbulbOutline, 'tab'],
  TAB_NOR3: [mdiCurtainsClosed, 'tab'],
  TAB_NOR4: [mdiMotionSensor, 'tab'],
  TAB_NOR5: [mdiAccountOutline, 'tab'],
  TAB_PRE1: [mdiHome, 'tabSelected'],
  TAB_PRE2: [mdiLightbulb, 'tabSelected'],
  TAB_PRE3: [mdiCurtains, 'tabSelected'],
  TAB_PRE4: [mdiMotionSensor, 'tabSelected'],
  TAB_PRE5: [mdiAccount, 'tabSelected'],

  // Title bar, lists and menus
  ARROW_ICON_LEFT: [mdiChevronLeft, 'bar'],
  ARROW_ICON_DOWN: [mdiMenuDown, 'bar'],
  ADD_ICON: [mdiPlus, 'bar'],
  SET_ICON_MORE: [mdiDotsHorizontal, 'bar'],
  ARROW_ICON_RIGHT: [mdiChevronRight, 'muted'],
  CHOOSE_ICON_PRE: [mdiCheckCircle, 'accent'],
  CHOOSE_ICON_NOR: [mdiCircleOutline, 'muted'],
  TICK_ON: [mdiCheckboxMarked, 'accent'],
  TICK_OFF: [mdiCheckboxBlankOutline, 'muted'],
  ICON_UNREACHED: [mdiBluetoothOff, 'bar'],
  ICON_EMPTY: [mdiInboxOutline, 'muted'],
  PAIXU_ICON: [mdiDragHorizontalVariant, 'muted'],
  DELETE_ICON: [mdiCloseCircle, 'muted'],
  ICON_BIANJI: [mdiPencilOutline, 'text'],
  ICON_NAME: [mdiRenameOutline, 'text'],
  ICON_DELETE: [mdiTrashCanOutline, 'text'],
  ICON_ZQ_DELETE: [mdiPlaylistRemove, 'text'],
  ICON_MOVE: [mdiSwapVertical, 'text'],
  ICON_DISPLAY: [mdiEyeOutline, 'muted'],
  ICON_SECRECY: [mdiEyeOffOutline, 'muted'],
  ZHUTI_ICON_SCAN: [mdiQrcodeScan, 'bar'],
  ICON_TOUCH_NEARBY: [mdiGestureTap, 'accent'],
  NETWORK_JINGGAO_ICON: [mdiAlertCircleOutline, 'warn'],
  LIGHT_ICON_TISHI: [mdiLightbulbQuestionOutline, 'muted'],

  // Homes
  IE_ICON_HOME_TOP: [mdiHomeOutline, 'text'],
  ICON_OFFLINE: [mdiLockOutline, 'muted'],
  ICON_SHARELINE: [mdiShareVariantOutline, 'accent'],
  ICON_XING: [mdiKeyOutline, 'accent'],

  // Lamps in lists, by what they can do
  LAMPGROUP_ICON_ON: lamps,
  LAMPGROUP_ICON_OFF: lampsOff,
  LAMP_ICON_RGB_PRE: colourLamp,
  LAMP_ICON_RGB_NOR: lampOff,
  LAMP_ICON_OTC_PRE: whiteLamp,
  LAMP_ICON_OTC_NOR: lampOff,
  LAMP_ICON_BRIGHT_PRE: lamp,
  LAMP_ICON_BRIGHT_NOR: lampOff,
  LAMP_ICON_ON_PRE: lamp,
  LAMP_ICON_ON_NOR: lampOff,
  LAMP_ICON_OFF: lampOff,
  LAMP_OFFLINE: [mdiLightbulbOffOutline, 'muted'],

  // Lamps of the home tab
  LAMP_RGB_PRE: colourLamp,
  LAMP_RGB_NOR: lampOff,
  LAMP_OTC_PRE: whiteLamp,
  LAMP_OTC_NOR: lampOff,
  LAMP_BRIGHT_PRE: lamp,
  LAMP_BRIGHT_NOR: lampOff,
  LAMP_ON_PRE: lamp,
  LAMP_ON_NOR: lampOff,

  // Lamps of the control panels
  LAMP_ON_BRIGHTG: lamps,
  LAMP_OFF_BRIGHTG: lampsOff,
  LAMP_ON_RGB: colourLamp,
  LAMP_OFF_RGB: lampOff,
  LAMP_ON_OTC: whiteLamp,
  LAMP_OFF_OTC: lampOff,
  LAMP_ON_BRIGHT: lamp,
  LAMP_OFF_BRIGHT: lampOff,
  LAMP_ON: lamp,
  LAMP_OFF: lampOff,

  // Lamps that were found and can be added
  DEVICESE_LAMP_ON_RGB: colourLamp,
  DEVICESE_LAMP_OFF_RGB: lampOff,
  DEVICESE_LAMP_ON_OTC: whiteLamp,
  DEVICESE_LAMP_OFF_OCT: lampOff,
  DEVICESE_LAMP_ON_BRIGHT: lamp,
  DEVICESE_LAMP_OFF_BRIGHT: lampOff,
  DEVICESE_LAMP_ON: lamp,
  DEVICESE_LAMP_OFF: lampOff,

  // Lamps of the commerce edition
  LAMP_GROUP_OPEN: lamps,
  LAMP_GROUP_OFF: lampsOff,
  LAMP_RGB_OPEN: colourLamp,
  LAMP_RGB_OFF: lampOff,
  LAMP_OTC_OPEN: whiteLamp,
  LAMP_OTC_OFF: lampOff,
  LAMP_BRIGHT_OPEN: lamp,
  LAMP_BRIGHT_OFF: lampOff,
  LAMP_ICON_OPEN: lamp,
  LAMP_ICON_OFFLINE: [mdiLightbulbOffOutline, 'muted'],

  // Curtains that open to the sides, and the others
  HOME_ICON_CHUANG: curtain,
  HOME_ICON_CHUANG_PRE: blind,
  HOME_ICON_CHUANG_CLOSE: blindClosed,
  HOME_ICON_CHUANG_OPEN: curtain,
  HOME_ICON_CHUANG_OFF: curtainClosed,
  HOME_ICON_CHUANG1_PRE: curtain,
  HOME_ICON_CHUANG1_CLOSE: curtainClosed,
  HOME_ICON_CHUANG1_OPEN: blind,
  HOME_ICON_CHUANG1_OFF: blindClosed,
  CURTAIN_ICON: curtain,
  CURTAIN_ICON_CLOSE: curtainClosed,
  CURTAIN1_ICON: blind,
  CURTAIN1_ICON_CLOSE: blindClosed,
  CL_ALL_ICON: [mdiCurtains, 'text'],
  CL_ICON_JD: [mdiAngleAcute, 'text'],
  CL_ICON_XZ1: [mdiRotateLeft, 'text'],
  CL_ICON_XZ2: [mdiRotateRight, 'text'],
  CONTROL_CURTAIN_ICON_ON: [mdiArrowExpandHorizontal, 'text'],
  CONTROL_CURTAIN_ICON_OFF: [mdiArrowCollapseHorizontal, 'text'],
  CONTROL_CURTAIN_ICON_UP: [mdiArrowCollapseUp, 'text'],
  CONTROL_CURTAIN_ICON_DOWN: [mdiArrowCollapseDown, 'text'],
  CONTROL_CURTAIN_ICON_STOP: [mdiPause, 'text'],

  // Panels, remotes and sensors
  MBKG2_ICON: [keypad(20, 2, 1), 'text'],
  MBKG3_ICON: [keypad(20, 3, 1), 'text'],
  MBKG4_ICON: [keypad(20, 2, 2), 'text'],
  MBKG6_ICON: [keypad(20, 3, 2), 'text'],
  MBKG8_ICON: [keypad(20, 4, 2), 'text'],
  MBKG4_YKQ_ICON: [keypad(12, 1, 4), 'text'],
  SHEBEI_YKQ_ICON6: [keypad(14, 2, 3), 'text'],
  /** Explains the loops that a key can start. */
  SET_ICON_SCENES: [mdiHelpCircleOutline, 'text'],
  SHEBEI_ICON_YKQ1: [mdiGamepadCircleOutline, 'text'],
  KEY_POWER: [mdiPower, 'text'],
  KEY_RHYTHM: [mdiWeatherSunset, 'text'],
  DEVICE_CGQ_ICON: [mdiMotionSensor, 'text'],

  // Tiles of the home tab
  HOME_ADD_SCENE: [mdiPlus, 'muted'],
  HOME_ICON_ADD: [mdiPlus, 'muted'],
  HOME_HOME_SCENE: [mdiSofaOutline, 'muted'],
  HOME_HOME_SCENE_PRE: [mdiSofa, 'accent'],
  HOME_ICON_MORE: [mdiDotsHorizontal, 'text'],

  // Control of lamps
  CONTROL_LAMP_ICON_RGB: [mdiPalette, 'rainbow'],
  CONTROL_BRIGH_ICON_DARK: [mdiBrightness5, 'muted'],
  CONTROL_BRIGH_ICON_BRIGHT: [mdiBrightness7, 'text'],
  CONTROL_RGB_ICON: [mdiPaletteOutline, 'text'],
  RGB_CW_ICON: [mdiCircleSlice8, 'rainbow'],
  CONTROL_OTC_ICON: [mdiThermometer, 'text'],
  CONTROL_OTC_ICON_SMALL: [mdiMinus, 'text'],
  CONTROL_OTC_ICON_IG: [mdiPlus, 'text'],
  CONTROL_OTC_ICON_LEFT: [mdiMinus, 'text'],
  CONTROL_OTC_ICON_RIGHT: [mdiPlus, 'text'],
  CONTROL_OTC_ICON_UP: [mdiPlus, 'text'],
  CONTROL_OTC_ICON_DOWN: [mdiMinus, 'text'],
  ICON_ZK_UP: [mdiChevronUp, 'text'],
  ICON_ZK_DOWN: [mdiChevronDown, 'text'],
  ICON_ZK_RIGHT: [mdiChevronRight, 'text'],
  ICON_CAMERA: [mdiCamera, 'text'],

  // Control of light heads
  ZDHCJ_ICON_ON: [mdiPower, 'accent'],
  ZDHCJ_ICON_OFF: [mdiPower, 'muted'],
  CONTROL_ICON_LD_PRE: [mdiBrightness7, 'accent'],
  CONTROL_ICON_LD_NORMAL: [mdiBrightness7, 'muted'],
  CONTROL_ICON_SW_PRE: [mdiThermometer, 'accent'],
  CONTROL_ICON_SW_NORMAL: [mdiThermometer, 'muted'],
  CONTROL_ICON_JJ_PRE: [mdiCameraIris, 'accent'],
  CONTROL_ICON_JJ_NORMAL: [mdiCameraIris, 'muted'],
  CONTROL_ICON_SHUIP_PRE: [mdiRotate360, 'accent'],
  CONTROL_ICON_SHUIP_NORMAL: [mdiRotate360, 'muted'],
  CONTROL_ICON_SWING_PRE: [mdiAngleAcute, 'accent'],
  CONTROL_ICON_SWING_NORMAL: [mdiAngleAcute, 'muted'],
  CONTROL_ICON_LEFT: [mdiChevronLeft, 'text'],
  CONTROL_ICON_RIGHT: [mdiChevronRight, 'text'],
  CONTROL_ICON_FZ: [mdiContentCopy, 'text'],
  CONTROL_ICON_ZT: [mdiContentPaste, 'text'],

  // Settings of sensors
  CG_LMD_ICON: [mdiTuneVariant, 'text'],
  CG_CFJG_ICON: [mdiTimerSand, 'text'],
  CGQ_ZDXM_ICON: [mdiTimerOffOutline, 'text'],
  CG_GZD_ICON: [mdiWhiteBalanceSunny, 'text'],
  CG_TJDZ_ICON: [mdiPlaylistPlus, 'text'],
  CG_SXSJD_ICON: [mdiCalendarClockOutline, 'text'],
  CG_ADD_ICON: [mdiPlusCircleOutline, 'accent'],
  CG_TIME_ICON: [mdiClockOutline, 'text'],
  GXY_ICON_CZMS: [mdiAccountCheckOutline, 'text'],
  GXY_ICON_WRMS: [mdiAccountOffOutline, 'text'],
  GYQ_ICON_SB: [mdiMotionSensor, 'accent'],

  // Rhythm of the day
  JELV_1_ICON_PRE: [mdiWeatherSunsetUp, 'accent'],
  JELV_1_ICON_NOR: [mdiWeatherSunsetUp, 'muted'],
  JELV_2_ICON_PRE: [mdiWeatherSunny, 'accent'],
  JELV_2_ICON_NOR: [mdiWeatherSunny, 'muted'],
  JELV_3_ICON_PRE: [mdiWeatherSunsetDown, 'accent'],
  JELV_3_ICON_NOR: [mdiWeatherSunsetDown, 'muted'],
  JELV_4_ICON_PRE: [mdiBed, 'accent'],
  JELV_4_ICON_NOR: [mdiBed, 'muted'],
  JELV_5_ICON_PRE: [mdiWeatherNight, 'accent'],
  JELV_5_ICON_NOR: [mdiWeatherNight, 'muted'],
  QX_ICON_RC: [mdiWeatherSunsetUp, 'text'],
  QX_ICON_ZW: [mdiWeatherSunny, 'text'],
  QX_ICON_RL: [mdiWeatherSunsetDown, 'text'],
  QX_ICON_YM: [mdiBed, 'text'],
  QX_ICON_SM: [mdiWeatherNight, 'text'],
  QX_ICON_RC_NORMAL: [mdiWeatherSunsetUp, 'muted'],
  QX_ICON_ZW_NORMAL: [mdiWeatherSunny, 'muted'],
  QX_ICON_RL_NORMAL: [mdiWeatherSunsetDown, 'muted'],
  QX_ICON_YM_NORMAL: [mdiBed, 'muted'],
  QX_ICON_YANSHI: [mdiPlayCircleOutline, 'accent'],
  XUNHUAN_ICON: [mdiRepeat, 'text'],
  RHYTHM_24_ICON: [mdiHours24, 'text'],

  // Mine tab
  SCENE_ICON: [mdiMovieOpenOutline, 'text'],
  SET_ICON_SIGNAL: [mdiAccessPoint, 'text'],
  SET_ICON_ABOUT: [mdiInformationOutline, 'text'],
  SET_ICON_HELP: [mdiHelpCircleOutline, 'text'],
  SET_ICON_SET: [mdiCogOutline, 'text'],
  SET_ICON_ENERGY: [mdiLightningBoltOutline, 'text'],
  SET_ICON_UPLOAD: [mdiCloudUploadOutline, 'text'],
  LOCATION_MOVE_ICON: [mdiMapMarkerOutline, 'text'],
  ME_ICON_ZDHCJ: [mdiHomeAutomation, 'text'],
  ME_ICON_XN: [mdiHomeSearchOutline, 'text'],
  DISANFANG_ICON: [mdiPuzzleOutline, 'text'],
  LAND_LOGO: [mdiHomeLightbulb, 'accent'],
  LOGO_ICON: [mdiHomeLightbulb, 'accent'],
  /** Of the school's pages. */
  SCHOOL_LOGO_ICON: [mdiSchoolOutline, 'accent'],

  // Gateways and firmware
  DSF_ICON_LAN_ONLINE: [mdiLanConnect, 'accent'],
  DSF_ICON_LAN_OFFLINE: [mdiLanDisconnect, 'muted'],
  DSF_ICON_HOMEKIT_ONLINE: [mdiHomeCircle, 'accent'],
  DSF_ICON_HOMEKIT_OFFLINE: [mdiHomeCircleOutline, 'muted'],
  DSF_ICON_ADD: [mdiPlusCircleOutline, 'accent'],
  POWER_ICON: [mdiChip, 'text'],
  GENGXIN_ICON: [mdiArrowUpBoldCircle, 'accent'],
  SHENGJI_ICON1: [mdiCellphoneArrowDown, 'accent'],
  JIANTOU_ICON: [mdiArrowUpThin, 'accent'],
} satisfies Record<string, Icon>;

export type PictureName = keyof typeof pictures;

/** Files of downloaded themes whose names don't follow from the picture's name. */
const fileNames: Partial<Record<PictureName, string>> = {
  TAB_NOR1: 'home_icon_nor@3x.png',
  TAB_NOR2: 'lamp_icon_nor@3x.png',
  TAB_NOR3: 'chuang_icon_nor@3x.png',
  TAB_NOR4: 'gyq_icon_nor@3x.png',
  TAB_NOR5: 'me_icon_nor@3x.png',
  TAB_PRE1: 'home_icon_pre@3x.png',
  TAB_PRE2: 'lamp_icon_pre@3x.png',
  TAB_PRE3: 'chuang_icon_pre@3x.png',
  TAB_PRE4: 'gyq_icon_pre@3x.png',
  TAB_PRE5: 'me_icon_pre@3x.png',
  LAMP_ICON_BRIGHT_PRE: 'lamp_icon_bright__pre@3x.png',
  LAMP_BRIGHT_NOR: 'lamp_bright__nor@3x.png',
  SET_ICON_SIGNAL: 'set_icon_Signal@3x.png',
  CONTROL_ICON_SWING_PRE: 'control_icon_sw_pre@3x.png',
  CONTROL_ICON_SWING_NORMAL: 'control_icon_sw_normal@3x.png',
  RGB_CW_ICON: 'rgb&cw_icon@3x.png',
  XUNHUAN_ICON: '1xunhuan_icon@3x.png',
  RHYTHM_24_ICON: '24_icon@3x.png',
  DSF_ICON_HOMEKIT_ONLINE: 'dsf_icon_homekite_online@3x.png',
  DSF_ICON_HOMEKIT_OFFLINE: 'dsf_icon_homekite_offline@3x.png',
  MBKG4_YKQ_ICON: 'shebei_icon_ykq@3x.png',
  SHEBEI_YKQ_ICON6: 'shebei_icon_ykq6@3x.png',
  HOME_ICON_CHUANG1_OPEN: 'home_icon_chuang_open@3x.png',
  SCHOOL_LOGO_ICON: 'icon.png',
};

export const pictureFile = (name: PictureName) => fileNames[name] ?? `${name.toLowerCase()}@3x.png`;
