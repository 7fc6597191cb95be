/*
 * Gathers what the settings screen shows from three sources: the stored home, the repeated device
 * list and the replies of the device. `readOut` sets up the listeners before it asks, so no answer
 * can come too early. Replies end in `values.read`; only a missing fade time is put in with
 * `values.choose`, which makes it a change for Save. The list gives the subject and thereby the
 * product, on which the questions about model, sensor and brightness range depend. For a driver
 * these form a chain: first the current, then the range, then the percentages.
 */
import { BleUtil } from '../../../core/ble/BleUtil';
import { int32, reader } from '../../../core/ble/fields';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { isWholeHome } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import type { Screen } from '../../../core/screen/Screen';
import { meshWrite } from '../../../devices/confirmed';
import { LightUtil } from '../../../devices/lamps/LightUtil';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { PinUtil } from '../../../devices/lamps/PinUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { DONE, VALUE } from '../../../mesh/vendor/replyStatus';
import { meshEvents } from '../../../platform/mesh';
import type { AddressText, Bytes, VendorReply } from '../../../platform/mesh/contract';
import { askAll } from '../../common/reading/askAll';
import type { DeviceValues } from '../../common/reading/DeviceValues';
import { followUnits } from '../../common/reading/followUnits';
import { hearDevice } from '../../common/reading/hearDevice';
import { type Driven, percentOf } from '../../common/sensing/sensorCodec';
import type { LevelRange } from '../../common/settings/LevelRange';
import { entryIn, roomAmong } from '../../common/writes/storedUnit';
import { PowerActionUtil } from '../power/PowerActionUtil';
import { type BatteryReport, type LampValues, type Subject, subjectOf, unknownSubject } from './subject';

/** Stands in where nobody has set a fade time yet, and is written at Save. */
export const FIRST_FADE_TIME = 2000;

const readCount = reader(int32);

const BATTERY_REPORT_LENGTH = 7;

/**
 * The charge is in tenths of a percent and the energy in thousandths of a kWh: 875 gives 87.5 and
 * 1500 gives 1.5. A report of another length gives undefined, which clears the battery that was
 * read before.
 */
const readBatteryReport = (data: Bytes): BatteryReport | undefined =>
  data.length === BATTERY_REPORT_LENGTH
    ? { soc: BleUtil.byte2shortBe(data, 0) / 10, energy: BleUtil.byte2intBe(data, 2) / 1000, isOn: data[6] !== 0 }
    : undefined;

/**
 * The part of the screen that is needed here. The state is narrowed to `subject`, so this code
 * can't touch the room or the faults that the user is working on.
 */
type LampScreen = Pick<
  Screen<Routes['DeviceSetting'], { subject: Subject }>,
  'params' | 'state' | 'setState' | 'listen' | 'untilEnd'
> & {
  values: DeviceValues<LampValues>;
  range: LevelRange;
  btAddr: AddressText;
  unit: number;
  row: Driven;
  product: readonly [pid: number, cid: number];
  isOrvine: boolean;
};

/** A group keeps its fade time in the home. So does every lamp of the demo home, with its range. */
function readStored({ params, values, range, btAddr, unit }: LampScreen) {
  const { SAVE_TRANSITION_TIME, MESH_DEMO } = constant;
  if (params.isUpdateGroup) {
    // Ids may be text on one side and numbers on the other, so both are made numbers before they
    // are compared.
    const group = currentNet()?.groups.find(({ groupId }) => Number(groupId) === Number(params.updateControlId));
    // A group without a time gets the first one as a choice, so Save writes it even if the user
    // changes nothing. In the demo home, or if the group isn't found, the default counts as read
    // and isn't written.
    if (group && group.transitionTime === undefined && MESH_DEMO !== 1) {
      values.choose({ transitionTime: FIRST_FADE_TIME });
    } else values.read({ transitionTime: group?.transitionTime ?? SAVE_TRANSITION_TIME });
  } else if (MESH_DEMO === 1) {
    const entry = entryIn(currentNet(), { controlId: btAddr, index: unit });
    const { transitionTime = SAVE_TRANSITION_TIME, maxBrightness = 100 } = entry ?? {};
    values.read({ transitionTime, maxBrightness, minBrightness: 0 });
    // The demo lamp sends no range, so the stored maximum is turned back into a level and handed
    // over as if it had been heard.
    range.hear({ min: 0, max: BleUtil.percent2Level(maxBrightness) });
  }
}

