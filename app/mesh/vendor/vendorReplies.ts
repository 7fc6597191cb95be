/*
 * Takes each vendor message from the mesh and turns it into events for the screens, and for some
 * replies into toasts, stored values or further messages. `onVendorDataReceived` makes the bytes
 * unsigned and picks a handler by opcode; the brand's opcode leads to a second table, by first
 * byte. Handlers are built by `pass`, which hands on the whole reply, or `tell`, which reads it
 * first, or are written out where more has to happen. They all count on bytes of 0 to 255, so they
 * must be reached through that entry point.
 */
import { BleUtil } from '../../core/ble/BleUtil';
import { after, fields, reader, uint8, uint16 } from '../../core/ble/fields';
import { constant } from '../../core/constant';
import { type AppEvents, appEvents } from '../../core/events';
import { currentNet, editNet } from '../../core/home/homes';
import type { NetEntry } from '../../core/home/homeTypes';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { toastShort } from '../../core/screen/ToastUtil';
import type { Bytes, VendorReply } from '../../platform/mesh/contract';
import { isCutOff } from '../buttons/configLayout';
import { readLegacyButtons } from '../buttons/legacyButtons';
import { UmbrixSwitchBtnConfig } from '../buttons/UmbrixSwitchBtnConfig';
import { pingSingleDevice } from '../joining';
import { sendDeviceConfigChanged } from '../settings/driverSettings';
import { getGatewayKey } from '../settings/gatewaySettings';
import { DONE, VALUE, valueReader } from './replyStatus';
import { sourceAddress } from './source';

type Handler = (reply: VendorReply) => void;

/** Events that carry the whole reply: who listens reads it. */
type ReplyEvent = { [Name in keyof AppEvents]: AppEvents[Name] extends VendorReply ? Name : never }[keyof AppEvents];

/**
 * Builds a handler that emits the events in the order given. They all carry the same reply object,
 * so a listener that changed it would change it for the next.
 */
const pass =
  (...events: ReplyEvent[]): Handler =>
  reply => {
    for (const event of events) appEvents.emit(event, reply);
  };

type From = Pick<VendorReply, 'addr' | 'srcType'>;

/** Events that carry what a reply holds, beside its sender. */
type ValueEvent = { [Name in keyof AppEvents]: AppEvents[Name] extends From ? Name : never }[keyof AppEvents];

/** Tells what a reply holds; one that can't be read tells nothing. */
const tell =
  <Name extends ValueEvent>(
    event: Name,
    read: (data: Bytes) => Omit<AppEvents[Name], keyof From> | undefined,
  ): Handler =>
  reply => {
    // What is read is an object, so a field of 0 is still told; only `undefined` keeps the event
    // back.
    const value = read(reply.data);
    if (value) appEvents.emit(event, { ...from(reply), ...value } as AppEvents[Name]);
  };

const succeeded = () => toastShort(I18n.t('toast28'));

/**
 * Leaves out the opcode and the raw bytes, so that events with read values hold nothing but those
 * and the sender.
 */
const from = ({ addr, srcType }: VendorReply) => ({ addr, srcType });

/** [22, status, 1 a key is wanted]. Only a gateway of this home is given one. */
function handleGatewayKey(reply: VendorReply) {
  const [, status, isWanted] = reply.data;
  const btAddr = sourceAddress(reply);
  // Used twice: on the current home to decide, and inside `editNet` on the home being edited, so
  // that the mark lands there. The kind is compared too, because several entries may share one
  // address.
  const gatewayOf = (net?: NetEntry) =>
    net?.devices.find(device => device.btAddr === btAddr && device.apperanceType === constant.GATE_WAY);

  if (!gatewayOf(currentNet())) return;
  // [22, 254, 1] fetches a key and marks nothing yet. [22, 0], a finished write, and [22, 254, 0],
  // a key already there, both set the mark. Any other status does neither.
  if (status === VALUE && isWanted === 1) getGatewayKey(btAddr);
  if (status === DONE || (status === VALUE && isWanted === 0)) {
    editNet(net => {
      const gateway = gatewayOf(net);
      if (gateway) gateway.isPublicKey = true;
    });
  }
}

/**
 * Tells something only when the status is 254: [31, 254, 0x34, 0x12] gives 0x1234, while [31, 0]
 * gives nothing and is left to the rest of `handleProductId`.
 */
const tellProductId = tell('get_pwm_pid', valueReader(fields({ pid: uint16 })));

/** A product id, or that a new one was taken. */
function handleProductId(reply: VendorReply) {
  tellProductId(reply);
  if (reply.data[1] !== DONE) return;
  const btAddr = sourceAddress(reply);
  // Noted before the ping and the message go out, so it is in place when their answers come.
  constant.CHANGE_PID_MAC = btAddr;
  pingSingleDevice(btAddr);
  sendDeviceConfigChanged(btAddr);
}

/**
 * The fields follow one another after the first byte, at bytes 1, 3, 5 and 7, so nine bytes are
 * needed. `onMotion` isn't told to anybody but has to be read, or the two fields after it would be
 * taken from the wrong place.
 */
const readPanelSettings = reader(
  fields({ backLight: after(1, uint16), onMotion: uint16, vibration: uint16, motionDuration: uint16 }),
);

/**
 * One reply becomes three events, all or none: if the last field is cut off, the first isn't told
 * either.
 */
