import { HttpUtils } from '../../cloud/HttpUtils';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { addGroup } from '../../core/home/groups';
import { currentNet, editNet } from '../../core/home/homes';
import { groupRow, unitRow } from '../../mesh/units/rows';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { mesh } from '../../platform/mesh/simulated/testing';
import type { Adding } from './Adding';
import { isWaiting, navigate, openPage, said, wait } from './testing';

let adding: Adding;

function rowOf(name: string): ControlRow {
  const unit = constant.ALL_DEVICES_UNITS.find(({ controlId }) => controlId === mesh.addressOf(name));
  if (!unit) throw new Error(`${name} is in no report`);
  return unitRow(unit);
}

async function press(row: ControlRow, label: string) {
  adding.openRowMenu(row);
  const action = adding.row.actions(row).find(each => each.label === label);
  adding.close();
  action?.onPress();
  await wait(0);
}

const isKnown = (address: string | number) => currentNet()?.devices.some(({ btAddr }) => btAddr === address);

beforeEach(async () => {
  adding = await openPage();
});

describe('a device is deleted', () => {
  test('and is a new one again when it confirms that', async () => {
    const row = rowOf('Spotlights');
    await press(row, 'Delete');
    expect(adding.state.dialog).toEqual({ kind: 'delete', row });
    adding.row.delete(row);
    expect([adding.state.dialog, isWaiting(), isKnown(row.controlId)]).toEqual([undefined, true, true]);
    await wait();
    expect([isWaiting(), isKnown(row.controlId)]).toEqual([false, false]);
    expect(simulation.device(String(row.controlId)).network).toBeUndefined();
  });

  test('not when it stays silent', async () => {
    const row = rowOf('Wardrobe lamp');
    simulation.silence(String(row.controlId));
    adding.row.delete(row);
    await wait(9000);
    expect([said(), isWaiting(), isKnown(row.controlId)]).toEqual(['Delete failed, please try again', false, true]);
  });

  test('from the home alone when it can not be reached', async () => {
    const row = { ...rowOf('Spotlights'), isLine: 0 };
    constant.ALL_DEVICES_UNITS = constant.ALL_DEVICES_UNITS.filter(({ controlId }) => controlId !== row.controlId);
    await adding.row.delete(row);
    expect([isWaiting(), isKnown(row.controlId)]).toEqual([false, false]);
    expect(adding.host.refresh).toHaveBeenCalled();
  });
});

test.each([0, 1])('a group is deleted (demo home: %i)', isDemo => {
  constant.MESH_DEMO = isDemo;
  const { groupId = 0 } = editNet(net => addGroup(net, 'Evening')) ?? {};
  adding.row.delete(groupRow(groupId, 'Evening', false));
  constant.MESH_DEMO = 0;
  expect(currentNet()?.groups.map(group => group.groupId)).not.toContain(groupId);
});

test('loads are deleted with their panel, and the settings of a lost device are out of reach', async () => {
  await press(rowOf('Living room panel'), 'Delete');
  expect([said(), adding.state.dialog]).toEqual([expect.stringContaining('corresponding panel'), undefined]);
  await press({ ...rowOf('Spotlights'), isLine: 0 }, 'Edit');
  expect([said(), navigate.mock.calls]).toEqual(['Device is offline', []]);
});

test('a curtain among the lamps has the settings of a curtain', async () => {
  await press(rowOf('Blind'), 'Edit');
  expect(navigate.mock.lastCall).toMatchObject(['DeviceSetting', { updateApperanceType: 'curtain' }]);
});

test('a shared home can not be changed without a connection', async () => {
  constant.NET_AUTHORITY = constant.NET_AUTHORITH_SHARE;
  jest.spyOn(HttpUtils, 'getNetInfo').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await press(rowOf('Spotlights'), 'Batch delete');
  expect([said(), navigate.mock.calls]).toEqual(['No permission', []]);
  await press(rowOf('Spotlights'), 'Batch delete');
  expect(navigate.mock.calls).toEqual([['DeleteDevices', { type: 'light' }]]);
  constant.NET_AUTHORITY = '';
});
