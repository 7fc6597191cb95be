import { ZiRuzUdi } from '../..';
import { addressBytes } from '../bytes';
import { mesh } from '../testing';

it('sends packets through the cloud while the phone is away, and takes them in from there', async () => {
  mesh.start();
  await mesh.joinHome();
  ZiRuzUdi.exitNet();
  await mesh.answers();
  const lamp = mesh.addressOf('Floor lamp');

  ZiRuzUdi.setDataTransmitByBLE(false);
  ZiRuzUdi.levelSet(addressBytes(lamp), 0, 6550, 0, 0, 2);
  const { data } = await mesh.next('onDataGenerated');
  // The app leaves out the bytes 0 and 5 on the way out, and puts them back on the way in
  const sent = [...data.slice(1, 5), ...data.slice(6)];
  ZiRuzUdi.appLayerRecvData([3, ...sent.slice(0, 4), 32, ...sent.slice(4)]);
  ZiRuzUdi.appLayerRecvData([3, 0, 0, 0, 0, 32, 1, 2, 3]);
  ZiRuzUdi.allDevicesStatus();
  const events = await mesh.answers();
  expect(events.map(([name]) => name)).toEqual(['onDataGenerated', 'onLevelStatus', 'allDevicesStatus']);
  expect(events[2][1]).toMatchObject({ [lamp]: [{ level: 6550 }] });
});