function handlePanelSettings(reply: VendorReply) {
  const settings = readPanelSettings(reply.data);
  if (!settings) return;
  appEvents.emit('bg_normal_level', { ...from(reply), level: BleUtil.zqLevel2Percent(settings.backLight) });
  appEvents.emit('motion_duration', { ...from(reply), duration: settings.motionDuration });
  appEvents.emit('switch_vibrate', { ...from(reply), level: settings.vibration });
}

/** Answers of the brand's own op, by their first byte. */
const brandReplies: Record<number, Handler> = {
  // The records start after the first byte and the status.
  2: reply => {
    const buttonSettings = readLegacyButtons(reply.data.slice(2));
    if (buttonSettings) appEvents.emit('get_button_settings', { ...from(reply), buttonSettings });
  },
  11: handlePanelSettings,
  14: tell(
    'bg_time',
    reader(after(2, fields({ startHour: uint8, startMinute: uint8, endHour: uint8, endMinute: uint8 }))),
  ),
  22: handleGatewayKey,
  25: tell('get_link_scene', reader(after(1, fields({ status: uint8, mode: uint8, sceneId: uint16 })))),
  // Any other status leaves the stored value as it was.
  28: ({ data: [, status] }) => {
    if (status === DONE) SyncStorage.putValue('isGateWayServerConfig', 'false');
  },
  31: handleProductId,
  34: pass('sw_led_color'),
  37: tell('get_current', valueReader(fields({ current: uint16 }))),
  39: succeeded,
  42: tell('get_indicator_led', reader(after(1, fields({ status: uint8, onOff: uint8 })))),
  44: succeeded,
  52: pass('gorlavi_mode_status'),
  64: pass('hard_fault'),
  67: pass('light_pin_status'),
  70: pass('switch_lock_time'),
  73: pass('switch_lock_state'),
  83: pass('get_light_freq'),
  88: pass('gorlavi_mode_status'),
  91: pass('switch_bg_rgb'),
  95: pass('vovirod_fyrdal_lux'),
  113: pass('septum_sensor_setting'),
  116: pass('zelto24g_sensor_setting'),
  127: pass('switch_lc_rgb'),
  135: pass('low_power_operating_status'),
};

/** The answer to a written configuration. */
function tellStatus(reply: VendorReply) {
  // The reply is this one byte, already unsigned, so -6 is shown as 250.
  const [status] = reply.data;
  if (status === 9) toastShort(I18n.t('switch_button_setting_error1'));
  else if (status !== DONE) toastShort(I18n.t('switch_button_setting_error2') + status);
  // A classroom's home page tells it itself
  else if (constant.THEME_UID !== constant.EDUCATE_THEME_UID) succeeded();
  // Sent whatever the status and also when no toast was shown, so a screen that waits for the end
  // of a write hears of it.
  appEvents.emit('button_setting_status', { ...from(reply), status });
}

/** The configuration of a button or sensor, or the status of a write. */
function handleConfig(reply: VendorReply) {
  // A single byte is the status of a write, so it mustn't be measured as a configuration. A longer
  // reply that is cut off is dropped before any event goes out.
  if (reply.data.length > 1 && isCutOff(reply.data)) return;
  pass('get_orvine_sensor', 'get_sensor_setting')(reply);
  if (reply.data.length === 0) return;
  if (reply.data.length === 1) return tellStatus(reply);
  const setting = UmbrixSwitchBtnConfig.read(reply.data);
  // A reply that holds no button's setting, as [3, 255, 0], is told with an empty list and not
  // kept back: it is an answer too.
  appEvents.emit('get_button_setting', { ...from(reply), buttonSetting: setting ? [setting] : [] });
}

/**
 * The keys are unsigned 16-bit numbers, matching the mask in `onVendorDataReceived`: -5 is found
 * as 65531.
 */
const repliesByOpcode: Record<number, Handler> = {
  32768: pass('sensor_temp_humidity_setting'),
  // An empty reply or an unknown first byte finds no handler and is dropped, unlike an unknown
  // opcode, which is still passed on.
  32773: reply => brandReplies[reply.data[0]]?.(reply),
  32780: pass('gate_way_setting'),
  32782: pass('get_orvine_timer_mode'),
  32788: pass('robot_setting'),
  32801: pass('light_chase_setting'),
  // What an older panel's four buttons do, unasked: no answer to who edits them, so it goes without an address
  36866: ({ data }) => {
    // Fewer than four settings, or records that can't be read, tell nothing.
    const buttonSetting = readLegacyButtons(data);
    if (buttonSetting?.length === 4) appEvents.emit('get_button_setting', { addr: [], srcType: 0, buttonSetting });
  },
  65491: pass('get_orvine_energy_setting', 'light_power_setting'),
  65493: pass('get_orvine_energy_data'),
  65525: pass('get_robot_data'),
  [UmbrixSwitchBtnConfig.BTN_FUNC_RET]: handleConfig,
  [UmbrixSwitchBtnConfig.BTN_FUNC_BTN_CONFIG_GET]: reply =>
    appEvents.emit('get_button_config', { ...from(reply), config: reply.data }),
};

/** Tells the screens what a device answered. They get its bytes as 0 to 255. */
export function onVendorDataReceived(received: VendorReply) {
  // A copy, so the received message keeps its signed bytes. Without the mask a first byte of -121
  // would miss its handler at 135, and a status of -2 would never equal `VALUE`.
  const reply = { ...received, data: received.data.map(byte => byte & 0xff) };
  const handle = repliesByOpcode[reply.opcode & 0xffff] ?? pass('get_orvine_sensor');
  handle(reply);
}
