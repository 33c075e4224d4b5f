/*
 * Checks that one instant, 22:30 UTC, reads as each country's own wall clock.
 */
import { practiceTime } from './practice-time';

it.each([['tn', '23/12 23:30'], ['ae', '24/12 02:30'], ['sn', '23/12 22:30']])('reads the clock of %s', (country, time) => {
  expect(practiceTime(country, new Date('2026-12-23T22:30:00Z')).format('DD/MM HH:mm')).toBe(time);
});
