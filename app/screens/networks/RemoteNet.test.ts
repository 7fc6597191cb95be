import { appEvents } from '../../core/events';
import { said } from '../testing';
import { RemoteNet } from './RemoteNet';
import { open } from './testing';

test('hands out the last marked network, and none while none is marked', () => {
  const screen = open(RemoteNet, undefined);
  const names: string[] = [];
  screen.listen(appEvents, 'remote_net_info', ({ name }) => names.push(name));
  screen.confirm();
  screen.toggle(screen.state.entries[0]);
  screen.confirm();
  expect(said()).toBe('Please choose');
  screen.toggle(screen.state.entries[0]);
  screen.confirm();
  expect(names).toEqual(['Dining hall', 'Living room']);
});
