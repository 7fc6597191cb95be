/*
 * Sends MeshUtil commands to the simulated mesh and checks what its device reports then say of the
 * lamps. Reports arrive through the `allDevices` listener, which refreshes the shared constants
 * that `unitOf` reads, so after a command each test calls `readBack` before it looks at a unit.
 */
import { constant } from '../core/constant';
import { meshEvents } from '../platform/mesh';
import { mesh } from '../platform/mesh/simulated/testing';
import { MeshUtil } from './MeshUtil';

meshEvents.addListener('allDevices', devices => {
  constant.ALL_DEVICES = devices;
  MeshUtil.initALLDevicesData(devices);
});

const unitOf = (name: string) => constant.ALL_DEVICES_UNITS.find(unit => unit.name === name);

async function readBack() {
  // The command has to be answered before the report is asked for, or the report could still show
  // the old state.
  await mesh.answers();
  MeshUtil.getAllDevices();
  await mesh.answers();
}

test('the lamps of a joined network are listed, dimmed, switched and read back', async () => {
  mesh.start();
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  await mesh.answers();
  const { controlId = '', group = [] } = unitOf('Spotlights') ?? {};

  MeshUtil.temperature(controlId, 0, 40, 100, 1);
  await readBack();
  expect(unitOf('Spotlights')).toMatchObject({ onOff: true, level: 40, temperature: 65535 });

  MeshUtil.onOffGroup(group[1], false);
  await readBack();
  expect(unitOf('Spotlights')).toMatchObject({ onOff: false, level: 0 });

  // While off, the lamp reported level 0; switching it on names no level and must bring back the
  // 40 from before. The floor lamp went off with the group and stays off.
  MeshUtil.onOff(controlId, 0, true);
  await readBack();
  expect(unitOf('Spotlights')).toMatchObject({ onOff: true, level: 40, temperature: 65535 });
  expect(unitOf('Floor lamp')).toMatchObject({ onOff: false, group });
});

test('a device that is put into a group answers to it, until it is deleted', async () => {
  mesh.start();
  MeshUtil.joinMesh('11121314', '1234', 'Home');
  await mesh.answers();
  const { controlId = '', group = [] } = unitOf('Spotlights') ?? {};
  // The list replaces the groups that the unit had, so the old ones are sent along with 177.
  MeshUtil.addDeviceGroups(controlId, 0, [...group, 177]);
  MeshUtil.levelGroup(177, 20, 1);
  await readBack();
  expect(unitOf('Spotlights')).toMatchObject({ level: 20, group: [...group, 177] });

  MeshUtil.deleteDevice(controlId);
  await readBack();
  expect(unitOf('Spotlights')).toBeUndefined();
});
