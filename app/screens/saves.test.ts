import { constant } from '../core/constant';
import { appEvents } from '../core/events';
import { defaultRhythm } from '../core/home/groups';
import { currentNet } from '../core/home/homes';
import type { Screen } from '../core/screen/Screen';
import { CurtainUtil } from '../devices/CurtainUtil';
import { EducateUtil } from '../devices/EducateUtil';
import { LightUtil } from '../devices/lamps/LightUtil';
import { OrvineUtil } from '../devices/lamps/OrvineUtil';
import { SensorUtil } from '../devices/SensorUtil';
import { type Rgb, SwitchUtil } from '../devices/SwitchUtil';
import { OrvineLight } from '../editions/orvine/batch/OrvineLight';
import { EnergyStatistics } from '../editions/orvine/energy/EnergyStatistics';
import { configOf } from '../editions/orvine/plan/dayPlan';
import { EditOrvineSensor } from '../editions/orvine/plan/EditOrvineSensor';
import { EducateSceneDetails } from '../editions/school/scenes/EducateSceneDetails';
import { MeshUtil } from '../mesh/MeshUtil';
import { astroTexts } from '../mesh/rhythm/astro';
import { groupRow } from '../mesh/units/rows';
import * as location from '../platform/location';
import { defaultPoints } from '../platform/mesh/simulated/acting/rhythm';
import { faults } from '../platform/mesh/simulated/faults';
import { simulation } from '../platform/mesh/simulated/simulation';
import { GROUPS } from '../platform/mesh/simulated/starting/home';
import { NETWORKS, SCENES } from '../platform/mesh/simulated/startingWorld';
import { mesh } from '../platform/mesh/simulated/testing';
import { HABITS } from '../platform/mesh/simulated/untidiness';
import { FINAL } from './colour/lamp';
import { allDay, PeriodKind, periodBetween } from './common/period/period';
import { sceneIn } from './common/scenes/scenes';
import { handedOn, rowsOf } from './common/settings/testing';
import { choosing } from './common/targets/testing';
import { liesOf, type SavingScreen } from './common/writes/testing';
import { BeaconConfig } from './gateways/beacons/BeaconConfig';
import { GateWayIPSetting } from './gateways/GateWayIPSetting';
import { GateWayMoreSetting } from './gateways/GateWayMoreSetting';
import { GateWayServerSetting } from './gateways/GateWayServerSetting';
import { WirelessSetting } from './gateways/WirelessSetting';
import { VovirodSensor } from './lamps/desk/VovirodSensor';
import { GateWayMethodSetting } from './networks/gateway/GateWayMethodSetting';
import { RoomSetting } from './networks/rooms/RoomSetting';
import { Rhythm } from './rhythm/Rhythm';
import { RhythmNew } from './rhythm/RhythmNew';
import { RhythmSyncDevices } from './rhythm/RhythmSyncDevices';
import { samples } from './samples';
import { DevicesSceneQuick } from './scenes/DevicesSceneQuick';
import { EditScene } from './scenes/EditScene';
import { EditGroup } from './scenes/groups/EditGroup';
import { SceneDetails } from './scenes/SceneDetails';
import { SensorValue } from './sensors/choosing/sensorValues';
import { EditW7Sensor } from './sensors/lamps/EditW7Sensor';
import { EditZeltoSensor } from './sensors/lamps/EditZeltoSensor';
import { EditSensor } from './sensors/motion/EditSensor';
import { sensorRows } from './sensors/motion/sensorRows';
import { EditSeptumSensor } from './sensors/presence/detection/EditSeptumSensor';
import { EditSensorNew } from './sensors/presence/EditSensorNew';
import { linkedScene } from './sensors/presence/link';
import { EditSensorExist } from './sensors/presence/modes/ModeScreen';
import { modeRows } from './sensors/presence/modes/modeRows';
import { presenceRows } from './sensors/presence/presenceRows';
import { lit } from './sensors/presence/testing';
import { SyncDevices } from './settings/copy/SyncDevices';
import { SyncLightSetting } from './settings/copy/SyncLightSetting';
import { AngleSetting } from './settings/curtains/AngleSetting';
import { DeviceSetting } from './settings/device/DeviceSetting';
import { deviceRows } from './settings/device/deviceRows';
import { CurrentSelect } from './settings/driver/CurrentSelect';
import { FrequencySelect } from './settings/driver/FrequencySelect';
import { LightLoadSetting } from './settings/driver/LightLoadSetting';
import { PinSetting } from './settings/driver/PinSetting';
import { PowerAction } from './settings/power/PowerAction';
import { PowerActionType } from './settings/power/PowerActionUtil';
import { OrvineRemoteSelectGroup } from './switches/keys/OrvineRemoteSelectGroup';
import { SwitchButtonSetting } from './switches/keys/SwitchButtonSetting';
import { DazzlingLight } from './switches/options/DazzlingLight';
import { LockSetting } from './switches/options/LockSetting';
import { SwitchBgColor } from './switches/options/SwitchBgColor';
import { SwitchSetting } from './switches/panel/SwitchSetting';
import { EditTimer } from './timers/EditTimer';

