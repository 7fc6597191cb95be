/*
 * Checks how names give places and how the locating screen picks the nearest lamp, in the
 * simulated home. Readings are either emitted directly with `hear` or come from the simulated
 * phone walking to a lamp. Both pass the screen's delay, so the tests wait before they look at its
 * state.
 */
import { editNet } from '../../../core/home/homes';
import { beaconUnits } from '../../../core/stored';
import { meshEvents } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { inFurnishedHome, open, wait } from '../testing';
import { BeaconLocation } from './BeaconLocation';
import { placeOf } from './zones';

inFurnishedHome();

const hear = (name: string, rssi: number) =>
  meshEvents.emit('onHomeidDeviceFound', { btAddr: mesh.addressOf(name), rssi });

/**
 * 4100 ms is just more than the 4000 ms a report is held, so everything emitted before the call
 * has counted.
 */
async function shown(screen: BeaconLocation) {
  await wait(4100);
  const { nearest, around, columns } = screen.state;
  return [nearest?.name, around.map(({ name }) => name), columns];
}

test.each([
  ['中2-1', 3],
  ['东 中9-2', 18],
  ['东12', 12],
  ['西21', 1],
  ['中3', undefined],
  ['Lamp 4', undefined],
])('%s has the place %s', (name, place) => expect(placeOf(name)).toBe(place));

test('the lamp that is heard best is shown with its zone; weak and empty readings count for nothing', async () => {
  const names = { 'Ceiling lamp': '中3-1', 'Colour strip': '中2-1', 'Desk lamp': '东3', 'Dining lamp': '西3' };
  // The names are changed before the screen opens, because it takes its units from the first list
  // only.
  editNet(net => {
    for (const entry of net.devices) entry.name = names[entry.name as keyof typeof names] ?? entry.name;
  });
  const screen = open(BeaconLocation, undefined);
  // None of these counts: -70 is just too weak, 0 is an empty reading, and the gateway doesn't
  // become the nearest even at -30.
  hear('Ceiling lamp', -70);
  hear('Desk lamp', 0);
  hear('Platform gateway', -30);
  expect(await shown(screen)).toEqual([undefined, [], 1]);
  // Both lamps read -69, yet the one heard second is the nearest.
  hear('Ceiling lamp', -69);
  hear('Colour strip', -69);
  expect(await shown(screen)).toEqual(['中2-1', ['中2-1', '中3-1'], 2]);
  hear('Desk lamp', -50);
  expect(await shown(screen)).toEqual(['东3', ['东3'], 1]);
});

test('a report counts after four seconds, also once locating is off; the readings are stored on leaving', async () => {
  const screen = open(BeaconLocation, undefined);
  simulation.walkTo('Desk lamp');
  await wait(3900);
  expect(screen.state.nearest).toBeUndefined();
  // Switching off stops the report of the dining lamp, which comes later, but not the one already
  // waiting.
  screen.turn(false);
  simulation.walkTo('Dining lamp');
  expect((await shown(screen))[0]).toBe('Desk lamp');

  screen.end();
  expect(beaconUnits.read()?.find(({ name }) => name === 'Desk lamp')).toMatchObject({ rssi: -35, isChecked: false });
  expect(open(BeaconLocation, undefined).state.nearest).toBeUndefined();
});
