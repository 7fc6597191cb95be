/*
 * Checks that one failing listener neither stops the others nor goes unreported.
 */
import { Emitter } from './Emitter';
import { reportFault } from './faults';

test('a listener that throws is reported, and the later ones still hear the event', () => {
  const emitter = new Emitter<{ ring: number }>();
  const error = new Error('deaf');
  const later = jest.fn();
  emitter.addListener('ring', () => {
    throw error;
  });
  emitter.addListener('ring', later);
  emitter.emit('ring', 2);
  expect(later).toHaveBeenCalledWith(2);
  expect(reportFault).toHaveBeenCalledWith('a listener of ring', error);
  // Forgets the expected report, so that later checks of the mock don't count it.
  jest.mocked(reportFault).mockClear();
});
