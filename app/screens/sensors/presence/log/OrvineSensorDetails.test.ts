import { simulation } from '../../../../platform/mesh/simulated/simulation';
import { mount, settle } from '../../../common/settings/testing';
import { joinFurnishedHome } from '../../../testing';
import { OrvineSensorDetails } from './OrvineSensorDetails';

jest.useFakeTimers();

test('a room’s log has a line for each of its sensors every three whole seconds; the whole home’s has all', async () => {
  const home = joinFurnishedHome();
  const logs = [3, 0].map(roomId => mount(OrvineSensorDetails, { roomId, roomName: '' }));
  for (const [ms, name] of [
    [10_900, 'Pantry lamp'],
    [11_000, 'Night light left'],
    [12_000, 'Cooker lamp'],
    [12_000, 'Motion sensor'],
    [12_900, 'Pantry lamp'],
    [13_000, 'Pantry lamp'],
  ] as const) {
    jest.setSystemTime(ms);
    simulation.trigger(name);
    await settle(20);
  }
  expect(logs.map(({ state }) => state.entries.map(({ name, timeStamp }) => `${timeStamp} ${name}`))).toEqual([
    ['10000 Pantry lamp', '12000 Cooker lamp', '12000 Motion sensor', '13000 Pantry lamp'],
    ['10000 Pantry lamp', '11000 Night light left', '12000 Cooker lamp', '12000 Motion sensor', '13000 Pantry lamp'],
  ]);
  for (const screen of [...logs, home]) screen.end();
});
