/*
 * Checks through the public calls that a simulated lamp stores what it is told and gives it back
 * when asked. Before each test the mesh is started and the home joined, and the address of one
 * lamp is looked up for the calls. A table covers settings that are written once and read once;
 * the active limits have a test of their own, because there several writes act on each other.
 */
import { ZiRuzUdi } from '../..';
import { addressBytes } from '../bytes';
import { mesh } from '../testing';

const sun = [447, 1021, 290, 1178, 458, 1010] as const;
const sensor = [9, 0, 0, 0, 16, 194];
const noon = { index: 1, offsetMinute: 720, funcId: 4, funcPara: [255, 255, 0, 0, 0, 0] };

/**
 * Holds the address as bytes, last pair first, which is the form that the calls take and that
 * answers carry in addr.
 */
let lamp: number[];
beforeEach(async () => {
  mesh.start();
  await mesh.joinHome();
  lamp = addressBytes(mesh.addressOf('Spotlights'));
});

/** Writes to the lamp or to a group that it is in, then reads: the setting comes back as it went. */
it.each<[string, write: () => void, read: () => void, answer: object]>([
  [
    'sensitivity of a sensor',
    () => ZiRuzUdi.sensorSettingSensitivitySetGroup(1, 2, 0x3205, 0),
    () => ZiRuzUdi.sensorSettingGet(lamp, 0, 2),
    { sensorProperty: 2, sensitivity: 0x3205, onoff: 1 },
  ],
  [
    'what to do on motion',
    () => ZiRuzUdi.sensorMotionStepSettingSetGroup(1, 1, 60, 5, -1, 300, 65535, 10, 32750, 0, 0x1234, 1),
    () => ZiRuzUdi.sensorMotionStepSettingGet(lamp, 0),
    { unitIndex: 0, enable: 1, step1Time: 60, funcion: 5, step1Level: 65535, finalLevel: 0, offDuration: 0x1234 },
  ],
  [
    'target of a sensor',
    () => ZiRuzUdi.clientControlTargetSet(lamp, 0, 2, [1, 160, 0, 0, 0, 0, 0], 1),
    () => ZiRuzUdi.clientControlTargetGet(lamp, 0),
    { status: 254, controlType: 2, controlTarget: [1, 160, 0, 0, 0, 0, 0] },
  ],
  [
    'rhythm',
    () => ZiRuzUdi.dynamicSetGroup(1, false, 1, 1, ...sun, 1),
    () => ZiRuzUdi.dynamicGet(lamp, 0),
    { status: 254, enable: 1 },
  ],
  [
    'points of the day',
    () => ZiRuzUdi.astroRegSet(lamp, 0, [JSON.stringify(noon)], 1),
    () => ZiRuzUdi.astroRegGet(lamp, 0, 255),
    { status: 254, astroList: [noon] },
  ],
  [
    'range of levels',
    () => ZiRuzUdi.lightLevelRangeSetGroup(1, 6550, -1, 0),
    () => ZiRuzUdi.lightLevelRangeGet(lamp, 0),
    { min: 6550, max: 65535 },
  ],
  [
    'fade time',
    () => ZiRuzUdi.lightDefaultTransitionTimeSet(lamp, 0, 1500, 0),
    () => ZiRuzUdi.lightDefaultTransitionTimeGet(lamp, 0),
    { status: 254, time: 1500 },
  ],
  [
    'state after a power cut',
    () => ZiRuzUdi.powerupStateSetGroup(1, [3, 0, -1, -1], 0),
    () => ZiRuzUdi.powerupStateGet(lamp, 0),
    { data: [3, 0, 255, 255] },
  ],
])('a lamp keeps its %s', async (_, write, read, answer) => {
  write();
  // Answers to the write are taken out first; otherwise they would be counted with those to the
  // read.
  await mesh.answers();
  read();
  // Exactly one answer may come, and it has to be from this lamp. Only the named fields are
  // compared, with values as they are after cutting: -1 returns as 65535 from 16 bits and as 255
  // from a byte.
  expect((await mesh.answers()).map(([, payload]) => payload)).toEqual([
    expect.objectContaining({ srcType: 2, addr: lamp, ...answer }),
  ]);
});

it('a lamp keeps one active limit for each sensor and type, and drops all of a sensor at once', async () => {
  // Takes waiting answers out before it asks, so the list it returns belongs to its own question.
  const limits = async () => {
    await mesh.answers();
    ZiRuzUdi.sensorMotionActiveLimitGet(lamp, 0);
    return (await mesh.next('onSensorMotionActiveLimit')).limits;
  };
  ZiRuzUdi.sensorMotionActiveLimitAdd(lamp, 0, 1, 50, sensor, 22, 0, 6, 30, 1);
  // Same sensor and type as the rule before, so this one takes its place: 80 lux and 21:00 remain.
  ZiRuzUdi.sensorMotionActiveLimitAdd(lamp, 0, 1, 80, sensor, 21, 0, 6, 30, 1);
  // Another type from the same sensor, so it is added beside the first.
  ZiRuzUdi.sensorMotionActiveLimitAdd(lamp, 0, 17, 80, sensor, 0, 0, 0, 0, 1);
  expect(await limits()).toEqual([
    { mac: sensor, type: 1, startHour: 21, startMinute: 0, endHour: 6, endMinute: 30, luxLimit: 80 },
    expect.objectContaining({ type: 17 }),
  ]);
  // Type 3 was never stored, but it shares the high nibble 0 with type 1 and removes that rule.
  // Type 17 has 1 there and stays.
  ZiRuzUdi.sensorMotionActiveLimitDel(lamp, 0, sensor, 3, 1);
  expect(await limits()).toEqual([expect.objectContaining({ type: 17 })]);
});
