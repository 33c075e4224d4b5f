/*
 * Checks with a faked clock that `doubleTap` compares both way and time.
 */
import { doubleTap } from './double-tap';

it('takes two quick taps on one way out of the app for one', () => {
  const now = vi.spyOn(performance, 'now');
  // The last tap comes 1100 ms after the one before, past the limit of 1000.
  const taps: [string, number][] = [
    ['tel:1', 5000],
    ['tel:1', 5200],
    ['tel:2', 5400],
    ['tel:2', 6500],
  ];
  expect(
    taps.map(([way, at]) => {
      now.mockReturnValue(at);
      return doubleTap(way);
    }),
  ).toEqual([false, true, false, false]);
});