/** A driver's range is a share of the light at its highest current, so its current has to be known first. */
const lacksCurrent = ({ values, product }: LampScreen) => is.isCurrent(...product) && values.now.current === undefined;

/**
 * For a driver this runs twice: the first call asks for the current, and the answer to that calls
 * it again for the range. The orvine edition never asks for the range itself.
 */
function askRange(screen: LampScreen) {
  const { btAddr, unit } = screen;
  if (lacksCurrent(screen)) MeshUtil.getCurrent(btAddr);
  else if (!screen.isOrvine) MeshUtil.lightnessRangeGet(btAddr, unit);
}

function hearRange(screen: LampScreen, range: { min: number; max: number }) {
  const { state, values, product } = screen;
  // `range.hear` comes last because it takes the range in. A range that comes before the product
  // or the current is dropped here, and stays unknown, so it is asked for again.
  if (state.subject === unknownSubject || lacksCurrent(screen) || !screen.range.hear(range)) return;
  values.read({
    minBrightness: percentOf(range.min),
    maxBrightness: MeshUtil.readMaxBrightness(range.max, ...product, values.now.current ?? 0),
  });
}

function hearUnit(screen: LampScreen) {
  const { values, btAddr, unit } = screen;
  hearDevice(screen, btAddr, meshEvents, {
    onLightnessRangeChanged: range => hearRange(screen, range),
    onLightDefaultTransitionTimeChanged({ status, time }) {
      // Only the low byte is compared, since a signed byte may come as a negative number: -1
      // becomes 255. Any other status means that there is no time to read, and the orvine edition
      // then proposes the first one, unless a time is already there.
      if ((status & 0xff) === VALUE) values.read({ transitionTime: time });
      else if (screen.isOrvine && values.now.transitionTime === undefined) {
        values.choose({ transitionTime: FIRST_FADE_TIME });
      }
    },
    onPowerupStateChanged: ({ data }) => values.read({ powerOn: PowerActionUtil.readPowerSetting(data) }),
  });
  hearDevice(screen, btAddr, appEvents, {
    // This changes `product` as well, which prefers the model that was read to the listed one.
    get_pwm_pid: ({ pid }) => values.read({ model: pid }),
    // The current has to be read before `askRange`, which would otherwise ask for the current once
    // more, without end.
    get_current({ current }) {
      values.read({ current });
      if (!screen.range.isKnown) askRange(screen);
    },
    sensor_temp_humidity_setting: ({ data }) => values.read({ battery: readBatteryReport(data) }),
    light_power_setting: ({ data }) => values.read({ power: LightUtil.readLightPower(data, unit) }),
    // DONE only confirms that new pins were taken and carries none, so they are asked for. Any
    // other reply is read as the pins themselves.
    light_pin_status({ data }) {
      if (data[1] === DONE) PinUtil.getPin(btAddr);
      else values.read({ footPositionData: PinUtil.readPin(data) });
    },
  });
}

/**
 * Pins and power are asked of the whole device; the unit's own power is picked out when the reply
 * is read.
 */
function askUnit({ btAddr, unit }: LampScreen) {
  MeshUtil.lightnessTimeGet(btAddr, unit);
  PowerActionUtil.getPowerSetting(btAddr, unit);
  PinUtil.getPin(btAddr);
  LightUtil.getLightPower(btAddr);
}

