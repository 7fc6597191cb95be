import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { initSensorSetting, multiCmdDevicesGroup } from '../../../devices/sensorLink';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { GROUPS, ROOMS, SCENES } from '../../../platform/mesh/simulated/starting/home';
import { handedOn, mount, navigation, settle } from '../../common/settings/testing';
import { choosing, namesOf } from '../../common/targets/testing';
import { joinFurnishedHome, said } from '../../testing';
import { addressOf, enterTime, keepTheme, pressTargets, real, rowOf } from '../testing';
import { EditSensorTime } from './EditSensorTime';
import { SensorChangeDevice } from './SensorChangeDevice';
import { SensorDetails } from './SensorDetails';
import { sceneTarget } from './sceneTarget';

jest.useFakeTimers();
keepTheme();

const heard = jest.fn();
appEvents.addListener('change_sensor_time', heard);
appEvents.addListener('change_sensor_devices', heard);
const handedBack = () => heard.mock.lastCall?.[0];

beforeEach(() => jest.clearAllMocks());

describe('the chooser of a value', () => {
  const [motion, breath, presence, battery] = [61, 6, 164, 58];
  const params = (router: number, pid: number) => ({ router, pid, cid: 32771 });

  test.each([
    [1, breath, '2', [10, 20, 30]],
    [2, breath, '2', [0, 60, 120, 300]],
    [2, presence, '2', [60, 120, 300]],
    [3, breath, '2', [0, 10, 20, 50, 100]],
    [5, motion, '2', [60, 90, 120]],
    [3, battery, '2', [10, 20, 30]],
    [3, battery, '14', [30, 60, 300]],
  ])('offers for kind %i of product %i in theme %s: %j', (router, pid, theme, values) => {
    constant.THEME_UID = theme;
    expect(mount(EditSensorTime, params(router, pid)).state.table.options.map(({ value }) => value)).toEqual(values);
  });

  test.each([
    [2, 0, 'Never'],
    [2, 60, '1Min'],
    [1, 0, '0s'],
  ])('says for kind %i of %i seconds: %s', (router, time, text) => {
    const { custom } = mount(EditSensorTime, { ...params(router, motion), time }).state.table;
    expect(custom?.kind === 'wheels' && custom.text(time)).toBe(text);
  });

  test.each([
    [1, motion, 0, true],
    [2, motion, 30, true],
    [2, breath, 0, true],
    [2, breath, 59, false],
    [2, breath, 60, true],
    [2, motion, 65535, true],
    [2, motion, 65536, false],
    [3, breath, 1200, true],
    [3, breath, 1201, false],
    [4, motion, 29, false],
    [5, motion, 30, true],
  ])('takes for kind %i of product %i the value %i: %s', (router, pid, time, isTaken) => {
    const screen = enterTime(params(router, pid), time);
    expect([handedBack(), !screen.state.fault]).toEqual([isTaken ? { router, time } : undefined, isTaken]);
  });
});

describe('targets', () => {
  let home: { end(): void };
  beforeEach(() => {
    home = joinFurnishedHome();
  });
  afterEach(() => home.end());

  const lamps = [
    'Ceiling lamp',
    'Floor lamp',
    'Shelf lamp',
    'Spotlights',
    'Bedroom lamp',
    'Worktop light',
    'Desk lamp',
  ];
  const presenceMode = { mode: 1, tag: 'EditSensorExist' } as const;

  test.each([
    [undefined, ['Floor lamp', 'Desk lamp'], 'Please select 1 device or 6 groups or update the firmware'],
    [undefined, ['Sofa lights', 'Desk lamp'], 'Please select 1 device or 6 groups or update the firmware'],
    [undefined, ['Sofa lights', 'Kitchen'], undefined],
    [2, [...lamps, 'Sofa lights'], undefined],
    [2, [...lamps, 'Pantry lamp'], 'Please select within 7 single devices'],
    [2, [...lamps, 'Sofa lights', 'Night lights'], 'Please select within 8 devices'],
  ])('in mode %s are limited: %j', (mode, names, refusal) => {
    said();
    pressTargets({ mode }, ...names);
    expect([said(), handedBack()?.length]).toEqual([refusal, refusal ? undefined : names.length]);
  });

  test("are listed with the sensor's room first, and with scenes only in presence mode", () => {
    const { chooser } = mount(SensorChangeDevice, { roomId: 64 + ROOMS.kitchen });
    expect(Object.keys(choosing(chooser).listed())).toEqual(['Kitchen', 'Living room', 'Bedroom', 'Office']);
    expect(chooser.tabs).toHaveLength(1);

    const chooseData = [sceneTarget(SCENES.dinner, 'Dinner')];
    const screen = mount(SensorChangeDevice, { ...presenceMode, chooseData, key: 'below' });
    screen.confirm();
    expect(handedBack()).toEqual(chooseData);
    expect(navigation.goBackFrom).toHaveBeenCalledWith('below');
  });

  test('of presence mode go on to their lights, which change only by what the user sets', async () => {
    const stored = { ...rowOf('Floor lamp'), onOff: true, level: 60, hue: 50000, saturation: 20000, temperature: -1 };
    pressTargets({ ...presenceMode, chooseData: [stored] }, 'Dining lamp');
    expect(heard).not.toHaveBeenCalled();
    const screen = mount(SensorDetails, { ...handedOn(), key: 'chooser' });
    await settle();
    expect(real('Floor lamp').light).toMatchObject({ on: true, level: 39300, hue: 50000, saturation: 20000 });

    MeshUtil.level(addressOf('Floor lamp'), 0, 5, 1);
    screen.list.dimLight(screen.list.rows.value[1], 30, true);
    await settle();
    screen.choose();
    pressTargets(handedOn('push'), 'Sofa lights');
    expect(namesOf(screen.list.rows.value)).toEqual(['Sofa lights', 'Floor lamp', 'Dining lamp']);

    screen.finish();
    screen.end();
    expect(navigation.goBackFrom).toHaveBeenLastCalledWith('chooser');
    // As a sensor would keep them
    const data = multiCmdDevicesGroup(handedBack(), 1, 20) ?? [];
    expect(initSensorSetting({ data }).controlData).toEqual(
      expect.arrayContaining([
        expect.objectContaining({ controlId: GROUPS.sofaLights, isHsl: true, level: 45 }),
        expect.objectContaining({ isHsl: true, level: 60, hue: 50000, saturation: 20000 }),
        expect.objectContaining({ isHsl: false, level: 30, temperature: 7600, deltaUv: 32767 }),
      ]),
    );
  });
});