/** Has the row's functions know their screen. */
const row =
  <Opened extends Screen<unknown>>(screen: SavingScreen<Opened>) =>
  () =>
    liesOf(mesh.habits.length > 0 ? { ...screen, prepare: () => prepareUntidily(screen.prepare) } : screen);

/** A lamp leaves. Devices that are busy refuse what would have got lost, and take it when it is repeated. */
function prepareUntidily(prepare?: () => unknown) {
  simulation.otherPhone.deleteDevice('Mirror lamp');
  faults.isBusy = () => false;
  prepare?.();
  if (mesh.habits.includes('refusesOnce')) faults.isBusy = () => faults.isMessageLost();
}

const sensorLamp: Pick<SavingScreen<EditOrvineSensor>, 'Class' | 'network' | 'params' | 'prepare'> = {
  Class: EditOrvineSensor,
  network: NETWORKS.warehouse,
  params: addressOf => ({ ...samples.EditOrvineSensor, controlId: addressOf('Aisle 1'), updateOnOff: true }),
  prepare() {
    simulation.device('Aisle 1').units[0].settings.levelRange = { min: 6000, max: 52000 };
  },
};

/**
 * Every screen that writes to devices: what it is opened with, an edit as the user makes it, and how it is saved. Each
 * is tried with every single message lost in turn.
 */
