/*
 * Runs the configuration and scan screens against the simulated mesh, from typing an identity to
 * reading it back from the lamp. The helpers open a configuration and finish it, waiting long
 * enough for the replies. Other tests look at the bytes sent, at refusals and bad input, at the
 * default identity and at choosing several devices in turn.
 */
import { getvAddr } from '../../../mesh/units/lookups';
import { meshEvents } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { recordCalls } from '../../../platform/mesh/testing';
import { said } from '../../testing';
import { inFurnishedHome, keptBy, navigation, open, wait } from '../testing';
import { BeaconConfig } from './BeaconConfig';
import { BeaconScan } from './BeaconScan';
import { defaultIdentity } from './beaconFrame';

inFurnishedHome();

const UUID = 'CD2999397A644E09BE477749BC5A56BA';
const IDENTITY = { uuid: UUID, major: '001A', minor: 'ABCD' };

/**
 * The wait lets the device's present setting arrive before a test types over it. Without a name
 * there is no address, and the device has to be chosen.
 */
async function configOf(name?: string) {
  const screen = open(BeaconConfig, { btAddr: name && mesh.addressOf(name) });
  await wait();
  return screen;
}

/**
 * Ten seconds outlast the confirmation, so a missing reply has become a failure by then.
 */
async function done(screen: BeaconConfig) {
  screen.finish();
  await wait(10_000);
  return said();
}

test('a lamp is made a beacon, moves in the list, reads back, and is switched off again', async () => {
  const scan = open(BeaconScan, undefined);
  scan.beacons.scan();
  await wait();
  const names = (isOn: boolean) => scan.beacons.nodes.value.flatMap(node => (node.isOn === isOn ? node.unit.name : []));
  const all = names(false);
  // The gateways would match the pattern but don't appear, and the reading lamp stands there once,
  // by its first unit.
  expect(all.filter(name => /^Reading lamp|gateway|Desk lamp/.test(name)).sort()).toEqual([
    'Desk lamp',
    'Reading lamp(Up light)',
  ]);

  const first = await configOf('Desk lamp');
  // Short and lower-case input is fine: '1a' is padded to four digits and reads back as '001A'.
  first.change({ uuid: UUID.toLowerCase(), major: '1a', minor: 'abcd', isOn: true });
  expect([await done(first), navigation.goBack.mock.calls.length]).toEqual(['Successful operation', 1]);
  first.end();
  const second = await configOf('Desk lamp');
  // The scan screen hasn't scanned again; it hears the answer to the check that the second
  // configuration caused.
  expect([names(true), names(false).length]).toEqual([['Desk lamp'], all.length - 1]);
  expect(second.setting).toEqual({ ...IDENTITY, isOn: true });

  second.change({ isOn: false });
  expect(await done(second)).toBe('Successful operation');
  second.end();
  await wait();
  // A device whose state changes is put at the end, so the lamp is now last.
  expect([names(true), names(false).at(-1)]).toEqual([[], 'Desk lamp']);
});

test('the frame is an iBeacon, and counts only once its start is accepted too', async () => {
  const screen = await configOf('Desk lamp');
  const addr = getvAddr(mesh.addressOf('Desk lamp'));
  const calls = recordCalls();
  // Each value is too short on purpose. The uuid has 31 digits and gets a leading zero, '100'
  // becomes the bytes 1 and 0, and '1' becomes 0 and 1.
  screen.change({ uuid: UUID.slice(1), major: '100', minor: '1', isOn: true });
  screen.finish();
  // The frame has 30 bytes: 3 of flags, 6 of header, 16 + 2 + 2 of identity and the measured
  // power, C5 or 197.
  const frame = [...Buffer.from(`0201061AFF4C0002150${UUID.slice(1)}01000001C5`, 'hex')];
  expect(calls).toEqual([
    ['beaconConfig', addr, 800, 3, frame],
    ['beaconStart', addr, 3],
  ]);
  // The lamp accepts only its configuration. The accepted start comes from another lamp and must
  // not be counted, so the operation fails.
  meshEvents.emit('onBeaconConfig', { addr, status: 0 });
  meshEvents.emit('onBeaconStart', { addr: getvAddr(mesh.addressOf('Ceiling lamp')), status: 0 });
  await wait(10_000);
  expect([said(), navigation.goBack.mock.calls]).toEqual(['Operation failed', []]);
});

test('a refusal is told', async () => {
  const screen = await configOf('Desk lamp');
  simulation.refuse('Desk lamp');
  screen.change({ ...IDENTITY, isOn: true });
  expect(await done(screen)).toBe('Operation failed');
});

// A missing field is reported before a wrong one, which is why the bad uuid 'G' gives way to the
// empty minor. Among wrong fields the first in frame order wins. '123456' fails because it makes
// three bytes where two fit.
test.each([
  [{ uuid: '', isOn: false }, 'please_input_uuid'],
  [{ uuid: 'G', minor: '' }, 'please_input_minor'],
  [{ uuid: 'CD-9', major: 'x' }, 'please_enter_the_correct_uuid'],
  [{ major: '1 ' }, 'please_enter_the_correct_major'],
  [{ minor: '123456' }, 'please_enter_the_correct_minor'],
])('%j is not sent', async (typed, fault) => {
  const screen = await configOf('Desk lamp');
  screen.change({ ...IDENTITY, isOn: true, ...typed });
  await done(screen);
  // The lamp has kept no beacon mode, so nothing reached it.
  expect([screen.state.fault?.text, keptBy('Desk lamp').beaconMode]).toEqual([fault, undefined]);
});

// The first three bytes pick the start of the major and the fourth byte follows: 3A915E gives
// '01', then '12', so '0112'. Upper or lower case makes no difference, and an unknown maker leaves
// the major empty.
test.each([
  ['3a:91:5e:12:34:ab', '0112'],
  ['6E:27:B4:12:34:AB', '0012'],
  ['C4:4F:33:12:34:AB', ''],
])('by default %s has the major %j', (btAddr, major) => {
  expect(defaultIdentity(btAddr)).toEqual({ uuid: UUID, major, minor: '34AB' });
});

test('a late answer leaves what was typed', async () => {
  // There is no wait here, so the change comes before the lamp's answer.
  const screen = open(BeaconConfig, { btAddr: mesh.addressOf('Desk lamp') });
  screen.change({ major: '7' });
  await wait();
  expect(screen.setting).toEqual({ uuid: '', major: '7', minor: '', isOn: false });
});

test('devices are chosen one after another, and none inherits the identity of the last', async () => {
  const screen = await configOf();
  await done(screen);
  expect(screen.state.fault).toEqual({ field: 'device', text: 'toast9' });
  const choose = async (name: string) => {
    screen.openChooser();
    screen.tick(mesh.addressOf(name));
    screen.takeTicked();
    await wait();
    return screen.setting;
  };
  await choose('Desk lamp');
  screen.change({ ...IDENTITY, isOn: true });
  // A device chosen on the screen leaves it open after success, ready for the next one; one given
  // on opening led back.
  expect([await done(screen), navigation.goBack.mock.calls]).toEqual(['Successful operation', []]);
  expect(await choose('Ceiling lamp')).toEqual({ uuid: '', major: '', minor: '', isOn: false });
  expect(await choose('Desk lamp')).toEqual({ ...IDENTITY, isOn: true });
});
