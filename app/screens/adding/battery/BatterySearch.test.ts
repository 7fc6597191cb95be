import { currentNet, editNet } from '../../../core/home/homes';
import { ZiRuzUdi } from '../../../platform/mesh';
import { simulation } from '../../../platform/mesh/simulated/simulation';
import { mesh } from '../../../platform/mesh/simulated/testing';
import { openPage, wait } from '../testing';

test('battery panels that another phone added come into the home once somebody presses them', async () => {
  const adding = await openPage();
  const remote = mesh.addressOf('Remote');
  const stored = () => currentNet()?.devices.filter(({ btAddr }) => btAddr === remote);
  editNet(net => {
    net.devices = net.devices.filter(({ btAddr }) => btAddr !== remote);
  });
  const wake = jest.spyOn(ZiRuzUdi, 'pingLowPowerAll');
  adding
    .menu(false)
    .find(({ label }) => label.startsWith('Discovery'))
    ?.onPress();
  await wait(2000);
  expect(adding.dialogOf('batteries')?.found).toEqual([]);

  simulation.press(remote);
  simulation.trigger(mesh.addressOf('Door sensor'));
  await wait(2000);
  expect(adding.dialogOf('batteries')?.found.map(({ btAddr }) => btAddr)).toEqual([remote]);
  expect(stored()).toMatchObject([{ group: expect.arrayContaining([0, 1]), pid: 127 }]);

  adding.close();
  expect(adding.host.refresh).toHaveBeenCalled();
  wake.mockClear();
  await wait(5000);
  expect(wake).not.toHaveBeenCalled();
});