const screens = {
  'the broker of a gateway': row({
    Class: GateWayMoreSetting,
    params: addressOf => ({ btAddr: addressOf('Wi Fi gateway'), gateWayType: 2 }),
    edit: screen => screen.broker.type('new.test'),
    save: screen => screen.finish(),
  }),
  'the broker of a bridge': row({
    Class: GateWayServerSetting,
    network: NETWORKS.showroom,
    params: addressOf => ({ btAddr: addressOf('Bridge') }),
    edit: screen => screen.broker.type('new.test'),
    save: screen => screen.confirm(),
  }),
  'the signal threshold of the network': row({
    Class: WirelessSetting,
    params: () => undefined,
    edit: screen => screen.pick(-90),
    save: screen => screen.finish(),
  }),
  'the address of a gateway': row({
    Class: GateWayIPSetting,
    params: addressOf => ({
      ...{ btAddr: addressOf('Platform gateway'), gateWayType: 1, methodType: 1, ipType: 1, key: 'gateway' },
    }),
    prepare() {
      const { settings } = simulation.device('Platform gateway');
      Object.assign(settings, { ip: [192, 168, 1, 50, 192, 168, 1, 1, 255, 255, 255, 0], connection: [1] });
    },
    edit: screen => screen.type({ ipAddress: '192.168.1.7', router: '192.168.1.1', subnetMask: '255.255.255.0' }),
    save: screen => screen.finish(),
  }),
  'the rhythm of a lamp': row({
    Class: RhythmNew,
    params: addressOf => ({ controlId: addressOf('Sun lamp'), unitIndex: 0, isGroup: false }),
    prepare() {
      simulation.device('Sun lamp').units[0].settings.astroPoints = [...defaultPoints];
    },
    edit(screen) {
      screen.moveHandle(300, 0);
      screen.editPoint(1);
      screen.setLevel(80, FINAL);
    },
    save: screen => screen.done(),
  }),
  'the rhythm of a group': row({
    Class: RhythmNew,
    params: () => ({ controlId: GROUPS.deskSpots, unitIndex: 0, isGroup: true }),
    prepare() {
      // The home knows of none
      for (const name of ['Spot left', 'Spot right']) simulation.device(name).units[0].settings.rhythm = 0;
    },
    edit(screen) {
      screen.pressSwitch();
      screen.moveHandle(300, 0);
    },
    save: screen => screen.done(),
  }),
  'a rhythm that follows the sun': row({
    Class: Rhythm,
    params: addressOf => ({ ...samples.Rhythm, controlId: addressOf('Sun lamp') }),
    prepare() {
      simulation.device('Sun lamp').units[0].settings.astroPoints = [...defaultPoints];
    },
    edit: screen => screen.setBedtime(23 * 60),
    save: screen => screen.done(),
  }),
  'the senses of a desk lamp': row({
    Class: VovirodSensor,
    params: addressOf => ({ ...samples.VovirodSensor, btAddr: addressOf('Reading lamp') }),
    prepare() {
      const [upLight, downLight] = simulation.device('Reading lamp').units;
      upLight.settings.sensors = { 2: { sensitivity: 15, onoff: 0 } };
      upLight.settings.motionStep = downLight.settings.motionStep;
    },
    edit: [
      screen => screen.values.choose({ isLightSensor: true }),
      screen => screen.values.choose({ interval: 90 }),
      screen => screen.values.choose({ period: { ...allDay, kind: PeriodKind.NIGHT } }),
      screen => screen.chooseLight(0, { isTicked: true, level: 80 }),
      screen => screen.chooseLight(0, { isTicked: true, finalLevel: 5 }),
      screen => screen.chooseLight(1, { isTicked: false }),
    ],
    save: screen => screen.save(),
    unanswered: ['levelSet', 'onoffSet', 'dynamicDayNightSet', 'vendorSend ["Reading lamp",0,5,[94]]'],
  }),
  'the plan of a sensor lamp': row({
    ...sensorLamp,
    edit: [
      screen => screen.form.choose({ t1StartTime: 30 }),
      screen => screen.form.choose({ photoFlag: true, luxMin: 7 }),
      screen => screen.form.choose({ detectionArea: 25 }),
      screen => screen.form.choose({ t3NormalLevel: 15 }),
      screen => screen.form.choose({ controlTimeout: 900 }),
    ],
    save: screen => screen.save(),
  }),
  'the output of a sensor lamp': row({
    ...sensorLamp,
    edit: screen => rowsOf(() => screen.cards()).slide('orvine_output_setting', 60),
    save: screen => screen.save(),
    unanswered: ['levelSet'],
  }),
  'the energy that a lamp records': row({
    Class: EnergyStatistics,
    network: NETWORKS.warehouse,
    params: addressOf => ({ ...samples.EnergyStatistics, controlId: addressOf('Aisle 1') }),
    prepare: () => OrvineUtil.setEnergySetting(mesh.addressOf('Aisle 1'), true, 60, true, 40),
    edit: [
      screen => screen.typePower('18'),
      screen => screen.values.choose({ interval: { value: 30, name: '30min' } }),
      screen => screen.values.choose({ motionOnOff: false }),
      screen => screen.values.choose({ onOff: false }),
    ],
    save: screen => screen.save(),
  }),
  'the child lock of a panel': row({
    Class: LockSetting,
    params: addressOf => ({ ...samples.LockSetting, btAddr: addressOf('Kitchen panel') }),
    prepare() {
      Object.assign(simulation.device('Kitchen panel').settings, { 70: [22, 0, 6, 0], 73: [255] });
    },
    edit: screen => screen.choosePeriod(periodBetween(21, 0, 7, 0)),
    save: screen => screen.save(),
  }),
  'motion and daylight at a lamp': row({
    Class: EditZeltoSensor,
    params: addressOf => ({ controlId: addressOf('Pantry lamp'), unitIndex: 0, isGroup: false }),
    edit: [
      screen => screen.form.choose({ holdTime: 180 }),
      screen => screen.form.choose({ standByPeriod: 60 }),
      screen => screen.form.choose({ standByDimLevel: 10 }),
      screen => screen.form.choose({ photoFlag: false }),
      screen => screen.form.choose({ daylightSensor: 7 }),
      screen => screen.form.choose({ detectionArea: 100 }),
    ],
    save: screen => screen.save(),
  }),
  'the two steps of a lamp': row({
    Class: EditW7Sensor,
    params: addressOf => ({ controlId: addressOf('Pantry lamp'), unitIndex: 0, isGroup: false, name: 'Pantry lamp' }),
    edit: [
      screen => screen.form.choose({ step1Time: 90 }),
      screen => screen.form.choose({ step1Level: 70 }),
      screen => screen.form.choose({ step2Time: 25 }),
      screen => screen.form.choose({ step2Level: 20 }),
    ],
    save: screen => screen.save(),
  }),
  'motion and daylight at the lamps of a group': row({
    Class: EditZeltoSensor,
    params: () => ({ controlId: GROUPS.nightLights, unitIndex: 0, isGroup: true }),
    edit: screen => screen.form.choose({ holdTime: 180, detectionArea: 100 }),
    save: screen => screen.save(),
  }),
  'the two steps of a group’s lamps': row({
    Class: EditW7Sensor,
    params: () => ({ controlId: GROUPS.nightLights, unitIndex: 0, isGroup: true, name: 'Night lights' }),
    edit: screen => screen.form.choose({ step1Time: 90 }),
    save: screen => screen.save(),
  }),
  'the plan of a group’s lamps': row({
    Class: EditOrvineSensor,
    network: NETWORKS.warehouse,
    params: () => ({ ...samples.EditOrvineSensor, controlId: 160, isGroup: true, updateOnOff: true }),
    edit: screen => screen.form.choose({ t1StartTime: 30 }),
    save: screen => screen.save(),
  }),
  'the energy that a group records': row({
    Class: EnergyStatistics,
    network: NETWORKS.warehouse,
    params: () => ({ ...samples.EnergyStatistics, controlId: 160, isGroup: true }),
    prepare: () => OrvineUtil.setGroupEnergySetting(160, true, 60, true, 40),
    edit: screen => screen.typePower('18'),
    save: screen => screen.save(),
  }),
  'an energy setting that is copied': row({
    Class: OrvineLight,
    network: NETWORKS.warehouse,
    params: addressOf => ({
      ...{ controlId: addressOf('Aisle 1'), unitIndex: 0, type: 'syncEnergy' as const },
      syncInfo: { onOff: true, time: 30, motionOnOff: false, power: 18 },
    }),
    edit: screen => choosing(screen.chooser).press('High bays'),
    save: screen => screen.confirm(),
  }),
  'the plan and the output of a group with a silent lamp': row({
    Class: EditOrvineSensor,
    network: NETWORKS.warehouse,
    params: () => ({ ...samples.EditOrvineSensor, controlId: 160, isGroup: true, updateOnOff: true }),
    prepare() {
      simulation.silence('High bay 2');
      simulation.device('High bay 1').units[0].settings.levelRange = { min: 0, max: 52000 };
    },
    edit: [
      screen => rowsOf(() => screen.cards()).slide('orvine_output_setting', 60),
      screen => screen.form.choose({ t1StartTime: 30 }),
    ],
    save: screen => screen.save(),
    unanswered: ['levelSetGroup'],
  }),
  'the clock and the name of a group with a silent lamp': row({
    Class: DeviceSetting,
    network: NETWORKS.warehouse,
    params: () => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: 160, updateName: 'High bays', isUpdateGroup: true, roomId: 1 },
    }),
    prepare() {
      simulation.silence('High bay 2');
      constant.THEME_UID = constant.ORVINE_THEME_UID;
    },
    edit: [
      screen => rowsOf(() => deviceRows(screen)).turn('robot_timer', false),
      screen => rowsOf(() => deviceRows(screen)).type('name', 'Tall lamps'),
    ],
    save: screen => screen.save(),
  }),
  'the fade time and the name of a group with a silent lamp': row({
    Class: DeviceSetting,
    params: () => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: GROUPS.sofaLights, updateName: 'Sofa lights', isUpdateGroup: true, roomId: 1 },
    }),
    prepare: () => simulation.silence('Sofa right'),
    edit: [
      screen =>
        rowsOf(() => deviceRows(screen))
          .press('switch_light_time')
          .callback(800),
      screen => rowsOf(() => deviceRows(screen)).type('name', 'Couch'),
    ],
    save: screen => screen.save(),
  }),
  'the fade time of a group': row({
    Class: DeviceSetting,
    params: () => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: GROUPS.sofaLights, updateName: 'Sofa lights', isUpdateGroup: true, roomId: 1 },
    }),
    edit: screen =>
      rowsOf(() => deviceRows(screen))
        .press('switch_light_time')
        .callback(800),
    save: screen => screen.save(),
  }),
  'the name and room of a lamp': row({
    Class: DeviceSetting,
    params: addressOf => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: addressOf('Bedroom lamp'), updateName: 'Bedroom lamp', roomId: 2 },
    }),
    edit(screen) {
      const rows = rowsOf(() => deviceRows(screen));
      rows.type('name', 'Lamp over the top of the bed');
      rows.press('room').callback(3);
    },
    save: screen => screen.save(),
  }),
  'a key and its name': row({
    Class: SwitchButtonSetting,
    params: addressOf => ({ ...samples.SwitchButtonSetting, btAddr: addressOf('Living room panel'), buttonChoose: 4 }),
    prepare() {
      const sofa = { controlId: 160, index: 0, isGroup: true, apperanceType: 'light' };
      MeshUtil.buttonSetting(mesh.addressOf('Living room panel'), [sofa], 3, constant.BTN_FUNC_ON, 3, true, false);
    },
    edit(screen) {
      screen.typeName('Evening in the garden');
      screen.edit({ func: constant.BTN_FUNC_OFF });
    },
    save: screen => screen.confirm(),
  }),
  'a plan that is copied': row({
    Class: OrvineLight,
    network: NETWORKS.warehouse,
    params: addressOf => ({
      ...{ controlId: addressOf('Aisle 1'), unitIndex: 0, type: 'sync' as const },
      syncInfo: configOf({ motionFlag: true, photoFlag: false, t1StartTime: 30, maxBrightness: 80 }, true),
    }),
    edit: screen => choosing(screen.chooser).press('High bays', 'Dock 1'),
    save: screen => screen.confirm(),
  }),
  'the lamps that a lamp tells of motion': row({
    Class: OrvineLight,
    network: NETWORKS.warehouse,
    params: addressOf => ({ ...samples.OrvineLight, controlId: addressOf('Aisle 1') }),
    edit: screen => choosing(screen.chooser).press('Aisle 2'),
    save: screen => screen.confirm(),
  }),
  'the light of a lamp': row({
    Class: DeviceSetting,
    params: addressOf => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: addressOf('Bedroom lamp'), updateName: 'Bedroom lamp', roomId: 2 },
    }),
    prepare() {
      simulation.device('Bedroom lamp').units[0].settings.levelRange = { min: 655, max: 45850 };
    },
    edit(screen) {
      const rows = rowsOf(() => deviceRows(screen));
      rows.slide('max_brightness', 60);
      rows.press('switch_light_time').callback(800);
    },
    save: screen => screen.save(),
  }),
  'the model of a driver': row({
    Class: DeviceSetting,
    params: addressOf => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: addressOf('Spotlights'), updateName: 'Spotlights', roomId: 4 },
    }),
    edit: screen =>
      rowsOf(() => deviceRows(screen))
        .press('model_select')
        .callback(81),
    save: screen => screen.save(),
    // The home names the new product's units when it meets them. By then the screen has closed.
    unanswered: ['storeUnitName'],
  }),
  'the name and room of a group': row({
    Class: DeviceSetting,
    params: () => ({
      ...samples.DeviceSetting,
      ...{ updateControlId: GROUPS.sofaLights, updateName: 'Sofa lights', isUpdateGroup: true, roomId: 1 },
    }),
    edit(screen) {
      const rows = rowsOf(() => deviceRows(screen));
      rows.type('name', 'Couch in the corner by the TV');
      rows.press('room').callback(2);
    },
    save: screen => screen.save(),
  }),
  'a motion sensor and its lamp': row({
    Class: EditSensor,
    params: addressOf => ({ btAddr: addressOf('Wardrobe sensor'), name: 'Wardrobe sensor', isLine: 1, callback() {} }),
    edit: [
      screen =>
        rowsOf(() => sensorRows(screen).below).setPeriod('effective_period', { ...allDay, kind: PeriodKind.NIGHT }),
      screen => screen.values.choose({ offTime: 90 }),
      screen => screen.values.choose({ interval: 20 }),
      screen => screen.values.choose({ sensitivity: 2 }),
    ],
    save: screen => screen.save(),
  }),
  'a motion sensor with a new lamp': row({
    Class: EditSensor,
    params: addressOf => ({ btAddr: addressOf('Wardrobe sensor'), name: 'Wardrobe sensor', isLine: 1, callback() {} }),
    edit(screen) {
      screen.chooseTargets();
      if (!screen.targets.now) return;
      appEvents.emit('change_sensor_devices', [lit('Bedroom lamp')]);
      // What a silent lamp had isn't taken over
      screen.values.choose({ offTime: 90, interval: 5 });
    },
    save: screen => screen.save(),
    unanswered: ['vendorSend ["Wardrobe sensor",0,5,[16,'],
  }),
  'a motion sensor with a group': row({
    Class: EditSensor,
    params: addressOf => ({ btAddr: addressOf('Wardrobe sensor'), name: 'Wardrobe sensor', isLine: 1, callback() {} }),
    edit(screen) {
      screen.chooseTargets();
      if (!screen.targets.now) return;
      appEvents.emit('change_sensor_devices', [groupRow(GROUPS.nightLights, 'Night lights', false)]);
      screen.values.choose({ offTime: 90, interval: 5 });
    },
    save: screen => screen.save(),
    unanswered: ['vendorSend ["Wardrobe sensor",0,5,[16,', 'dynamicDayNightSetGroup'],
  }),
  'a presence sensor': row({
    Class: EditSensorExist,
    params: addressOf => ({ btAddr: addressOf('Presence sensor'), unitIndex: 0, pid: 164, cid: 32771 }),
    edit(screen) {
      const rows = rowsOf(() => modeRows(screen));
      rows.setPeriod('effective_period', { ...allDay, kind: PeriodKind.NIGHT });
      appEvents.emit('change_sensor_devices', [lit('Bedroom lamp')]);
      appEvents.emit('change_sensor_time', { router: SensorValue.OFF_TIME, time: 90 });
    },
    save: screen => screen.finish(),
    unanswered: [
      ...['vendorSend ["Presence sensor",0,5,[16,', 'dynamicDayNightSetGroup'],
      // It drives these no more, and does without their answer
      'sensorMotionStepSettingSet ["Night light',
    ],
  }),
  'a presence sensor that is to start a scene': row({
    Class: EditSensorExist,
    params: addressOf => ({ btAddr: addressOf('Presence sensor'), unitIndex: 0, pid: 164, cid: 32771 }),
    prepare: () => SensorUtil.sensorSetTimeAndLevelNew(mesh.addressOf('Presence sensor'), 0, 1, 5, 0, 0),
    edit: () => appEvents.emit('change_sensor_devices', [linkedScene(SCENES.dinner)]),
    save: screen => screen.finish(),
    unanswered: ['dynamicDayNightSetGroup'],
  }),
  'the name, room and sensitivity of a presence sensor': row({
    Class: EditSensorNew,
    params: addressOf => ({
      ...{ btAddr: addressOf('Motion sensor'), unitIndex: 0, name: 'Motion sensor' },
      ...{ isLine: 1, version: '', callback() {} },
    }),
    edit(screen) {
      const rows = rowsOf(() => presenceRows(screen));
      rows.type('name', 'Sensor at the end of the hall');
      rows.press('room').callback(66);
      rows.press('sensor_sensitivity').callback(2);
    },
    save: screen => screen.save(),
  }),
  'the colour behind a panel’s keys': row({
    Class: DazzlingLight,
    params: addressOf => ({ btAddr: addressOf('Colour panel'), colour: [0, 10, 0] as Rgb, callback() {} }),
    prepare() {
      simulation.device('Colour panel').settings[91] = [0, ...Array(8).fill([0, 10, 0]).flat()];
    },
    edit: screen => screen.setChannel(0, 200),
    save: screen => screen.finish(),
  }),
  'the outputs of a driver that are mere loads': row({
    Class: LightLoadSetting,
    network: NETWORKS.showroom,
    params: addressOf => ({ btAddr: addressOf('Shelves') }),
    edit: screen => screen.mark(2, true),
    save: screen => screen.save(),
  }),
  'a panel with relays': row({
    Class: SwitchSetting,
    params: addressOf => ({
      ...samples.SwitchSetting,
      ...{ btAddr: addressOf('Kitchen panel'), name: 'Kitchen panel' },
    }),
    edit(screen) {
      screen.typeName('Panel beside the hob and sink');
      screen.chooseRoom();
      handedOn().callback(4);
      screen.markLoad('relays', 0, true);
      screen.chooseHours(periodBetween(8, 30, 20, 0));
    },
    save: screen => screen.save(),
  }),
  'the current of a driver': row({
    Class: CurrentSelect,
    params: addressOf => ({
      ...samples.CurrentSelect,
      ...{ controlId: addressOf('Worktop light'), pid: 69, minBrightness: 1, maxBrightness: 50 },
    }),
    prepare() {
      const { settings, units } = simulation.device('Worktop light');
      settings[37] = [44, 1];
      units[0].settings.levelRange = { min: 655, max: 32750 };
    },
    edit: screen => screen.pick(150),
    save: screen => screen.finish(),
  }),
  'the rated power of a lamp’s unit': row({
    Class: PowerAction,
    params: addressOf => ({
      ...{ controlId: addressOf('Reading lamp'), index: 1, name: 'Reading lamp', pid: 159, cid: 32771 },
      type: 'power' as const,
      callback() {},
    }),
    edit: screen => screen.type('7'),
    save: screen => screen.finish(),
  }),
  'a wiring that is copied': row({
    Class: SyncLightSetting,
    params: addressOf => ({
      router: 'PinSetting' as const,
      ...{ controlId: addressOf('Spot left'), index: 0, pid: 63, cid: 32771, pinData: [2, 1] },
    }),
    edit: screen => choosing(screen.chooser).press('Spot right'),
    save: screen => screen.confirm(),
  }),
  'the name of a scene': row({
    Class: EditScene,
    params: () => ({ scene: { sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 } }),
    edit: screen => screen.setName('Cinema'),
    save: screen => screen.confirm(),
  }),
  'the members of a scene': row({
    Class: DevicesSceneQuick,
    params: () => ({
      type: 1 as const,
      router: 0 as const,
      ...{ sceneId: SCENES.movieNight, name: 'Movie night', callback() {} },
      data: sceneIn(currentNet(), SCENES.movieNight)?.item ?? [],
    }),
    edit: screen => choosing(screen.chooser).press('Ceiling lamp', 'Colour strip'),
    save: screen => screen.confirm(),
  }),
  'the members of a group': row({
    Class: EditGroup,
    params: () => ({ ...samples.EditGroup, groupId: GROUPS.sofaLights }),
    edit: screen => choosing(screen.chooser).press('Ceiling lamp', 'Sofa left'),
    save: screen => screen.done(),
  }),
  'the light of a scene': row({
    Class: SceneDetails,
    prepare: () => MeshUtil.scene(SCENES.movieNight),
    params: () => ({ sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 }),
    edit({ list }) {
      const strip = list.rows.value.find(({ name }) => name === 'Colour strip');
      if (strip) list.dimLight(strip, 70, true);
    },
    save: screen => screen.save(),
  }),
  'a scene that moves a curtain': row({
    Class: SceneDetails,
    prepare: () => MeshUtil.scene(SCENES.movieNight),
    params: () => ({ sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 }),
    edit({ list }) {
      const curtain = list.rows.value.find(({ name }) => name === 'Curtain');
      if (curtain) list.drawCurtain(curtain, true);
    },
    save: screen => screen.save(),
  }),
  'a scene with a group': row({
    Class: SceneDetails,
    prepare: () => MeshUtil.scene(SCENES.movieNight),
    params: () => ({ sceneId: SCENES.movieNight, name: 'Movie night', icon: 0 }),
    edit({ list }) {
      const sofa = list.rows.value.find(({ name }) => name === 'Sofa lights');
      if (sofa) list.dimLight(sofa, 45, true);
    },
    save: screen => screen.save(),
  }),
  'what a lamp does when the power comes back': row({
    Class: PowerAction,
    params: addressOf => ({
      ...{ controlId: addressOf('Bedroom lamp'), index: 0, name: 'Bedroom lamp', pid: 160, cid: 32771 },
      type: 'powerAction' as const,
      callback() {},
    }),
    edit(screen) {
      screen.pick(PowerActionType.CUSTOM);
      const { callback, controlId } = handedOn();
      callback({ controlId, isGroup: false, level: 30, hue: -1, temperature: 8000, deltaUv: 0 });
    },
    save: screen => screen.finish(),
  }),
  'the frequency of a driver': row({
    Class: FrequencySelect,
    params: addressOf => ({ ...samples.FrequencySelect, btAddr: addressOf('Spotlights'), callback() {} }),
    prepare: () => LightUtil.setLightFreq(mesh.addressOf('Spotlights'), 4000),
    edit: screen => screen.pick(8000),
    save: screen => screen.finish(),
  }),
  'the wiring of a driver': row({
    Class: PinSetting,
    params: addressOf => ({ ...samples.PinSetting, controlId: addressOf('Spotlights'), pid: 63, callback() {} }),
    prepare: () => {
      simulation.device('Spotlights').settings.wiring = [2, 1];
    },
    edit: screen => screen.pick(0),
    save: screen => screen.finish(),
  }),
  'the angle of a curtain’s blades': row({
    Class: AngleSetting,
    params: addressOf => ({ btAddr: addressOf('Blind'), angle: 45, callback() {} }),
    prepare: () => CurtainUtil.setCurtainAngle(mesh.addressOf('Blind'), 45),
    edit: screen => screen.pick(180),
    save: screen => screen.finish(),
  }),
  'the colour of a panel’s keys': row({
    Class: SwitchBgColor,
    params: addressOf => ({ btAddr: addressOf('Kitchen panel'), isOrange: true, callback() {} }),
    prepare: () => SwitchUtil.setSwitchColor(mesh.addressOf('Kitchen panel'), true),
    edit: screen => screen.pick(false),
    save: screen => screen.finish(),
  }),
  'how a radar detects': row({
    Class: EditSeptumSensor,
    params: addressOf => ({ btAddr: addressOf('Radar sensor'), pid: 163, cid: 32771 }),
    prepare() {
      simulation.device('Radar sensor').settings[113] = [5, 154, 1, 235, 0, 1, 0, 30, 0, 5, 60, 0];
    },
    edit(screen) {
      rowsOf(() => screen.cards)
        .press('sensitivity')
        .callback(8);
    },
    save: screen => screen.finish(),
  }),
  'a fade time that is copied': row({
    Class: SyncDevices,
    params: addressOf => ({ controlId: addressOf('Bedroom lamp'), index: 0, transitionTime: 2000 }),
    edit: screen => choosing(screen.chooser).press('Desk spots', 'Dining lamp'),
    save: screen => screen.confirm(),
  }),
  'a rhythm that is copied': row({
    Class: RhythmSyncDevices,
    params: () => ({
      ...samples.RhythmSyncDevices,
      ...{ isCircle: true, data: defaultRhythm(), astroList: astroTexts(defaultRhythm()) },
    }),
    edit: screen => choosing(screen.chooser).press('Desk spots', 'Dining lamp'),
    save: screen => screen.confirm(),
  }),
  'the lamps of a room': row({
    Class: RoomSetting,
    params: () => ({ roomId: 2, roomName: 'Bedroom' }),
    edit: screen => choosing(screen.chooser).press('Bedroom lamp', 'Dining lamp', 'Desk spots'),
    save: screen => screen.confirm(),
  }),
  'the way of a gateway': row({
    Class: GateWayMethodSetting,
    params: addressOf => ({
      ...samples.GateWayMethodSetting,
      ...{ btAddr: addressOf('Platform gateway'), gateWayType: 1, methodType: 0, ipType: 1 },
      ...{ ipAddress: '192.168.1.50', router: '192.168.1.1', subnetMask: '255.255.255.0' },
    }),
    prepare() {
      const { settings } = simulation.device('Platform gateway');
      Object.assign(settings, { ip: [192, 168, 1, 50, 192, 168, 1, 1, 255, 255, 255, 0], connection: [0] });
    },
    edit(screen) {
      screen.chooseWifi();
      screen.type({ ssid: 'Upstairs', password: 'long enough' });
    },
    save: screen => screen.finish(),
  }),
  'what a device advertises': row({
    Class: BeaconConfig,
    params: addressOf => ({ btAddr: addressOf('Bedroom lamp') }),
    edit(screen) {
      screen.fillDefault();
      screen.change({ major: '0102' });
    },
    save: screen => screen.finish(),
  }),
  'the rooms of a controller': row({
    Class: OrvineRemoteSelectGroup,
    params: addressOf => ({ btAddr: addressOf('Controller'), pid: 132, cid: 32771 }),
    edit(screen) {
      simulation.press('Controller');
      choosing(screen.chooser).press('Kitchen');
    },
    save: screen => screen.confirm(),
  }),
  'the keys that a remote gets for its room': row({
    Class: SwitchSetting,
    params: addressOf => ({ ...samples.SwitchSetting, btAddr: addressOf('Remote'), name: 'Remote', version: '' }),
    edit(screen) {
      simulation.press('Remote');
      screen.chooseRoom();
      handedOn().callback(2);
    },
    save: screen => screen.save(),
  }),
  'the scene of a classroom': row({
    Class: EducateSceneDetails,
    network: NETWORKS.classroom,
    params: () => ({ sceneId: 0, name: 'Attend class' }),
    prepare() {
      // The scene takes what its lamps show, and its key begins with dark ones
      for (const number of [1, 2, 3]) MeshUtil.onOff(mesh.addressOf(`Blackboard${number}`), 0, false);
      EducateUtil.syncSwitchSetting(mesh.addressOf('Wall switch'));
    },
    edit({ list }) {
      const [lamp] = list.rows.value;
      if (lamp) list.dimLight(lamp, 35, true);
    },
    save: screen => screen.save(),
  }),
  'a timer that the mesh keeps': row({
    Class: EditTimer,
    network: NETWORKS.cottage,
    params: () => ({ time: { hour: 7, minute: 5, days: [1, 3] }, actions: [], key: 'time', callback() {} }),
    edit: () => appEvents.emit('change_timer_devices', [lit('Table lamp')]),
    save: screen => screen.save(),
  }),
};

jest.useFakeTimers();
beforeEach(() => {
  constant.THEME_UID = constant.DEFAULT_THEME_UID;
  jest.spyOn(location, 'currentPosition').mockResolvedValue({ longitude: 0.1, latitude: 48 });
});

// Only for a row that never ends: busy machines take their time
const LONGEST_MS = 180_000;

test.each(Object.entries(screens))(
  '%s: what Save and Back tell is true',
  async (_, liesAbout) => {
    expect(await liesAbout()).toBe('');
  },
  LONGEST_MS,
);

describe('with a phone and devices that are as untidy as they may be', () => {
  const { habits } = mesh;
  beforeAll(() => {
    mesh.habits = HABITS;
  });
  afterAll(() => {
    mesh.habits = habits;
  });

  // `UNTIDY=cutsNames,refusesOnce npx jest …` goes through all of them
  test.each([
    'the name and room of a lamp',
    'the name and room of a group',
    'the keys that a remote gets for its room',
    'the members of a scene',
    'the members of a group',
    'the lamps of a room',
  ] as const)(
    '%s',
    async name => {
      expect(await screens[name]()).toBe('');
    },
    LONGEST_MS,
  );
});
