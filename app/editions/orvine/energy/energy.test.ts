/*
 * Drives the energy statistics screen of a lamp or a group against a simulated mesh, and checks
 * what the lamps hold, what the user is told and what is written to a file. Most tests open the
 * screen through `visit` or `record`, press something, let simulated time run with `settle`, and
 * then look. `said` gives what the user was told and also empties it, so it has to be read at the
 * right moment. The last group feeds hand-made frames into the event bus, to test how a record is
 * put together without a lamp's own timing.
 */
import { BleUtil } from '../../../core/ble/BleUtil';
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import { Loading } from '../../../core/screen/Loading';
import type { NamedTarget } from '../../../core/screen/routeTypes';
import { OrvineUtil } from '../../../devices/lamps/OrvineUtil';
import { macAddress } from '../../../mesh/delivery';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { crc32 } from '../../../platform/crc32';
import { exportedFiles } from '../../../platform/files/exportedFiles';
import { faults } from '../../../platform/mesh/simulated/faults';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { handedOn, mount, navigation, settle } from '../../../screens/common/settings/testing';
import { PowerAction } from '../../../screens/settings/power/PowerAction';
import { said } from '../../../screens/testing';
import { HIGH_BAYS, inWarehouse, lamp } from '../testing';
import { EnergyStatistics } from './EnergyStatistics';
import { EnergyStatisticsTime } from './EnergyStatisticsTime';

// Jest lifts this call above the imports, so the screen gets these functions in place of the real
// ones. `write` gives back nothing and `offer` resolves at once. Tests read the folder, the file
// name and the content from the recorded calls.
jest.mock('../../../platform/files/exportedFiles', () => ({
  exportedFiles: { write: jest.fn(), offer: jest.fn(async () => {}) },
}));

const open = inWarehouse();
const write = jest.mocked(exportedFiles.write);
const callback = jest.fn();

const PLAIN_LAMP = 160;

/**
 * The target is spread before `callback`, so that each screen opened here reports to the one
 * shared mock.
 */
const visit = (target: NamedTarget = { ...lamp('Aisle 1'), name: 'Aisle 1' }) =>
  open(EnergyStatistics, { ...target, callback });

/**
 * Gives a lamp or group something to export: recording on, rated at 18 W. The second visit returns
 * a fresh screen, which shows what was told by the lamp and not what was typed into the first.
 */
async function record(target?: NamedTarget) {
  const screen = await visit(target);
  screen.values.choose({ onOff: true });
  screen.typePower('18');
  screen.save();
  return visit(target);
}

