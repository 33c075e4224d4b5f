/*
 * Checks on a fake clock that a restart cancels the earlier end: begun at 2000, the second is
 * silent at 4900 and ends at 5000.
 */
import { Countdown } from './countdown';

it('a newer message keeps its whole time', () => {
  vi.useFakeTimers();
  const [countdown, ended] = [new Countdown(), vi.fn()];
  countdown.start(3000, () => ended('first'));
  vi.advanceTimersByTime(2000);
  countdown.start(3000, () => ended('second'));
  vi.advanceTimersByTime(2900);
  expect(ended).not.toHaveBeenCalled();
  vi.advanceTimersByTime(100);
  expect(ended).toHaveBeenCalledExactlyOnceWith('second');
  vi.useRealTimers();
});
