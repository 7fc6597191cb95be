import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { hasStoredGroups } from '../../../mesh/units/unitRecords';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { GROUPS, HOME } from '../../../platform/mesh/simulated/startingWorld';
import { world } from '../../../platform/mesh/simulated/world';
import { joinFurnishedHome, said } from '../../testing';
import { setNameAndRoom } from './nameAndRoom';
import { removeDevices } from './removeDevices';
import { removeGroup } from './removeGroup';
import { editEntry, entryIn } from './storedUnit';

let home: ReturnType<typeof joinFurnishedHome>;
beforeEach(() => {
  jest.useFakeTimers();
  home = joinFurnishedHome();
});
afterEach(() => home.end());

function unitThat(isMeant: (entry: DeviceEntry) => boolean) {
  const entry = currentNet()?.devices.find(isMeant);
  if (!entry) throw new Error('The home has no such unit');
  return { controlId: entry.btAddr, index: entry.index, apperanceType: entry.apperanceType };
}

/** What the home holds once it has read the devices again. */
async function settled<Result>(work: Promise<Result>) {
  await jest.advanceTimersByTimeAsync(10_000);
  ZiRuzUdi.storagePingCheck();
  await jest.advanceTimersByTimeAsync(5000);
  return work;
}

const listed = (btAddr: string) => world.networks.get(HOME.id)?.batteryDevices[btAddr];

const isLoadPanel = ({ pid, cid }: DeviceEntry) => is.isSwitchWithLoad(pid, cid);

test.each<[string, number[], (entry: DeviceEntry) => boolean]>([
  ['a lamp', [0, 4], ({ name }) => name === 'Sun lamp'],
  ['the load of a panel', [0, 4], entry => isLoadPanel(entry) && entry.apperanceType === 'light'],
  ['that panel', [0, 4], entry => isLoadPanel(entry) && entry.apperanceType === 'switch'],
  ['a remote', [0, 4], ({ pid, cid }) => is.isPowerSwitch(pid, cid)],
  ['a battery sensor', [64, 68], ({ pid, cid }) => is.isPowerSensor(pid, cid)],
])('%s keeps its new name and room, and no other unit gets them', async (_, group, isMeant) => {
  const unit = unitThat(isMeant);
  expect(await settled(setNameAndRoom(unit, { name: 'New name', roomId: group[1] }))).toBe(true);
  const entry = entryIn(currentNet(), unit);
  expect([...(entry?.group ?? [])].sort()).toEqual(group);
  expect(currentNet()?.devices.filter(({ name }) => name === 'New name')).toEqual([entry]);
});

test.each([
  ['one message is lost', 1, ['New name', 'New name'], expect.not.stringContaining('failed')],
  ['all are lost', 100, [undefined, undefined], expect.stringContaining('failed')],
])('a remote is renamed, and then removed, for all phones or for none; %s', async (_, lost, names, told) => {
  const remote = unitThat(({ name }) => name === 'Remote');
  const namesOf = () => [entryIn(currentNet(), remote), listed(remote.controlId)].map(entry => entry?.name);
  simulation.lose(lost);
  await settled(setNameAndRoom(remote, { name: 'New name' }));
  expect([namesOf(), said()]).toEqual([names.map(name => name ?? 'Remote'), told]);

  simulation.lose(lost);
  await settled(removeDevices([remote.controlId]));
  expect(namesOf()).toEqual(names.map(name => (name ? undefined : 'Remote')));
});

test.each([
  ['once', 0, 1],
  ['again while the network lists it', 1, 2],
])('the name of a deleted group goes out %s', async (_, lost, times) => {
  const forget = ZiRuzUdi.setGroupName;
  const told = jest.spyOn(ZiRuzUdi, 'setGroupName').mockImplementationOnce((...message) => {
    simulation.lose(lost);
    forget(...message);
  });
  removeGroup(GROUPS.sofaLights);
  await settled(Promise.resolve());
  expect(told).toHaveBeenCalledTimes(times);
  expect(world.networks.get(HOME.id)?.groupNames[GROUPS.sofaLights]).toBeUndefined();
  told.mockRestore();
});

test('the sensor of a panel is moved also where the phone gives product numbers a sign', async () => {
  const { setLowpowerDevice } = ZiRuzUdi;
  const signed = (id: number) => (id << 16) >> 16;
  const register = jest.spyOn(ZiRuzUdi, 'setLowpowerDevice').mockImplementation((...message) => {
    const [type, btAddr, appId, major, minor, cid, pid, ...others] = message;
    setLowpowerDevice(type, btAddr, appId, major, minor, signed(cid), signed(pid), ...others);
  });
  const sensor = unitThat(entry => entry.apperanceType === 'sensor' && hasStoredGroups(entry));
  expect(await settled(setNameAndRoom(sensor, { roomId: 68 }))).toBe(true);
  expect(entryIn(currentNet(), sensor)?.group).toEqual([68, 64]);
  register.mockRestore();
});

test('a remote whose new name only adds to the old one is told again', async () => {
  const remote = unitThat(({ name }) => name === 'Bedside remote');
  const name = 'Bedside remote of the guests';
  await settled(setNameAndRoom(remote, { name: name.slice(0, -1) }));
  simulation.lose();
  await settled(setNameAndRoom(remote, { name }));
  expect(listed(remote.controlId)?.name).toBe(name);
});

test('a silent lamp keeps its old name', async () => {
  const unit = unitThat(({ name }) => name === 'Sun lamp');
  simulation.silence(unit.controlId);
  expect(await settled(setNameAndRoom(unit, { name: 'New name' }))).toBe(false);
  expect([entryIn(currentNet(), unit)?.name, said()]).toEqual(['Sun lamp', expect.stringContaining('Failed')]);
});

test.each([
  ['no room', []],
  ['a room that is gone', [64, 79]],
])('a battery sensor in %s is renamed, and no room with it', async (_, group) => {
  const unit = unitThat(({ pid, cid }) => is.isPowerSensor(pid, cid));
  editEntry(unit, { group });
  const named = () => Object.keys(world.networks.get(HOME.id)?.groupNames ?? {});
  const before = named();
  expect(await settled(setNameAndRoom(unit, { name: 'New name' }))).toBe(true);
  expect([entryIn(currentNet(), unit)?.name, named()]).toEqual(['New name', before]);
});

test('a removed battery device is not brought back by the others', async () => {
  const unit = unitThat(({ pid, cid }) => is.isPowerSensor(pid, cid));
  expect(await settled(removeDevices([unit.controlId]))).toEqual([]);
  expect(entryIn(currentNet(), unit)).toBeUndefined();
});