describe('the setting', () => {
  test('is written, handed back and read again', async () => {
    const screen = await visit();
    screen.chooseInterval();
    const chooser = mount(EnergyStatisticsTime, handedOn());
    chooser.pick(120);
    chooser.finish();
    // The same 120 minutes have two texts: the long one just after the choice, and `2h` once the
    // setting is read back from the lamp below.
    expect(screen.shown.interval.name).toBe('2hours');
    screen.values.choose({ onOff: true, motionOnOff: true });
    screen.typePower('300');
    screen.save();
    await settle();
    expect(callback).toHaveBeenCalledWith({ onOff: true, time: 120, motionOnOff: true, power: 300 });
    expect((await visit()).shown).toEqual({
      onOff: true,
      interval: { value: 120, name: '2h' },
      motionOnOff: true,
      power: '300',
    });
  });

  test('is written only once this very lamp has told what it has', async () => {
    await record();
    simulation.silence('Aisle 2');
    const screen = await visit({ ...lamp('Aisle 2'), name: 'Aisle 2' });
    // Opens Aisle 1 while the screen of the silent Aisle 2 is still there. The answer of Aisle 1
    // passes over the same events and mustn't make the other screen believe that its own lamp has
    // answered.
    await visit();
    screen.values.choose({ onOff: true });
    callback.mockClear();
    // Each of these would send values that the lamp hasn't told yet, so all three are held back
    // with the same message.
    for (const press of [screen.save, screen.askToClear, screen.clearMany]) {
      press();
      expect(said()).toBe('The lamp has not answered yet. Please try again in a moment.');
    }
    simulation.silence('Aisle 2', false);
    await settle(3000);
    screen.save();
    await settle();
    // Exactly one call shows that the refused Save handed nothing back. Only `onOff` was chosen;
    // the other three values weren't touched by the user.
    expect(callback.mock.calls).toEqual([[{ onOff: true, time: 10, motionOnOff: false, power: 10 }]]);
  });

  // The screen has to turn to another member when the one that it asks first stays silent. The 18
  // W can be shown only because a lamp that still answers holds them too.
  test('of a group is told by another lamp when the first is silent', async () => {
    await record({ ...HIGH_BAYS, name: 'High bays' });
    simulation.silence('High bay 1');
    const screen = await visit({ ...HIGH_BAYS, name: 'High bays' });
    await settle(3000);
    expect(screen.shown).toMatchObject({ onOff: true, power: '18' });
  });

  // In the first round High bay 2 misses the 25 W and stays at 18. In the second, 25 is typed
  // again although a lamp of the group already has it. Were an equal value skipped, High bay 2
  // would stay at 18 for good.
  test('reaches a lamp of a group that has missed it when the same is typed again', async () => {
    const powers = () => ['High bay 1', 'High bay 2'].map(name => simulation.device(name).settings.energy?.[4]);
    await record({ ...HIGH_BAYS, name: 'High bays' });
    for (const isSilent of [true, false]) {
      simulation.silence('High bay 2', isSilent);
      const screen = await visit({ ...HIGH_BAYS, name: 'High bays' });
      screen.typePower('25');
      screen.save();
      // Long enough for the tries at a silent lamp to run out, after which it is named.
      await settle(10_000);
      expect([said(), powers()]).toEqual(
        isSilent ? ['High bay 2: Device is offline', [25, 18]] : [undefined, [25, 25]],
      );
    }
  });

  // Nothing was chosen here, so Save has nothing to write and simply leaves. With a choice made,
  // the same press is refused, as the test of Aisle 2 shows.
  test('is left as it is by a Save before the lamp has answered', async () => {
    simulation.silence('Aisle 1');
    const screen = await visit();
    const calls = recordCalls();
    screen.save();
    expect([calls, callback.mock.calls]).toEqual([[], []]);
    expect(navigation.goBack).toHaveBeenCalled();
  });

  // The cases lie just outside the range: nothing and zero get one message, one more than 65535
  // and a fraction get the other.
  test.each([
    ['', 'Power needs to be greater than 0'],
    ['00', 'Power needs to be greater than 0'],
    ['65536', 'Power(w): 1 – 65535'],
    ['1.5', 'Power(w): 1 – 65535'],
  ])('refuses the power "%s"', async (power, powerFault) => {
    const screen = await visit();
    const calls = recordCalls();
    screen.typePower(power);
    screen.save();
    // Clear sends the rated power along, so it checks the field as Save does, and the question
    // whether to clear doesn't come up.
    screen.askToClear();
    expect([screen.state, calls]).toEqual([{ powerFault, isAskingToClear: false }, []]);
  });
});

describe('a lamp goes on recording as it did', () => {
  // The first six values that a lamp holds. `true, 10, true, 18` becomes 1, 10, 0, 2, 18, 0: type,
  // minutes, mode and power stand at 0, 1, 3 and 4. Without motion the mode is 1, as in `seldom`.
  const held = () => ['High bay 1', 'High bay 2'].map(name => simulation.device(name).settings.energy?.slice(0, 6));
  const [often, seldom] = [
    [1, 10, 0, 2, 18, 0],
    [1, 60, 0, 1, 40, 0],
  ];

  test('after a Clear of its group, also when that took two tries', async () => {
    const screen = await visit({ ...HIGH_BAYS, name: 'High bays' });
    // The two lamps get different settings, so that a restore that gave the whole group one
    // setting would show.
    OrvineUtil.setEnergySetting(mesh.addressOf('High bay 1'), true, 10, true, 18);
    OrvineUtil.setEnergySetting(mesh.addressOf('High bay 2'), true, 60, false, 40);
    await settle();
    // With the restore doing nothing, both lamps stay at type 3, cleared but not recording, and
    // count as offline because they never tell their old setting.
    jest.spyOn(OrvineUtil, 'restoreEnergySetting').mockImplementation(() => {});
    screen.clear();
    await settle(12_000);
    expect([said(), held().map(([type]) => type)]).toEqual(['High bay 1, High bay 2: Device is offline', [3, 3]]);
    jest.restoreAllMocks();
    // On this second try the lamps answer with type 3. That answer must not replace the settings
    // remembered from the first try, or there would be nothing left to give back.
    screen.clear();
    await settle(2000);
    expect([said(), held()]).toEqual([undefined, [often, seldom]]);
  });

  test('after a Clear, when the lamp then calls itself off', async () => {
    const screen = await visit({ ...lamp('High bay 1'), name: 'High bay 1' });
    OrvineUtil.setEnergySetting(mesh.addressOf('High bay 1'), true, 10, true, 18);
    await settle();
    // Changes the answer on its way in: a 36-byte message that starts with 3 arrives with 0
    // instead. The type is then not that of a cleared lamp, but it differs from the 1 told before,
    // and this has to be enough to go on to the restore.
    faults.arriving = ({ name, payload }) => {
      const { data = [] } = payload as { data?: number[] };
      const isCleared = name === 'onVendorDataReceived' && data.length === 36 && data[0] === 3;
      return { name, payload: isCleared ? { ...(payload as object), data: [0, ...data.slice(1)] } : payload };
    };
    screen.values.choose({ motionOnOff: true });
    screen.clear();
    await settle(12_000);
    expect([said(), held()[0]]).toEqual([undefined, often]);
  });

  test('after a Clear whose screen was left before the lamp had its setting back', async () => {
    const screen = await visit({ ...lamp('High bay 1'), name: 'High bay 1' });
    OrvineUtil.setEnergySetting(mesh.addressOf('High bay 1'), true, 10, true, 18);
    await settle();
    // The first restore sends nothing and closes the screen instead. The lamp can get its setting
    // back only from a further try, and that try happens only if the clearing doesn't end with the
    // screen.
    jest.spyOn(OrvineUtil, 'restoreEnergySetting').mockImplementationOnce(() => screen.end());
    screen.clear();
    await settle(5000);
    expect([said(), held()[0]]).toEqual([undefined, often]);
  });

  // Clear is made to do nothing, so the lamp keeps telling what it told before. Two such answers
  // lead to another Clear, and the third is accepted. A lamp that goes on recording through a
  // Clear is thus not reported as failed.
  test('after a Clear that doesn’t end its recording: three are sent, and its answer will do', async () => {
    const address = mesh.addressOf('High bay 1');
    OrvineUtil.setEnergySetting(address, true, 10, true, 18);
    await settle();
    const screen = await visit({ ...lamp('High bay 1'), name: 'High bay 1' });
    const clear = jest.spyOn(OrvineUtil, 'clearEnergySetting').mockImplementation(() => {});
    screen.clear();
    await settle(10_000);
    expect([said(), held()[0], clear.mock.calls.length]).toEqual([undefined, often, 3]);
    jest.restoreAllMocks();
  });

  // The lamp starts with 40 W. Giving it 18 on the power screen may change only that number: the
  // interval of 10 and the counting of motion have to come through.
  test('with a new rated power', async () => {
    const controlId = mesh.addressOf('High bay 1');
    OrvineUtil.setEnergySetting(controlId, true, 10, true, 40);
    const unit = { controlId, index: 0, name: 'High bay 1', pid: 0, cid: 0 };
    const power = await open(PowerAction, { ...unit, type: 'power', callback() {} });
    power.type('18');
    power.finish();
    await settle();
    expect(held()[0]).toEqual(often);
  });
});

