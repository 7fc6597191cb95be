import { appEvents } from '../../core/events';
import { editNet } from '../../core/home/homes';
import { mesh } from '../../platform/mesh/simulated/testing';
import { handedOn, mount, navigation, settle } from '../common/settings/testing';
import { joinFurnishedHome } from '../testing';
import { SwitchChooseDetails } from './SwitchChooseDetails';

jest.useFakeTimers();

test("a panel's own load is among the targets", () => {
  const home = joinFurnishedHome();
  const load = { controlId: mesh.addressOf('Kitchen panel'), index: 0, isGroup: false };
  editNet(net => {
    const entry = net.devices.find(({ btAddr, index }) => btAddr === load.controlId && index === load.index);
    Object.assign(entry ?? {}, { isLoad: true, group: [] });
  });
  const screen = mount(SwitchChooseDetails, { chooseData: [load], apperanceType: 'light', key: 'chooser' });
  expect(screen.list.rows.value).toMatchObject([load]);
  screen.end();
  home.end();
});

test('the key gets its units and then its rooms, with the colour that was chosen', async () => {
  const home = joinFurnishedHome();
  const lamp = { controlId: mesh.addressOf('Floor lamp'), index: 0, isGroup: false };
  const chooseData = [{ controlId: 2, index: 0, isGroup: true }, lamp];
  const screen = mount(SwitchChooseDetails, { chooseData, apperanceType: 'light', key: 'chooser' });
  const heard = jest.fn();
  screen.listen(appEvents, 'switch_choose_details', heard);

  screen.list.openColours(screen.list.rows.value[0]);
  handedOn().callback({ ...lamp, hue: 20_000, saturation: 65535, temperature: -1 });
  screen.list.switchLight(screen.list.rows.value[0]);
  await settle(5000);
  screen.confirm();

  const data = [{ ...lamp, onOff: true, hue: 20_000, saturation: 65535 }, { controlId: 2 }];
  expect(heard.mock.lastCall).toMatchObject([{ data, apperanceType: 'light' }]);
  expect(navigation.goBackFrom).toHaveBeenCalledWith('chooser');
  screen.end();
  home.end();
});