/** Of a group any member answers. */
export function askTimerMode(screen: LampScreen) {
  const { updateControlId, isUpdateGroup } = screen.params;
  const ask = () =>
    isUpdateGroup ? OrvineUtil.getGroupTimerMode(updateControlId) : OrvineUtil.getTimerMode(screen.btAddr);
  // A reply without a readable mode doesn't count as the answer.
  const isMode = ({ data }: VendorReply) => OrvineUtil.readTimerMode(data) !== undefined;
  askAll(screen, [meshWrite(ask, 'get_orvine_timer_mode', isMode)]);
}

function readTimerMode(screen: LampScreen) {
  // Its lamps have no clock
  if (isDemo()) return screen.values.read({ isTimerOn: false });
  // The whole `row` is passed, not the address alone, because for a group the answers come from
  // its members.
  hearDevice(screen, screen.row, appEvents, {
    get_orvine_timer_mode: ({ data }) => screen.values.read({ isTimerOn: OrvineUtil.readTimerMode(data) }),
  });
  askTimerMode(screen);
}

/** The room that all of them are in, if there is one. */
function commonRoom(units: Subject['units']) {
  // Rooms 3 and 3 give 3, while 3 and 5 give undefined. Units without a room count as a value too,
  // so one of them among others in room 3 also gives undefined.
  const rooms = new Set(units.map(({ group }) => roomAmong(group)));
  return rooms.size === 1 ? [...rooms][0] : undefined;
}

/** What to ask next depends on the product, which only the list tells. */
function followList(screen: LampScreen, isLampUnit: boolean) {
  // The list comes again and again, so these two keep the model and the sensor from being asked
  // more than once per visit.
  let hasAskedModel = false;
  let pinged: string | undefined;
  screen.listen(meshEvents, 'onPingStatusVendorHandler', ({ btAddrStr, data }) => {
    if (btAddrStr === pinged && data) screen.values.read({ sensorNum: readCount(data) });
  });
  followUnits(screen, 'all_devices', rows => {
    const subject = subjectOf(rows, screen.params);
    // A device that misses one report is still the one that is edited
    if (subject.units.length === 0) return;
    // Each report builds a new subject, so identity would always differ. Comparing the contents
    // spares the screen a redraw when nothing has changed.
    if (JSON.stringify(subject) !== JSON.stringify(screen.state.subject)) screen.setState({ subject });
    // Opened from the whole home, the route names no real room, so it is taken from the units.
    if (isWholeHome(screen.params.roomId)) screen.values.read({ roomId: commonRoom(subject.units) });

    // The listed product is put in first and what was read is spread over it, so a model that was
    // already heard isn't overwritten.
    if (!hasAskedModel && is.isLightChangePid(subject.pid, subject.cid)) {
      hasAskedModel = true;
      // Until it has told what it was turned into
      screen.values.read({ model: subject.pid, ...screen.values.asRead });
      MeshUtil.getPwm5Pid(screen.btAddr);
    }
    if (!pinged && subject.sensorLamp) {
      pinged = subject.sensorLamp;
      MeshUtil.pingSingleDevice(pinged);
    }
    // Asked again with each list until the range is known, which makes up for a lost answer.
    if (isLampUnit && !screen.range.isKnown) askRange(screen);
  });
}

/** Fills the screen from the home, the list of devices and the device's own answers. Nothing is written. */
export function readOut(screen: LampScreen) {
  const { isUpdateGroup, updateApperanceType } = screen.params;
  const isLamp = updateApperanceType === constant.LIGHT_TYPE;
  // A group has no address of its own to hear from or ask, so its values come from the home and
  // the list. A single device that isn't a lamp is heard, but isn't asked the lamp questions.
  if (!isUpdateGroup) hearUnit(screen);
  if (isLamp) readStored(screen);
  if (isLamp && !isUpdateGroup) askUnit(screen);
  followList(screen, isLamp && !isUpdateGroup);
  if (screen.isOrvine) readTimerMode(screen);
}