describe('an export', () => {
  test('gives a file with the reported power, and after clearing none', async () => {
    const screen = await record();
    // Typed but not saved, so it must not reach the file. There the power follows the first byte,
    // low byte first: `1200` is 0x0012, or 18, where 99 would read `6300`.
    screen.typePower('99');
    screen.writeFile();
    await settle();
    const name = /^Aisle 1_[\dA-F]{12}_\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.data$/;
    expect(write.mock.calls).toEqual([
      [['energy', 'Warehouse'], expect.stringMatching(name), expect.stringMatching(/^011200[\da-f]{104}$/)],
    ]);
    expect([said(), Loading.tip.value]).toEqual(['Successful operation', undefined]);

    screen.clear();
    await settle();
    screen.writeFile();
    await settle();
    // The count of 1 is still that of the first export, as an empty record makes no file.
    // Recording is still on, because Clear gave the setting back.
    expect([said(), write.mock.calls.length, screen.shown.onOff]).toEqual(['No data', 1, true]);
  });

  test('the user hears when a silent lamp keeps its record', async () => {
    const screen = await record();
    simulation.silence('Aisle 1');
    screen.clear();
    await settle(10_000);
    expect(said()).toBe('Aisle 1: Device is offline');
  });

  // Both the target's name and `USING_NAME` try to climb out of the folder. `../bays` may leave
  // only `bays` in the file name, and `../../up` only `up` as the folder.
  test('of a group goes past a silent lamp, names it, and keeps names out of the path', async () => {
    const screen = await record({ ...HIGH_BAYS, name: '../bays' });
    constant.USING_NAME = '../../up';
    simulation.silence('High bay 1');
    screen.writeFile();
    // A silent lamp is given up after 5 seconds, and only then is the next one asked.
    await settle(6000);
    expect(write.mock.calls).toEqual([
      [['energy', 'up'], expect.stringMatching(/^bays#High bay 2_/), expect.anything()],
    ]);
    expect(said()).toBe('Operation failed: High bay 1');
    // The file that did come is still offered to the user, although the export as a whole is
    // reported as failed.
    expect(jest.mocked(exportedFiles.offer).mock.calls).toEqual([[['energy', 'up'], [write.mock.calls[0][1]]]]);
  });

  test('tells of a file that can’t be written', async () => {
    const screen = await record();
    write.mockImplementationOnce(() => {
      throw new Error('The disk is full');
    });
    screen.writeFile();
    await settle();
    expect(said()).toBe('Operation failed: Aisle 1');
  });

  // Only the question to the first lamp went out. The second isn't asked, no message appears on
  // the screen that follows, and the loading tip is gone.
  test('ends with its screen', async () => {
    const screen = await record({ ...HIGH_BAYS, name: 'High bays' });
    const calls = recordCalls();
    screen.writeFile();
    screen.end();
    await settle(6000);
    expect([calls.length, said(), Loading.tip.value]).toEqual([1, undefined, undefined]);
  });
});

// An unplugged lamp is known to be without power, so it is named within 2 seconds, where a silent
// one takes the full wait. Dock 1 gets a product without a sensor and joins the group: it must
// neither be written to nor be named as failing.
test('Clear and export of a group name a lamp without power at once, and leave alone one without a sensor', async () => {
  const screen = await record({ ...HIGH_BAYS, name: 'High bays' });
  const plain = Object.assign(simulation.device('Dock 1'), { productId: PLAIN_LAMP });
  MeshUtil.addDeviceGroup(HIGH_BAYS.controlId, plain.address, 0);
  simulation.unplug('High bay 1');
  await settle();
  // Empties what has been said so far, so that the next look finds only what Clear says.
  said();
  screen.clear();
  await settle(2000);
  expect([said(), plain.settings.energy]).toEqual(['High bay 1: Device is offline', undefined]);
  screen.writeFile();
  await settle(2000);
  expect(said()).toBe('Operation failed: High bay 1');
  simulation.unplug('High bay 1', false);
});

// Builds the frames as a lamp sends them. The first byte is the kind: 0 starts, 1 carries data
// after four leading bytes, 2 ends with the checksum of all the data and then the trailer, whose
// `a00b` comes before the record in the file.
describe('the frames of a record', () => {
  const START = [0, 1];
  const part = (...bytes: number[]) => [1, 0, 0, 0, ...bytes];
  const end = (...bytes: number[]) => [2, ...BleUtil.u32(crc32(bytes)), 0xa0, 0x0b, 0, 0, 0, 0, 0];
  const ones = (count: number) => Array<number>(count).fill(1);

  // Emits the frames as if the named lamp had sent them. The address goes along because a transfer
  // listens to one lamp only.
  function send(name: string, ...frames: number[][]) {
    const source = { srcType: constant.SOURCE_ADDRESS_PUBLIC, addr: macAddress(mesh.addressOf(name)) };
    for (const data of frames) appEvents.emit('get_orvine_energy_data', { ...source, opcode: 0xffd5, data });
  }

  // The export is under way when each test begins. The lamp is silenced after it has been set up,
  // so that its own frames don't mix with those that the test sends.
  beforeEach(async () => {
    const screen = await record();
    simulation.silence('Aisle 1');
    screen.writeFile();
  });

  // An empty data frame and an unknown kind such as 9 change nothing. A second start drops the 7
  // collected before it. After 8191 bytes the further one is left out, and the checksum over the
  // first 8191 still fits. A lost 0x34 leaves a record that doesn't match its checksum, so no file
  // is written.
  test.each([
    ['in order', [START, part(0x12), part(), [9], part(0x34), end(0x12, 0x34)], '011200a00b1234'],
    ['begun again', [START, part(7), START, end()], '011200a00b'],
    ['up to the limit', [START, part(...ones(8191)), part(2), end(...ones(8191))], `011200a00b${'01'.repeat(8191)}`],
    ['with one lost', [START, part(0x12), end(0x12, 0x34)], undefined],
    ['with an end too short', [START, [2, 0, 0, 0, 0]], undefined],
  ])('%s', async (_, frames, content) => {
    send('Aisle 1', ...frames);
    await settle(0);
    expect(write.mock.lastCall?.[2]).toBe(content);
    expect(said()).toBe(content ? 'Successful operation' : 'Operation failed: Aisle 1');
  });

  // The three frames take 9 seconds in all, more than the 5 allowed for silence, but each one
  // starts the wait anew. The 0x99 from Aisle 2 would spoil both content and checksum if it were
  // taken in.
  test('count only from the lamp that was asked, which may be slow', async () => {
    for (const frame of [START, part(0x12), end(0x12)]) {
      await settle(3000);
      send('Aisle 2', part(0x99));
      send('Aisle 1', frame);
    }
    await settle(0);
    expect(write.mock.lastCall?.[2]).toBe('011200a00b12');
  });

  // A start and one part without an end: 5 seconds after the last frame the transfer is given up,
  // and the loading tip goes with it.
  test('that stop half-way end the export', async () => {
    send('Aisle 1', START, part(0x12));
    await settle(5000);
    expect([said(), Loading.tip.value]).toEqual(['Operation failed: Aisle 1', undefined]);
  });
});
